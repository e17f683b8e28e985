/*
 * Turns the outcome of a save into either a final result or a question to the user, and repeats
 * until one of them ends it. `saveOrAsk` holds the loop, `save` makes one attempt with the copy of
 * a blueprint before it, and `ask` picks the text and buttons for what went wrong. No state is
 * kept here between calls: the photos and their progress live in the `PhotoCapture`, so a later
 * call goes on from there.
 */
import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { goneText, toFailure } from '@/common/Requests/requestFailure';
import { NetworkService } from '@/common/Utils/networkService';
import type { PhotoCapture, SaveOutcome } from './photoCapture';

const userResponse = { CANCEL: 0, RETRY: 1, DISCARD: 2, LATER: 3 } as const;

/**
 * The keys are the outcomes that `ask` accepts besides `offline`, whose text depends on whether
 * the photos are kept on the phone.
 */
const failureTexts = {
  copyFailed: 'The checklist could not be started, so its new photos are not saved yet.',
  uploadFailed: 'One or more images failed to upload:',
  recordFailed: 'There was a server error:',
  recordGone: `The photos could not be added to this record. ${goneText}.`,
};
const needsSignal = 'Starting this checklist takes an internet connection.';
const canWait = `${needsSignal} Its new photos can wait on this phone, and are sent as soon as there is one.`;
const cannotWait = `${needsSignal} Its new photos are not saved yet.`;

const choices = {
  retry: { label: 'Retry', value: userResponse.RETRY },
  later: { label: 'Send Later', value: userResponse.LATER },
  discard: { label: 'Discard', value: userResponse.DISCARD, secondary: true },
  cancel: { label: 'Cancel', value: userResponse.CANCEL, secondary: true },
};

/** Saves new photos, and asks the user what to do after each failure. */
@Injectable({ providedIn: 'root' })
export class PhotoSaving {
  private readonly modals = inject(ModalService);
  private readonly network = inject(NetworkService);

  /**
   * `cancelled` leaves the photos as they are, to be saved later; `later` leaves them to the recovery. A checklist's
   * blueprint takes no photos, and is copied first.
   */
  async saveOrAsk(
    capture: PhotoCapture,
    copyBlueprint: () => Promise<unknown> = () => capture.copyBlueprint(),
  ): Promise<'saved' | 'queued' | 'later' | 'discarded' | 'cancelled'> {
    // Retry has no branch below: it simply falls through to another round.
    while (!capture.session.aborted) {
      const outcome = await this.save(capture, copyBlueprint);
      if (outcome === 'saved' || outcome === 'queued') return outcome;
      // The session may have ended during the attempt. Its photos then belong to the recovery, so
      // nobody is asked about them.
      if (capture.session.aborted) break;
      const response = await this.ask(capture, outcome);
      if (response === userResponse.LATER) return 'later';
      if (response === userResponse.CANCEL) return 'cancelled';
      if (response === userResponse.DISCARD) return capture.discard().then(() => 'discarded');
    }
    return 'cancelled';
  }

  private async save(
    capture: PhotoCapture,
    copyBlueprint: () => Promise<unknown>,
  ): Promise<SaveOutcome | 'copyFailed' | 'offline'> {
    // An empty gallery makes no copy. After a copy `isBlueprint` is false, so a retry of a failed
    // upload comes through here and doesn't copy twice.
    if (!capture.isBlueprint || !capture.images().length) return capture.save();
    // Photos that are on the blueprint already hold nobody back.
    const ifNot = (outcome: 'copyFailed' | 'recordGone' | 'offline') =>
      capture.newPhotos().length ? outcome : 'saved';
    // Checked before the copy, which needs a connection, so that the user gets the choice to wait
    // and not a failure.
    if (this.network.isOfflineApp()) return ifNot('offline');
    try {
      await copyBlueprint();
    } catch (error) {
      console.warn('Error: Could not copy the blueprint', error);
      return ifNot(toFailure(error).isGone ? 'recordGone' : 'copyFailed');
    }
    return capture.save();
  }

  private async ask(capture: PhotoCapture, outcome: keyof typeof failureTexts | 'offline'): Promise<number> {
    const { retry, later, discard, cancel } = choices;
    if (outcome !== 'offline') return this.open(failureTexts[outcome], [retry, discard, cancel]);
    // Waiting relies on the files of the photos. If even one of three has none, Send Later would
    // lose it, so Retry is offered in its place.
    const mayWait = await capture.isKept();
    return this.open(mayWait ? canWait : cannotWait, [mayWait ? later : retry, discard, cancel]);
  }

  private open(message: string, buttons: { label: string; value: number }[]): Promise<number> {
    return this.modals.openMessage<number>('ImageGalleryModal', { message, buttons }).result;
  }
}
