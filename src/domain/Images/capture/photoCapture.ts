import { inject, Injectable, Injector, runInInjectionContext, signal } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { toFailure } from '@/common/Requests/requestFailure';
import { newRequestKey } from '@/common/Requests/requestKey';
import type { Id } from '@/common/Requests/resource';
import type { LiveOptions } from '@/common/Requests/serverClient';
import { AppEvents } from '@/common/Utils/appEvents';
import { ImageFiles } from '../deviceTextStore';
import { asDataUrl, type GalleryImage, type ImageRow } from '../galleryImage';
import { ImageKinds, type ImageKind } from '../imageKinds';
import type { ImageOwner } from '../imageRecords';
import { ImageService } from '../imageService';
import { newPhotoName } from '../photoNames';
import { CaptureUpload } from './captureUpload';
import { PhotoRecorder } from './photoRecorder';
import { UnsavedPhotos, type GalleryTarget } from './unsavedPhotos';

/** `queued`: recorded on the device, for the sync. `recordGone`: what they were taken for was deleted or withdrawn. */
export type SaveOutcome = 'saved' | 'queued' | 'uploadFailed' | 'recordFailed' | 'recordGone';

@Injectable({ providedIn: 'root' })
export class PhotoCaptures {
  private readonly injector = inject(Injector);
  private session = new AbortController();

  constructor() {
    inject(AppEvents).on('loggedOut', () => {
      this.session.abort();
      this.session = new AbortController();
    });
  }

  start(target: GalleryTarget): PhotoCapture {
    return runInInjectionContext(this.injector, () => new PhotoCapture(target, this.session.signal));
  }
}

/** The photos of one visit to a record's gallery, for any kind of record. It outlives the screen. */
export class PhotoCapture {
  private readonly picker = inject(ImageService);
  private readonly upload = inject(CaptureUpload);
  private readonly unsaved = inject(UnsavedPhotos);
  private readonly files = inject(ImageFiles);
  private readonly author = inject(SignedInUser).record;
  private readonly kind: ImageKind;
  private readonly recorder: PhotoRecorder;
  private pass?: Promise<SaveOutcome>;

  /** Stored ones first. The viewer shares the objects, so they are changed in place. */
  readonly images = signal<GalleryImage[]>([]);

  /** Once `session` has ended, the photos belong to the recovery at their author's next sign-in. */
  constructor(
    public target: GalleryTarget,
    readonly session: AbortSignal,
  ) {
    this.kind = inject(ImageKinds).of(target.type);
    this.target = { entryKey: newRequestKey(), ...target };
    const isRecovery = !!target.entryKey;
    this.recorder = new PhotoRecorder(this.kind, target.type, () => this.target.entryKey!, isRecovery);
  }

  async takePhoto(): Promise<void> {
    // A picture that Android restores may come after the others were saved, so it gets an entry of its own.
    const ifRestored = { ...this.target, entryKey: newRequestKey() };
    const picture = await this.unsaved.whileTakingFor(ifRestored, () => this.picker.pickPicture());
    if (!picture) return;
    const data = asDataUrl(picture);
    this.addToGallery(data, await this.unsaved.keep(this.target, data));
  }

  addToGallery(data: string, draftName: string): void {
    this.images.update((images) => [
      ...images,
      { imageName: '', data, status: 'PENDING', isNew: true, draftName },
    ]);
  }

  /** Whether the record is a checklist's blueprint, which takes no photos until it is copied into a ticket. */
  get isBlueprint(): boolean {
    const { typeData } = this.target;
    return !!typeData?.ticketId && !typeData.checklist.ticketId;
  }

  async copyBlueprint(options?: LiveOptions): Promise<void> {
    const typeData = await this.kind.copyBlueprint!(this.target.typeData!, options);
    this.target = { ...this.target, id: typeData.area.id, typeData };
    // Their files name the copy from now on: after a restart the recovery would make another.
    for (const photo of this.newPhotos()) {
      this.session.throwIfAborted();
      if (photo.draftName)
        photo.draftName = await this.unsaved.renew(photo.draftName, this.target, photo.data);
    }
  }

  newPhotos(): GalleryImage[] {
    return this.images().filter(({ isNew }) => isNew);
  }

  /** Whether the new photos outlast this visit. A full phone may have kept no file of one. */
  async isKept(): Promise<boolean> {
    const names = await this.unsaved.names().catch((): string[] => []);
    return this.newPhotos().every(({ draftName }) => !!draftName && names.includes(draftName));
  }

  /** Stores every new photo, then records them all. Safe to repeat after a failure; a second call joins the first. */
  save(): Promise<SaveOutcome> {
    return this.inOnePass(({ id }) => id);
  }

  /** The same, only on the phone: for photos that nobody is saving now. */
  leaveToSync(): Promise<SaveOutcome> {
    return this.inOnePass(() => null);
  }

  /** Gives up the new photos. Pictures that were stored already stay, without a row. */
  async discard(): Promise<void> {
    if (this.session.aborted) return;
    await this.forgetDrafts();
    await this.recorder.discard();
  }

  private inOnePass(uploadTo: (owner: ImageOwner) => ImageOwner['id']): Promise<SaveOutcome> {
    return (this.pass ??= this.runPass(uploadTo).finally(() => (this.pass = undefined)));
  }

  private async runPass(uploadTo: (owner: ImageOwner) => ImageOwner['id']): Promise<SaveOutcome> {
    if (!this.newPhotos().length) return this.discard().then(() => 'saved');
    const owner = await this.locate();
    const id = uploadTo(owner) ?? null;
    await this.storePictures(id);
    const photos = this.newPhotos();
    if (photos.some(({ status }) => status === 'FAILED'))
      return photos.some(({ hasNoRecord }) => hasNoRecord) ? 'recordGone' : 'uploadFailed';
    if (this.session.aborted) return 'recordFailed';

    // The server gets no row for a picture that it doesn't have, and the sync none for one that it can't read.
    const isForServer = this.upload.canUploadTo(id) && photos.every(({ isOnServer }) => isOnServer);
    if (!isForServer && !photos.every(({ isOnDevice }) => isOnDevice)) return 'recordFailed';
    const recording = {
      owner,
      entry: this.kind.records.historyEntry?.(owner, this.author, this.images().length, new Date()),
      photos,
    };
    let rows: ImageRow[] = [];
    try {
      if (isForServer) {
        rows = await this.recorder.recordOnServer(recording);
        photos.forEach((photo, at) => (photo.imageId = rows[at].id ?? undefined));
      } else {
        const localIds = await this.recorder.recordOnDevice(recording);
        photos.forEach((photo, at) => (photo.localImageId = localIds[at]));
      }
    } catch (error) {
      return toFailure(error).isGone ? 'recordGone' : 'recordFailed';
    }
    await this.forgetDrafts();
    for (const photo of photos) photo.isNew = false;
    if (!isForServer) return 'queued';
    await Promise.all(photos.map(({ imageName }) => this.files.release(imageName)));
    await this.kind.addToCache?.(id, rows);
    return 'saved';
  }

  private async storePictures(id: Id | null): Promise<void> {
    const redraw = () => this.images.update((images) => [...images]);
    const pass = {};
    const stored = this.images().map(async (image, position) => {
      if (!image.isNew) return;
      if (image.status !== 'UPLOADED') image.imageName = newPhotoName(position);
      else if (image.isOnServer || !this.upload.canUploadTo(id)) return;
      image.status = 'PENDING';
      await this.upload.saveImage(image, this.target.type, id, pass);
      redraw();
    });
    redraw();
    await Promise.all(stored);
  }

  private async forgetDrafts(): Promise<void> {
    for (const photo of this.newPhotos()) {
      await this.unsaved.forget(photo.draftName);
      photo.draftName = undefined;
    }
  }

  private async locate(): Promise<ImageOwner> {
    const { id, localId } = this.target;
    return this.kind.locate?.({ id, localId }) ?? { id, localId };
  }
}
