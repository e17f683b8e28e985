import { inject, Injectable } from '@angular/core';
import { DeviceFiles, type DeviceFolder } from '@/device/deviceFiles';

/**
 * Pictures as text files, by name. The folder is private and lasting: the system may empty a cache folder, and
 * until the sync a file here is the only copy of its picture.
 */
export abstract class DeviceTextStore {
  private readonly files = inject(DeviceFiles);
  private readonly folder: DeviceFolder;

  protected constructor(folderName: string) {
    this.folder = { area: 'data', name: folderName };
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

/** The device's copies of the photos of tickets, inspections and checklists, by `copyNameOf`. */
@Injectable({ providedIn: 'root' })
export class ImageFiles extends DeviceTextStore {
  constructor() {
    super('Images');
  }
}

/** Names come from the server's rows. `DeviceFiles` refuses those with a path separator. */
function fileNameOf(name: string): string {
  if (!name || name.includes('..')) throw new Error(`Not the name of a picture: ${JSON.stringify(name)}`);
  return `${name}.txt`;
}
