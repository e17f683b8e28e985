import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { BrowserService } from '@/common/Utils/browserService';
import { NetworkService } from '@/common/Utils/networkService';
import { ImageFiles } from '@/domain/Images/deviceTextStore';
import { ImageService } from '@/domain/Images/imageService';
import type { ShownArea } from '../rating';

/** Fetches the photos of rated items, so that they are on the phone when the signal goes. */
@Injectable({ providedIn: 'root' })
export class ItemPhotoCopies {
  private readonly images = inject(ImageService);
  private readonly files = inject(ImageFiles);
  private readonly browser = inject(BrowserService);
  private readonly network = inject(NetworkService);
  private readonly user = inject(SignedInUser);

  /** Not to be waited for. One at a time, since an inspection may have hundreds. Never fails. */
  async fetch(areas: readonly ShownArea[]): Promise<void> {
    if (!this.browser.isMobileApp()) return;
    const reader = this.user.find()?.userAccessId;
    const items = areas.flatMap(({ inspects }) => inspects.flatMap(({ inspectItems }) => inspectItems));
    const kept = new Set(await this.files.names().catch(() => []));
    for (const { id, images } of items) {
      for (const { name } of images) {
        if (!id || kept.has(name)) continue;
        if (!this.network.isOnline() || !this.user.is(reader)) return;
        await this.images.getImageData(id, [{ name }], 'Inspects').catch(() => undefined);
      }
    }
  }
}
