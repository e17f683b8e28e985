/*
 * Loads the bids of one trade for the user on show, and keeps the web site's session in step with
 * that user. It starts by putting the signed-in user into the session and the storage. When the
 * header announces another user, it writes that user to the session, empties the rows and loads
 * again, and the load waits for the write.
 */
import { DestroyRef, inject, Injectable } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { SessionService } from '@/common/Account/sessionService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { AppEvents } from '@/common/Utils/appEvents';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { sameText } from '@/common/Utils/sameText';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { ActiveBids } from '@/domain/Bids/Opening/activeBids';
import { UserBids } from '@/domain/Bids/userBids';
import { DatePrefsReader } from '@/domain/Tasks/datePrefs';
import { selectedUserConst, viewUserConst } from '@/wiring/storageKeys';
import { moduleLookupConst, tradeNamed } from '@/wiring/tradeTable';
import { bidChoices, type BidChoice } from './bidChoices';

/** The bids of one trade and of the user chosen in the header. For the `providers` of the list screen. */
@Injectable()
export class BidList {
  private readonly bids = inject(UserBids);
  private readonly dates = inject(DatePrefsReader);
  private readonly session = inject(SessionService);
  private readonly active = inject(ActiveBids);

  private readonly askedFor = tradeNamed(inject(UIRouterGlobals).params['selectedModule'] as string | null);
  /**
   * The trade in the route comes first, then the one already selected, then janitorial.
   */
  readonly trade = this.askedFor ?? this.active.selectedTrade() ?? moduleLookupConst.janitorial;

  /**
   * The user whose bids are shown. It has to stand above `started`, whose initializer reads it.
   */
  private accessId = inject(SignedInUser).record.userAccessId;
  /** Resolves once the web site's session names the signed-in user, whoever was on show before. */
  readonly started = this.session.setSession({ viewUser: this.accessId });
  /**
   * Unset until another user is chosen, so the first load waits for nothing.
   */
  private userChange: Promise<unknown> | undefined;
  readonly rows = new PageLoad(() => this.load());

  constructor() {
    if (this.askedFor) this.active.selectTrade(this.askedFor);
    const storage = inject(LocalStorageService);
    storage.set(viewUserConst, this.accessId);
    storage.set(selectedUserConst, this.accessId);
    inject(AppEvents).on('selectedCrossUser', ({ accessId }) => this.showUser(accessId), inject(DestroyRef));
  }

  private showUser(accessId: string): void {
    // The header also announces the user that it starts with.
    if (sameText(accessId, this.accessId)) return;
    this.accessId = accessId;
    // Has to be set before the reload, which awaits it.
    this.userChange = this.session.setSession({ viewUser: accessId });
    // Otherwise the bids of the previous user would stay in `rows` while the new ones load.
    this.rows.value.set(undefined);
    void this.rows.reload();
  }

  private async load(): Promise<BidChoice[]> {
    await this.userChange;
    // The id is read after the wait, so a user chosen in the meantime is the one asked for.
    const [bids, { datePref, timezonePref }] = await Promise.all([
      this.bids.read(this.trade, this.accessId),
      this.dates.read(),
    ]);
    return bidChoices(bids, datePref, timezonePref);
  }
}
