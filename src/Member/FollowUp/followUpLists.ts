import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { SessionService } from '@/common/Account/sessionService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { AppEvents } from '@/common/Utils/appEvents';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { runOnce } from '@/common/Utils/runOnce';
import { sameText } from '@/common/Utils/sameText';
import { BidOpener } from '@/domain/Bids/Opening/bidOpener';
import { followUpFilterConst, type SavedFollowUpList } from '@/wiring/storageKeys';

type Saved<Filters> = SavedFollowUpList & { filters: Filters };

/** Whose follow-ups are on show, and where a list stood when the user left it for a bid. */
@Injectable()
export class FollowUpLists {
  private readonly session = inject(SessionService);
  private readonly storage = inject(LocalStorageService);
  private readonly opener = inject(BidOpener);
  private readonly frame = inject(MemberFrame);

  /** The access id of the user chosen in the header. */
  readonly userAccessId = signal(
    this.storage.get(followUpFilterConst)?.userAccessId ?? inject(SignedInUser).userAccessId,
  );

  constructor() {
    const show = (accessId: string) => {
      if (sameText(accessId, this.userAccessId())) return;
      this.userAccessId.set(accessId);
      // The header reads it whenever it comes back, as after a search.
      void this.session.setSession({ viewUser: accessId });
    };
    inject(AppEvents).on('selectedCrossUser', ({ accessId }) => show(accessId), inject(DestroyRef));
  }

  setMenu(): void {
    this.frame.fill({
      menuSettings: { display: true },
      tabSettings: { hideTabs: false },
      navigationDisplay: { displayBack: true, class: 'leftButton' },
      headerContent: { showCrossUserDropdown: true },
      menuOption: { innerText: 'Follow-up', class: 'sidePageTitle' },
    });
  }

  /** Nothing when the other list saved it. Either way it is gone then. */
  takeSaved<Filters>(kind: SavedFollowUpList['kind']): Saved<Filters> | undefined {
    const saved = this.storage.takeOnce(followUpFilterConst);
    return saved?.kind === kind ? (saved as Saved<Filters>) : undefined;
  }

  readonly openBid = runOnce(
    async (reportId: string, list: Omit<SavedFollowUpList, 'userAccessId'>): Promise<void> => {
      const userAccessId = this.userAccessId();
      this.storage.set(followUpFilterConst, { ...list, userAccessId });
      await this.opener.openFollowUp(reportId, userAccessId);
    },
  );
}
