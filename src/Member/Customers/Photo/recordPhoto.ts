import { inject, Injectable, signal } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ErrorService } from '@/common/Dialogs/errorService';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { BrowserService } from '@/common/Utils/browserService';
import { PlacePhotos, type PlaceId } from '@/domain/Customers/placePhotos';
import { UnsavedPhotos } from '@/domain/Images/capture/unsavedPhotos';
import { ImageService } from '@/domain/Images/imageService';
import type { Flag } from '@/wiring/sessionUser';

/**
 * The photo of the record on a screen, which lists this in its `providers`. That of a stored record is uploaded at
 * once and is no unsaved change; that of a new record waits here until the record has an id.
 */
@Injectable()
export class RecordPhoto {
  private readonly photos = inject(PlacePhotos);
  private readonly images = inject(ImageService);
  private readonly unsaved = inject(UnsavedPhotos);
  private readonly browser = inject(BrowserService);
  private readonly online = inject(OnlineGuard);
  private readonly errors = inject(ErrorService);
  private readonly modals = inject(ModalService);
  private readonly saving = inject(ScreenSave);
  private readonly history = inject(HistoryService);

  readonly readOnly = inject(SignedInUser).isLimitedToBuildings;
  /** A data URL, `photoNotFound`, or null when the record has no photo. */
  readonly source = signal<string | null>(null);
  readonly busy = signal(false);

  private place?: PlaceId;
  private picked?: string;
  /** The turns of the last photo that was chosen, and of the one on show. */
  private turn = 0;
  private shownTurn = 0;
  /** For the request that creates the record; nothing as long as no photo was ever picked. */
  hasPhoto?: Flag;

  async load(place: PlaceId, hasPhoto: boolean | Promise<boolean>): Promise<void> {
    this.place = place;
    this.busy.set(true);
    const isThere = (await hasPhoto) || (await this.photos.isWaiting(place));
    this.source.set(isThere ? await this.photos.fetch(place) : null);
    this.busy.set(false);
  }

  /** For a record that may be older than its photo: the server is asked, and `hadPhoto` holds if it can't say. */
  loadLatest(place: PlaceId, hadPhoto: boolean): Promise<void> {
    return this.load(
      place,
      this.photos.hasPhoto(place).catch(() => hadPhoto),
    );
  }

  async add(): Promise<void> {
    if (!this.online.onlineOrNotice()) return;
    if (!this.browser.isMobileApp()) return this.errors.openErrorModal('Only available on Mobile');
    const pick = () => this.images.pickPicture();
    // It takes a second to make it smaller, and the new record is sent without what isn't here by then.
    if (!this.place) return this.saving.waitFor(this.pickNext(pick));
    const picture = await this.unsaved.whileTakingFor(this.place, pick);
    if (picture) await this.load(this.place, this.photos.upload(this.place, picture));
  }

  /** Leaves for the viewer. A new record's screen stays, or what was typed would be lost. */
  async open(): Promise<void> {
    if (this.place) {
      await this.history.go('member.imageView', {
        imageData: { data: this.source() },
        itemId: this.place.id,
        type: this.place.type,
        readOnly: this.readOnly,
      });
    } else if (await this.modals.openOkCancelModal('Remove Image?').result) {
      this.keep(undefined);
    }
  }

  /** After the record's creation; nobody waits for the upload. A queued creation has no id to upload it under. */
  uploadPicked(type: PlaceId['type'], id: string | undefined): void {
    if (!this.picked) return;
    if (id) void this.photos.uploadPromised({ type, id }, this.picked);
    else this.modals.openErrorModal('The photo could not be sent. Please add it again later.');
  }

  /** A large photo may take longer than the next one, which has replaced it by then. */
  private async pickNext(pick: () => Promise<string | null>): Promise<void> {
    const turn = ++this.turn;
    const picture = await pick();
    if (!picture || turn < this.shownTurn) return;
    this.shownTurn = turn;
    this.keep(picture);
  }

  private keep(picture: string | undefined): void {
    this.picked = picture;
    this.hasPhoto = picture ? '1' : '0';
    this.source.set(picture ? `data:image/jpeg;base64,${picture}` : null);
  }
}
