import { inject, Injectable } from '@angular/core';
import { mayEditChecklists, maySeeChecklists } from '@/common/Account/rights';
import { SignedInUser } from '@/common/Account/signedInUser';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { HistoryService } from '@/common/Navigation/historyService';
import { RequestFailure } from '@/common/Requests/requestFailure';
import { dataOrThrow } from '@/common/Requests/saveResult';
import type { LiveOptions } from '@/common/Requests/serverClient';
import { AppEvents } from '@/common/Utils/appEvents';
import type { Checklist, ChecklistArea, ShownChecklist } from './checklist';
import { ChecklistAreasToChecklistService } from './checklistPartServices';
import { ChecklistRecache } from './checklistRecache';
import { ChecklistService } from './checklistService';

/** Names an area of a blueprint, and the same area of its copies. */
export type AreaIdentity = Pick<
  ChecklistArea,
  'areaId' | 'checklistAreaId' | 'customName' | 'printOrder' | 'originalName' | 'copyId'
>;

export interface ChecklistCopy {
  checklist: ShownChecklist;
  /** The copy's area that was made from the same as the blueprint's. */
  checklistAreasToChecklist: ChecklistArea;
}

/** What several screens need to know and do about checklists. */
@Injectable({ providedIn: 'root' })
export class ChecklistHelperService {
  private readonly user = inject(SignedInUser);
  private readonly history = inject(HistoryService);
  private readonly online = inject(OnlineGuard);
  private readonly checklists = inject(ChecklistService);
  private readonly areas = inject(ChecklistAreasToChecklistService);
  private readonly recache = inject(ChecklistRecache);
  /** By blueprint and ticket, for a try that failed after its copy was made, or that comes while it is being made. */
  private readonly copies = new Map<string, Promise<string>>();

  constructor() {
    inject(AppEvents).on('loggedOut', () => this.copies.clear());
  }

  /** `limitedAllowed` lets in those who may only read them. */
  hasAccess(limitedAllowed: boolean): boolean {
    const user = this.user.find();
    return limitedAllowed ? maySeeChecklists(user) : mayEditChecklists(user);
  }

  hasAccessReports(): boolean {
    const user = this.user.find();
    return user?.role === 'master' || user?.access_reports_checklists === '1';
  }

  /** Sends home whoever lacks the right. No screen calls it. */
  kickOutCheck(limitedAllowed: boolean, isReports: boolean): boolean {
    const mayStay = isReports ? this.hasAccessReports() : this.hasAccess(limitedAllowed);
    if (!mayStay) void this.history.go('member.home');
    return mayStay;
  }

  /**
   * The ticket's own copy of a blueprint, to be written to in its place. Fails with the offline notice shown, or
   * with nothing shown. A further try goes on with the copy that the last one made.
   */
  async createChecklistAndAreaFromBlueprint(
    blueprint: Pick<Checklist, 'id' | 'checklistName'>,
    area: AreaIdentity,
    ticketId: string,
    userId: string,
    userAccessId: string,
    options?: LiveOptions,
  ): Promise<ChecklistCopy> {
    if (!this.online.onlineOrNotice())
      throw new RequestFailure('offline', 0, 'A blueprint is copied only online');
    const key = `${blueprint.id} ${ticketId}`;
    const read = async (id: string) => {
      const [found] = await this.checklists.getChecklistByUserId.liveOnly(
        { checklistId: id, userId },
        options,
      );
      return found && String(found.isResults) !== '1' ? found : undefined;
    };
    const earlier = this.copies.get(key);
    let checklist = earlier && (await read(await earlier));
    if (!checklist) {
      const copy = this.copyForTicket(blueprint, ticketId, userAccessId, options);
      this.copies.set(key, copy);
      copy.catch(() => this.copies.delete(key));
      checklist = await read(await copy);
    }
    if (!checklist) throw new RequestFailure('refused', 404, 'The copy is not there');
    const { areaId, checklistAreaId, customName, printOrder, originalName, copyId } = area;
    const [checklistAreasToChecklist] = dataOrThrow(
      await this.areas.getChecklistAreaToChecklistCopy(
        { checklistId: checklist.id, areaId, checklistAreaId, customName, printOrder, originalName, copyId },
        options,
      ),
    );
    if (!checklistAreasToChecklist) throw new RequestFailure('refused', 404, 'The copy has no such area');
    this.recache.read(checklist.id).catch(() => undefined);
    return { checklist, checklistAreasToChecklist };
  }

  private async copyForTicket(
    { id: checklistId, checklistName: checklistCopyName }: Pick<Checklist, 'id' | 'checklistName'>,
    ticketId: string,
    userAccessId: string,
    options?: LiveOptions,
  ): Promise<string> {
    const copy = { checklistCopyName, checklistId, ticketId, userAccessId };
    const copied = await this.checklists.copyChecklist(copy, options);
    return String(dataOrThrow(copied)[0].id);
  }
}
