import { inject, Injectable } from '@angular/core';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { toFailure } from '@/common/Requests/requestFailure';
import { FirstWrite } from '@/domain/Checklists/firstWrite';
import type { PhotoCapture } from '@/domain/Images/capture/photoCapture';

/** Copies a checklist's blueprint into its ticket before photos are saved to it. */
@Injectable({ providedIn: 'root' })
export class BlueprintCopy {
  private readonly firstWrite = inject(FirstWrite);
  private readonly online = inject(OnlineGuard);

  /** When it gives false the user has been told, and nothing has changed. */
  async copy(capture: PhotoCapture): Promise<boolean> {
    if (!this.online.onlineOrNotice()) return false;
    try {
      await this.firstWrite.run(capture.target.typeData!.ticketId!, async () => {
        await capture.copyBlueprint();
        return capture.target.typeData!;
      });
      return true;
    } catch (error) {
      this.online.showFailure(toFailure(error), 'The checklist could not be started. Please try again.');
      return false;
    }
  }
}
