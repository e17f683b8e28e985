import { inject, Injectable } from '@angular/core';
import { SessionService } from '@/common/Account/sessionService';
import { ModalService } from '@/common/Dialogs/modalService';
import { AppEvents } from '@/common/Utils/appEvents';
import { AppUpdate } from '@/device/appUpdate';
import { DeviceEvents } from '@/device/deviceEvents';
import { DatabaseInUse } from '@/device/localSql';
import { OfflineModeService } from '@/domain/Sync/offlineModeService';
import { BackControl } from './backControl';
import { DeepLinks } from './deepLinks';
import { HandOver } from './HandOver/handOver';
import { InterruptedPhotos } from './interruptedPhotos';
import { MissingCode } from './missingCode';
import { PushAlerts } from './pushAlerts';
import { StatusBarStyle } from './statusBarStyle';

/** Connects the app to what the phone tells it, once the first screen is there. */
@Injectable({ providedIn: 'root' })
export class DeviceShell {
  private readonly device = inject(DeviceEvents);
  private readonly events = inject(AppEvents);
  private readonly update = inject(AppUpdate);
  private readonly session = inject(SessionService);
  private readonly offline = inject(OfflineModeService);
  private readonly modals = inject(ModalService);
  private readonly links = inject(DeepLinks);
  private readonly alerts = inject(PushAlerts);
  private readonly handOver = inject(HandOver);
  private readonly photos = inject(InterruptedPhotos);
  private readonly back = inject(BackControl);
  private readonly missingCode = inject(MissingCode);
  private readonly statusBar = inject(StatusBarStyle);

  start(): void {
    this.statusBar.follow();
    this.handOver.listen();
    this.back.listen();
    this.missingCode.listen();
    this.links.listen();
    this.photos.listen();
    void this.alerts.start();
    this.device.onResume(() => {
      this.events.emit('appResumed');
      this.updateApp();
    });
    this.updateApp();
    // The map platform's script names this function as the one to call when it is ready.
    Object.assign(window, { initGooglePlaces: () => this.events.emit('GooglePlacesInit') });
    void this.openDatabase();
    // Tells early when the service is in maintenance.
    this.session.pingSession().catch(() => undefined);
  }

  /** Any other failure is logged by the database, and is nothing that the user could mend. */
  private async openDatabase(): Promise<void> {
    try {
      await this.offline.setUpOfflineDatabase();
    } catch (error) {
      if (!(error instanceof DatabaseInUse)) return;
      const labels = { okLabel: 'Try Again', cancelLabel: 'Not Now' };
      const dialog = this.modals.openOkCancelModal(error.message, '', labels);
      if (await dialog.result.catch(() => false)) await this.openDatabase();
    }
  }

  private updateApp(): void {
    this.update.updateNow().catch((error: unknown) => console.error('No update check', error));
  }
}
