import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { newRequestKey } from '@/common/Requests/requestKey';
import { parseJson } from '@/common/Utils/parseJson';
import { DeviceTextStore } from '../deviceTextStore';
import type { GalleryParams } from '../imageScreens';

export type GalleryTarget = Pick<GalleryParams, 'type' | 'id' | 'localId' | 'typeData'> & {
  /** The request key of the history entry that the photos of one visit share. */
  entryKey?: string;
};

/** The record that a photo is taken for. */
export type PhotoTarget = GalleryTarget | { type: 'Customers' | 'CustomerBuildings'; id: string };

interface Note {
  userAccessId: string;
  target: PhotoTarget;
  /** The name under which the same photo was kept before. */
  replaces?: string;
}

export interface UnsavedPhoto extends Note {
  draftName: string;
  data: string;
}

const cameraNote = 'camera';

/** Photos from the moment they are taken until they are recorded, in files: the system may close the app at any time. */
@Injectable({ providedIn: 'root' })
export class UnsavedPhotos extends DeviceTextStore {
  private readonly user = inject(SignedInUser);

  constructor() {
    super('UnsavedPhotos');
  }

  /** Notes whom the picture is for while the camera is open, since Android may close the app behind it. */
  async whileTakingFor<R>(target: PhotoTarget, take: () => Promise<R>): Promise<R> {
    await this.tryToWrite(cameraNote, { userAccessId: this.user.userAccessId, target });
    try {
      return await take();
    } finally {
      await this.forget(cameraNote);
    }
  }

  /** Gives the name to forget it by. */
  keep(target: PhotoTarget, data: string): Promise<string> {
    return this.keepFor({ userAccessId: this.user.userAccessId, target }, data);
  }

  /** The picture that the camera took while the app was closed. Nobody need be signed in yet. */
  async keepRestored(data: string): Promise<void> {
    const note = await this.readJson<Note>(cameraNote);
    if (note) await this.keepFor(note, data);
    await this.forget(cameraNote);
  }

  /** Keeps a photo under a new name, in the same place of the order, and gives that name. */
  async renew(draftName: string, target: PhotoTarget, data: string): Promise<string> {
    const [time] = draftName.split('-');
    const note = { userAccessId: this.user.userAccessId, target, replaces: draftName };
    const newName = await this.keepFor(note, data, time);
    await this.forget(draftName);
    return newName;
  }

  /** A full phone may have kept no file of it. */
  async has(draftName: string): Promise<boolean> {
    return (await this.names().catch((): string[] => [])).includes(draftName);
  }

  async forget(draftName: string | undefined): Promise<void> {
    if (draftName) await this.remove(draftName).catch(() => undefined);
  }

  /** Those of the signed-in user, in the order taken. */
  async find(): Promise<UnsavedPhoto[]> {
    const photos: UnsavedPhoto[] = [];
    for (const draftName of (await this.names()).filter((name) => name !== cameraNote).sort()) {
      const photo = await this.readJson<UnsavedPhoto>(draftName);
      if (photo && this.user.is(photo.userAccessId)) photos.push({ ...photo, draftName });
    }
    // An app that was closed while it renewed one has left it under both names.
    const replaced = photos.map(({ replaces }) => replaces);
    for (const draftName of replaced) await this.forget(draftName);
    return photos.filter(({ draftName }) => !replaced.includes(draftName));
  }

  private async keepFor(note: Note, data: string, time = String(Date.now())): Promise<string> {
    const draftName = `${time}-${newRequestKey()}`;
    await this.tryToWrite(draftName, { ...note, data });
    return draftName;
  }

  /** A full phone can still take a photo and upload it. */
  private tryToWrite(name: string, content: object): Promise<void> {
    return this.write(name, JSON.stringify(content)).catch((error: unknown) => {
      console.warn('Error: Could not keep the unsaved photo', error);
    });
  }

  /** Null also for a file whose write was cut off. Earlier versions wrote ids as the server had them. */
  private readJson<T>(name: string): Promise<T | null> {
    return this.read(name)
      .then((text) => parseJson(text) as T)
      .catch(() => null);
  }
}
