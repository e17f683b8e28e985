import { DestroyRef, inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { NetworkService } from '@/common/Utils/networkService';
import { DisinfectUserPrefsService } from '@/domain/Bids/Trades/disinfectUserPrefsService';

/** The reminders that each user sees on their first visit to the disinfecting bids. For that screen's `providers`. */
@Injectable()
export class DisinfectReminder {
  private readonly prefs = inject(DisinfectUserPrefsService);
  private readonly dialogs = inject(DialogOpener);
  private readonly network = inject(NetworkService);
  private readonly screen = inject(DestroyRef);
  private readonly user = { userAccessId: inject(SignedInUser).record.userAccessId };

  async showOnce(): Promise<void> {
    // The cached flag may date from before the reminders were shown.
    if (this.network.isOfflineApp()) return;
    const flag = await this.prefs.getShowReminder(this.user).catch(() => undefined);
    if (flag !== '1' || this.screen.destroyed) return;
    void this.prefs.updateShowReminder(this.user);
    const load = async () => (await import('./reminderModal')).ReminderModalController;
    this.dialogs.open(load, { windowClass: 'reminderModal' });
  }
}
