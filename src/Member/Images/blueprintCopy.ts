import { inject, Injectable } from '@angular/core';
import { FirstWrite } from '@/domain/Checklists/firstWrite';
import type { PhotoCapture } from '@/domain/Images/capture/photoCapture';

/** Copies a checklist's blueprint into its ticket before photos are saved to it, and lets the way back lead there. */
@Injectable({ providedIn: 'root' })
export class BlueprintCopy {
  private readonly firstWrite = inject(FirstWrite);

  /** After a failure the way back is as it was. */
  async copy(capture: PhotoCapture): Promise<void> {
    await this.firstWrite.run(capture.target.typeData!.ticketId!, async () => {
      await capture.copyBlueprint();
      return capture.target.typeData!;
    });
  }
}
