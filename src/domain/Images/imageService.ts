import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { IS_SECRET, uploadTimeLimit } from '@/common/Requests/requestContext';
import { toFailure } from '@/common/Requests/requestFailure';
import { newRequestKey } from '@/common/Requests/requestKey';
import type { Id } from '@/common/Requests/resource';
import type { LiveResult } from '@/common/Requests/saveResult';
import { ServerClient, type LiveOptions } from '@/common/Requests/serverClient';
import { SitePages } from '@/common/Requests/sitePages';
import { BrowserService } from '@/common/Utils/browserService';
import { limitConcurrency } from '@/common/Utils/limitConcurrency';
import { NetworkService } from '@/common/Utils/networkService';
import { DeviceCamera } from '@/device/deviceCamera';
import { imageUploadScript } from '@/wiring/settings';
import { getImageDimensions } from './decodeImage';
import { ImageFiles } from './deviceTextStore';
import {
  asBase64,
  asDataUrl,
  isRecordImageType,
  photoSize,
  toGalleryImage,
  type GalleryImage,
  type ImageRow,
  type RecordImageType,
} from './galleryImage';
import {
  imageNotFound,
  ImageViewService,
  measuredIn,
  pictureIn,
  tryTwice,
  type ImageType,
  type MeasuredImage,
} from './imageViewService';
import { logged } from './logged';
import { copyNameOf } from './photoNames';

/** What the upload page is told, besides who is asking. */
export interface ImageUploadRequest {
  /** The record that the picture belongs to. */
  id?: string;
  imageType: ImageType;
  imageName: string;
  /** Base64 text or a data URL. The page gets a photo as the bare text, and a signature as its data URL. */
  imageData?: string;
  /** For records with one photo: true puts the present one away and stores none. */
  archiveOnly?: boolean;
  /** The name is a signer's. */
  signature?: true;
  isDelete?: boolean;
}

interface ReadOptions {
  /** With their sizes. Fails when one can't be had, unless the server doesn't have it. */
  forReport?: true;
}

type Fetch = () => Promise<GalleryImage>;

/** More would share a weak signal until all of them time out. */
export const uploadsAtOnce = 3;
const fetchesAtOnce = 3;

/** Takes pictures, hands them to the server, and reads those of records: from the device's copy where there is one. */
@Injectable({ providedIn: 'root' })
export class ImageService {
  private readonly camera = inject(DeviceCamera);
  private readonly files = inject(ImageFiles);
  private readonly views = inject(ImageViewService);
  private readonly modals = inject(ModalService);
  private readonly server = inject(ServerClient);
  private readonly pages = inject(SitePages);
  private readonly browser = inject(BrowserService);
  private readonly network = inject(NetworkService);
  private readonly user = inject(SignedInUser);
  private readonly inUploadSlot = limitConcurrency(uploadsAtOnce);
  /** The screen on show has asked last. */
  private readonly inFetchSlot = limitConcurrency(fetchesAtOnce, 'lastFirst');

  /** Asks whether from camera or library. A JPEG as base64 text; null when none came of it. */
  async pickPicture(): Promise<string | null> {
    const choice = await this.modals.openImageSelect().result;
    if (!choice) return null;
    try {
      return await this.camera.takePhoto({ ...photoSize, source: choice === 1 ? 'camera' : 'library' });
    } catch (error) {
      const line =
        choice === 1 ? 'Error: Unable to take picture: ' : 'Error: Unable to obtain picture from library: ';
      console.error(line + String(error));
      return null;
    }
  }

  /** The photos of a record in the order of their arrival. One that is found nowhere is left out. */
  async getImageData(
    id: Id,
    rows: readonly ImageRow[],
    type: RecordImageType,
    options: ReadOptions = {},
  ): Promise<GalleryImage[]> {
    if (!isRecordImageType(type)) throw new Error('Error: Image type not supplied');
    // Reports have a queue of their own.
    const inTurn = options.forReport ? (fetch: Fetch) => fetch() : this.fetchQueue();
    if (!this.browser.isMobileApp()) {
      const fetch = (row: ImageRow) => this.getImageDataFromServer(id, row, type, options);
      return collect(rows, (row) => inTurn(() => fetch(row)), options);
    }
    await this.files.ensureFolder().catch(logged('Error: Failed to create Image directory'));
    const readCopy = (row: ImageRow) => this.getImageDataFromDevice(id, row, type, options);
    // By its turn another screen may have fetched it.
    const fetch = (row: ImageRow) => readCopy(row).catch(() => this.fetchAndKeep(id, row, type, options));
    return collect(rows, (row) => readCopy(row).catch(() => inTurn(() => fetch(row))), options);
  }

  /** For review pages, whose readers have no account. Rejects as `pictureIn` does. */
  getImageByKey(key: string, type: 'Inspects' | 'Checklists'): Promise<MeasuredImage> {
    return pictureIn(
      this.pages.postJson('/images/getImageWithKey.php', { reference: key, type }),
      measuredIn,
    );
  }

  /**
   * Sends a photo that waits on the device to the record `typeId`; the file stays until its row is sent too. Throws when
   * the file can't be read, which happens only in its turn, so that waiting photos take no memory.
   */
  async uploadImage<I extends { name: string; typeId: Id }>(
    type: RecordImageType,
    image: I,
    options?: LiveOptions,
  ): Promise<LiveResult<I>> {
    const failedLine = 'Error: Failed to upload image to server';
    const result = await this.upload(async () => {
      const imageData = await this.files.read(image.name).catch(logged('Error: Failed to read image file'));
      return { id: String(image.typeId), imageType: type, imageName: image.name, imageData };
    }, options).catch(logged(failedLine));
    if (result.outcome === 'saved') return { outcome: 'saved', data: image };
    console.warn(failedLine, result.failure);
    return result;
  }

  /** Live-only. An uploader hands on the options of its row. */
  postImage(request: ImageUploadRequest, options?: LiveOptions): Promise<LiveResult> {
    return this.upload(async () => request, options);
  }

  /** Fails when there is no such file. */
  deleteImageFromDevice(imageName: string): Promise<void> {
    return this.files.remove(imageName);
  }

  private async upload(build: () => Promise<ImageUploadRequest>, options?: LiveOptions): Promise<LiveResult> {
    // Read before the wait, after which somebody else may be signed in.
    const { token, userId } = this.user;
    return this.inUploadSlot(async () => {
      const { imageData, ...request } = await build();
      const picture = request.signature ? imageData : imageData && asBase64(imageData);
      const body = JSON.stringify({ token, userId, ...request, imageData: picture });
      return this.server.live(
        { method: 'POST', url: imageUploadScript, body, flags: [IS_SECRET], timeLimit: uploadTimeLimit },
        // Without a key, the whole picture would stay in memory to recognise a repeat.
        { key: newRequestKey(), ...options },
      );
    });
  }

  /** For the photos of one call. Once as many as go at a time got no reply, the others aren't waited for. */
  private fetchQueue() {
    const reader = this.user.find()?.userAccessId;
    let unanswered = 0;
    return (fetch: Fetch) =>
      this.inFetchSlot(async () => {
        // By its turn somebody else may have signed in.
        if (unanswered >= fetchesAtOnce || !this.user.is(reader)) throw new Error('Not fetched');
        return fetch().catch((error: unknown) => {
          if (toFailure(error).gotNoReply) unanswered++;
          throw error;
        });
      });
  }

  private async getImageDataFromDevice(
    id: Id,
    row: ImageRow,
    type: RecordImageType,
    options: ReadOptions,
  ): Promise<GalleryImage> {
    const text = await this.files
      .read(copyNameOf(row, type, id))
      .catch(logged('Error: Could not read file from device'));
    // A write that was cut off leaves an empty file.
    if (!text) throw new Error(`The file of ${row.name} is empty`);
    const image = toGalleryImage(row, type, asDataUrl(text));
    return options.forReport ? { ...image, ...(await getImageDimensions(image.data)) } : image;
  }

  private async fetchAndKeep(
    id: Id,
    row: ImageRow,
    type: RecordImageType,
    options: ReadOptions,
  ): Promise<GalleryImage> {
    if (!this.network.isOnline()) return logged('Error: File not found')(new Error(row.name));
    const image = await this.getImageDataFromServer(id, row, type, options);
    await this.files.writeCopy(copyNameOf(row, type, id), image.data).catch((error: unknown) => {
      console.warn('Error: Failed to write image to device', error);
    });
    return image;
  }

  private async getImageDataFromServer(
    id: Id,
    row: ImageRow,
    type: RecordImageType,
    options: ReadOptions,
  ): Promise<GalleryImage> {
    const request = { userId: this.user.userId, itemId: id, imageType: type, imageName: row.name };
    const failed = logged('Error: File not found on server');
    if (!options.forReport)
      return toGalleryImage(row, type, await this.views.getImage(request).catch(failed));
    const { data, width, height } = await tryTwice(() =>
      this.views.getImage({ ...request, getDimensions: true }),
    ).catch(failed);
    return { ...toGalleryImage(row, type, asDataUrl(data)), width, height };
  }
}

async function collect(
  rows: readonly ImageRow[],
  read: (row: ImageRow) => Promise<GalleryImage>,
  { forReport }: ReadOptions,
): Promise<GalleryImage[]> {
  const found: GalleryImage[] = [];
  const add = (image: GalleryImage) => void found.push(image);
  const leaveOut = (error: unknown) => {
    if (forReport && error !== imageNotFound) throw error;
  };
  await Promise.all(rows.map((row) => read(row).then(add, leaveOut)));
  return found;
}
