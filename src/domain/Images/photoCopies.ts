import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { Id } from '@/common/Requests/resource';
import { BrowserService } from '@/common/Utils/browserService';
import { NetworkService } from '@/common/Utils/networkService';
import { ImageFiles } from './deviceTextStore';
import type { RecordImageType } from './galleryImage';
import { ImageService } from './imageService';
import { copyNameOf } from './photoNames';

/** A record with photos, such as a rated item. One that was made offline has no id yet. */
interface Photographed {
  id?: Id | null;
  images: readonly { name: string }[];
}

/** Fetches the photos of a screen's records, so that they are on the phone when the signal goes. */
@Injectable({ providedIn: 'root' })
export class PhotoCopies {
  private readonly images = inject(ImageService);
  private readonly files = inject(ImageFiles);
  private readonly browser = inject(BrowserService);
  private readonly network = inject(NetworkService);
  private readonly user = inject(SignedInUser);

  /** Not to be waited for. One at a time, since there may be hundreds. Never fails. */
  async fetch(type: RecordImageType, records: readonly Photographed[]): Promise<void> {
    if (!this.browser.isMobileApp()) return;
    const reader = this.user.find()?.userAccessId;
    const kept = new Set(await this.files.names().catch(() => []));
    for (const { id, images } of records) {
      for (const { name } of images) {
        if (!id || kept.has(copyNameOf({ name }, type, id))) continue;
        if (!this.network.isOnline() || !this.user.is(reader)) return;
        await this.images.getImageData(id, [{ name }], type).catch(() => undefined);
      }
    }
  }
}
