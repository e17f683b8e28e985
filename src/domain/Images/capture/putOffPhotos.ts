/*
 * Holds photo captures in memory, in one signal list for the whole app. A gallery is matched by
 * its type, id and ticket. `countOf` only looks, while `take` and `takeAll` also remove what they
 * give, so a capture that was handed out isn't found here again. Logging out empties the list.
 */
import { inject, Injectable, signal } from '@angular/core';
import { AppEvents } from '@/common/Utils/appEvents';
import { sameText } from '@/common/Utils/sameText';
import type { PhotoCapture } from './photoCapture';
import type { GalleryTarget } from './unsavedPhotos';

type Gallery = Pick<GalleryTarget, 'type' | 'id' | 'typeData'>;

/** The photos on checklists' blueprints that wait for a signal, as their galleries were left. */
@Injectable({ providedIn: 'root' })
export class PutOffPhotos {
  private readonly captures = signal<readonly PhotoCapture[]>([]);

  constructor() {
    inject(AppEvents).on('loggedOut', () => this.captures.set([]));
  }

  add(capture: PhotoCapture): void {
    this.captures.update((others) => [...others, capture]);
  }

  countOf(gallery: Gallery): number {
    return this.find(gallery)?.newPhotos().length ?? 0;
  }

  /** For the gallery that shows them again, and then saves them itself. */
  take(gallery: Gallery): PhotoCapture | undefined {
    const capture = this.find(gallery);
    // Without a match `capture` is undefined, and the list keeps all its items.
    this.captures.update((all) => all.filter((other) => other !== capture));
    return capture;
  }

  takeAll(): readonly PhotoCapture[] {
    const all = this.captures();
    this.captures.set([]);
    return all;
  }

  private find({ type, id, typeData }: Gallery): PhotoCapture | undefined {
    // The ticket counts too: a gallery put off under ticket 5 is not found for ticket 6.
    return this.captures().find(
      ({ target }) =>
        target.type === type &&
        sameText(target.id, id) &&
        sameText(target.typeData?.ticketId, typeData?.ticketId),
    );
  }
}
