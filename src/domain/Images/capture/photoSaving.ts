import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import type { PhotoCapture } from './photoCapture';

const userResponse = { CANCEL: 0, RETRY: 1, DISCARD: 2 } as const;

const failureTexts = {
  uploadFailed: 'One or more images failed to upload:',
  recordFailed: 'There was a server error:',
};

/** Saves new photos, and asks the user what to do after each failure. */
@Injectable({ providedIn: 'root' })
export class PhotoSaving {
  private readonly modals = inject(ModalService);

  /** `cancelled` leaves the photos as they are, to be saved later. */
  async saveOrAsk(capture: PhotoCapture): Promise<'saved' | 'queued' | 'discarded' | 'cancelled'> {
    while (!capture.session.aborted) {
      const outcome = await capture.save();
      if (outcome === 'saved' || outcome === 'queued') return outcome;
      if (capture.session.aborted) break;
      const response = await this.uploadFailure(failureTexts[outcome]);
      if (response === userResponse.CANCEL) return 'cancelled';
      if (response === userResponse.DISCARD) return capture.discard().then(() => 'discarded');
    }
    return 'cancelled';
  }

  private uploadFailure(message: string): Promise<number> {
    const buttons = [
      { label: 'Retry', value: userResponse.RETRY },
      { label: 'Discard', value: userResponse.DISCARD, secondary: true },
      { label: 'Cancel', value: userResponse.CANCEL, secondary: true },
    ];
    return this.modals.openMessage<number>('ImageGalleryModal', { message, buttons }).result;
  }
}
