import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { IS_SECRET } from '@/common/Requests/requestContext';
import { newRequestKey } from '@/common/Requests/requestKey';
import type { LiveResult } from '@/common/Requests/saveResult';
import { ServerClient, type LiveOptions } from '@/common/Requests/serverClient';
import { DeviceCamera, type PhotoOptions } from '@/device/deviceCamera';
import { imageUploadScript } from '@/wiring/settings';
import type { ImageType } from './imageViewService';

/** What the upload page is told, besides who is asking. */
export interface ImageUploadRequest {
  /** The record that the picture belongs to. */
  id?: string;
  imageType: ImageType;
  imageName: string;
  /** Base64 text. */
  imageData?: string;
  /** For records with one photo: true puts the present one away and stores none. */
  archiveOnly?: boolean;
}

/** A picture on a weak signal takes longer than any other request. */
const uploadTimeLimit = 120_000;

/** The same for every screen that takes pictures. */
export function getCameraOptions(source: PhotoOptions['source']): PhotoOptions {
  return { source, width: 900, height: 900, quality: 100 };
}

/** Takes pictures and hands them to the server. */
@Injectable({ providedIn: 'root' })
export class ImageService {
  private readonly camera = inject(DeviceCamera);
  private readonly modals = inject(ModalService);
  private readonly server = inject(ServerClient);
  private readonly user = inject(SignedInUser);

  /** Asks whether from camera or library. A JPEG as base64 text; null when none came of it. */
  async pickPicture(): Promise<string | null> {
    const choice = await this.modals.openImageSelect().result;
    if (!choice) return null;
    try {
      return await this.camera.takePhoto(getCameraOptions(choice === 1 ? 'camera' : 'library'));
    } catch (error) {
      console.error(`Error: Unable to take picture: ${String(error)}`);
      return null;
    }
  }

  /** Live-only. An uploader hands on the options of its row. */
  async postImage(request: ImageUploadRequest, options?: LiveOptions): Promise<LiveResult> {
    const { token, userId } = this.user;
    const body = JSON.stringify({ token, userId, ...request });
    return this.server.live(
      { method: 'POST', url: imageUploadScript, body, flags: [IS_SECRET], timeLimit: uploadTimeLimit },
      // Without a key, the whole picture would stay in memory to recognise a repeat.
      { key: newRequestKey(), ...options },
    );
  }
}
