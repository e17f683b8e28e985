import { inject, Injectable } from '@angular/core';
import { DeviceFiles, type DeviceFolder } from '@/device/deviceFiles';

/**
 * Pictures as text files, by name. The folder is private, and lasting unless told: the system may empty a cache folder,
 * and until the sync a file here is the only copy of its picture.
 */
export abstract class DeviceTextStore {
  protected readonly files = inject(DeviceFiles);
  protected readonly folder: DeviceFolder;

  protected constructor(name: string, area: DeviceFolder['area'] = 'data') {
    this.folder = { area, name };
  }

  ensureFolder(): Promise<void> {
    return this.files.makeFolder(this.folder);
  }

  async names(): Promise<string[]> {
    return (await this.files.list(this.folder)).map((file) => file.replace(/\.txt$/, ''));
  }

  /** Fails with `FileMissingError` when there is no such file. */
  async read(name: string): Promise<string> {
    return this.files.readText(this.folder, fileNameOf(name));
  }

  /** Makes the folder too, and replaces a file of that name. */
  async write(name: string, text: string): Promise<void> {
    await this.files.writeText(this.folder, fileNameOf(name), text);
  }

  /** Fails when there is no such file. */
  async remove(name: string): Promise<void> {
    await this.files.remove(this.folder, fileNameOf(name));
  }
}

/** Only of photos that the server has, so that any of them may go. */
class CopyFolder extends DeviceTextStore {
  constructor(at: number) {
    super(`Copies${at}`, 'cache');
  }

  removeAll(): Promise<void> {
    return this.files.removeFolder(this.folder);
  }
}

const thirtyDays = 30 * 24 * 60 * 60 * 1000;

/**
 * The photos of tickets, inspections and checklists on the device, by `copyNameOf`. Those that wait for the sync have a
 * folder of their own, which is never emptied. The copies of what the server has are in three others, which take turns of
 * 30 days: what is written or read goes into the present one, and the oldest is emptied. So a photo that nobody looks at
 * leaves the phone within 60 days, and no wrong clock or failed read can take one that waits.
 */
@Injectable({ providedIn: 'root' })
export class ImageFiles extends DeviceTextStore {
  private readonly copies = [0, 1, 2].map((at) => new CopyFolder(at));

  constructor() {
    super('Images');
  }

  /** Without the copies that would be emptied next, unless they are read. */
  override async names(): Promise<string[]> {
    return [...(await super.names()), ...(await this.copiesOf(0).names())];
  }

  /** First where it waits: a copy may be half written, and until that is whole the photo stays there. */
  override async read(name: string): Promise<string> {
    const moveOn = async () => {
      const text = await this.copiesOf(2).read(name);
      await this.writeCopy(name, text).catch(() => undefined);
      return text;
    };
    return super
      .read(name)
      .catch(() => this.copiesOf(0).read(name))
      .catch(moveOn);
  }

  /** From wherever it is. */
  override async remove(name: string): Promise<void> {
    await Promise.any([super.remove(name), ...this.copies.map((folder) => folder.remove(name))]);
  }

  /** Leaves no half of a picture on a full phone. */
  async writeCopy(name: string, text: string): Promise<void> {
    const folder = this.copiesOf(0);
    try {
      await folder.write(name, text);
    } catch (error) {
      await folder.remove(name).catch(() => undefined);
      throw error;
    }
  }

  /** Turns a photo into a copy, once the server has it and its row. Never fails. */
  async release(name: string): Promise<void> {
    try {
      const text = await super.read(name);
      await this.writeCopy(name, text).catch(() => undefined);
      await super.remove(name);
    } catch (error) {
      console.warn('Error: Could not move the sent photo', error);
    }
  }

  async removeOldCopies(): Promise<void> {
    await this.copiesOf(1)
      .removeAll()
      .catch(() => undefined);
  }

  /** 0 for the present folder, 1 for the oldest, 2 for the one before the present. */
  private copiesOf(at: number): CopyFolder {
    return this.copies[(Math.floor(Date.now() / thirtyDays) + at) % 3];
  }
}

/** Names come from the server's rows. `DeviceFiles` refuses those with a path separator. */
function fileNameOf(name: string): string {
  if (!name || name.includes('..')) throw new Error(`Not the name of a picture: ${JSON.stringify(name)}`);
  return `${name}.txt`;
}
