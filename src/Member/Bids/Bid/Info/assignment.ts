/*
 * Checks, confirms and carries out the handing over of a bid. A bid that has a base bid is
 * referred to that one, and no assignment is made here. For a base bid, the members are read and
 * the user's access to their modules is checked before the question is put. The assignments then
 * run side by side, and only afterwards do the draft, the shell and the store show the new owner.
 */
import { inject, Injectable } from '@angular/core';
import { UserAccessService } from '@/common/Account/userAccessService';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import type { SaveResult } from '@/common/Requests/saveResult';
import { msg } from '@/common/Utils/msg';
import { sameText } from '@/common/Utils/sameText';
import { BidHistoryService } from '@/domain/Bids/Combined/bidHistoryService';
import type { BaseBid } from '@/domain/Bids/Combined/combinedBid';
import { CombinedBidReportsService } from '@/domain/Bids/Combined/combinedBidReportsService';
import { CombinedBidDialogs } from '@/domain/Bids/Dialogs/combinedBidDialogs';
import { SiteBids } from '@/domain/Bids/Opening/siteBids';
import { rowsOf } from '@/domain/Bids/replies';
import { TradeBids } from '@/domain/Bids/Trades/tradeBids';
import { tradeOf } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { assignQuestion, type Assignee } from './infoRules';
import { InfoStore } from './infoStore';

interface Member {
  id: string;
  module: string;
}

/** Hands a bid to another user, and with a base bid all members of its combined bid. For the Info tab's `providers`. */
@Injectable()
export class Assignment {
  private readonly store = inject(InfoStore);
  private readonly shell = inject(BidShell);
  private readonly bids = inject(TradeBids);
  private readonly combined = inject(CombinedBidReportsService);
  private readonly access = inject(UserAccessService);
  private readonly site = inject(SiteBids);
  private readonly bidHistory = inject(BidHistoryService);
  private readonly dialogs = inject(CombinedBidDialogs);
  private readonly modals = inject(ModalService);
  private readonly saving = inject(ScreenSave);

  async changeAssignedUser(user: Assignee): Promise<void> {
    const { combined, hasFollowUps, assignee } = this.store.info;
    // A base bid's own user may be picked again: after a partial failure its members have another one.
    if (user === assignee && !combined.combinedBidId) return;
    if (combined.primaryBid) return this.referToBase(combined.primaryBid);
    // A missing, empty or non-numeric id becomes NaN or 0 here, so such a user is passed over
    // without a message.
    if (!Number(user.userAccessId)) return;

    const { combinedBidId } = combined;
    const question = assignQuestion(user.displayName, { isBase: !!combinedBidId, hasFollowUps });
    // An empty list means there are no other bids to assign. Undefined means the members were
    // refused, which ends the check before the question is asked.
    let others: Member[] | undefined = [];
    await this.saving.run({
      check: async () => {
        if (combinedBidId) others = await this.membersFor(user, combinedBidId);
        return !!others && this.modals.openOkCancelModal(question).result;
      },
      write: () => this.reassign(user, others ?? []),
      failureText: 'The bid could not be assigned. Please try again.',
      update: () => this.showAssigned(user),
    });
  }

  private async referToBase(base: BaseBid): Promise<void> {
    if (!(await this.dialogs.openChangeCombinedModal(base).result)) return;
    const next = { id: base.reportId, module: base.module };
    await this.bidHistory.saveBidToHistory(this.store.member, next, 'member.bids.bid.info');
  }

  /** The secondary bids that go with this one. When the user can't take them, it says why and gives nothing. */
  private async membersFor(user: Assignee, combinedBidId: string): Promise<Member[] | undefined> {
    let refusal = msg`${user.displayName} doesn't have access to all modules in linked Combined Bid`;
    try {
      const rows = rowsOf(await this.combined.getSecondaryReports({ combinedBidId }));
      // Rows without a module are left out and repeats merged, so modules 4, 4 and 7 ask for 4 and
      // 7.
      const modules = [...new Set(rows.flatMap(({ module }) => module || []))];
      const able = await this.access.getUsersWithAccessToModules({ userId: this.store.user.userid, modules });
      // The user passes by being among those listed for these modules. Rows lacking an id or a
      // module are then skipped, as they couldn't be assigned.
      if (rowsOf(able).some(({ userAccessId }) => sameText(userAccessId, user.userAccessId)))
        return rows.flatMap(({ reportId, module }) => (reportId && module ? { id: reportId, module } : []));
    } catch {
      // A check that fails refuses too, with its own reason, so nothing is assigned on an unknown
      // answer.
      refusal = 'The linked Combined Bid could not be checked. Please try again.';
    }
    this.modals.openErrorModal(refusal);
    return undefined;
  }

  /** Safe to repeat, so after a partial failure the user simply picks the name again. */
  private async reassign({ userAccessId }: Assignee, others: Member[]): Promise<SaveResult> {
    // The open bid goes first and the results keep this order. Each bid is assigned under the
    // trade of its own module.
    const results = await Promise.all(
      [this.store.member, ...others].map(({ id, module }) =>
        this.bids.assignBid(tradeOf(module), id, userAccessId),
      ),
    );
    // One failure makes the whole count as failed, even if other bids were assigned. Otherwise the
    // open bid's own result stands for all.
    return results.find(({ outcome }) => outcome === 'failed') ?? results[0];
  }

  private async showAssigned(assignee: Assignee): Promise<void> {
    const { trade, bidId, draft, info } = this.store;
    const { userAccessId } = assignee;
    // A computed key, because the owner's field name comes from the trade's record.
    const owner = { [trade.record.ownerField]: userAccessId };
    draft.changeStored(owner);
    // The shell gets the owner twice, under the trade's field name and as `userAccessId`.
    this.shell.update({ ...owner, userAccessId });
    this.store.update({ assignee });
    void this.site.setActiveBidInSession(trade, bidId);
    // The server removes them.
    if (info.hasFollowUps)
      this.store.update({ hasFollowUps: await this.store.readHasFollowUps().catch(() => true) });
  }
}
