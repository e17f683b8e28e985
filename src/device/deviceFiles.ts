import { Injectable } from '@angular/core';
import { openBrowserDrive } from './browser/deviceFiles';
import { checkFileName } from './checkFileName';
import { PhoneDrive } from './phone/deviceFiles';
import { isPhone } from './platform';

export interface DeviceFolder {
  /** The system may empty "cache" when the phone runs full; "data" stays as long as the app. */
  area: 'cache' | 'data';
  name: string;
}

export class FileMissingError extends Error {
  override readonly name = 'FileMissingError';
}

/** What a phone and a browser do each in its own way. The names have been checked before they get here. */
export interface FileDrive {
  makeFolder(folder: DeviceFolder): Promise<void>;
  removeFolder(folder: DeviceFolder): Promise<void>;
  list(folder: DeviceFolder): Promise<string[]>;
  readText(folder: DeviceFolder, name: string): Promise<string | null>;
  readBytes(folder: DeviceFolder, name: string): Promise<Blob | null>;
  writeText(folder: DeviceFolder, name: string, text: string): Promise<void>;
  writeBytes(folder: DeviceFolder, name: string, bytes: Blob): Promise<void>;
  remove(folder: DeviceFolder, name: string): Promise<void>;
  openPdf(folder: DeviceFolder, name: string): Promise<void>;
}

/** Files of the app, each in a folder of its own kind. */
@Injectable({ providedIn: 'root' })
export class DeviceFiles {
  private readonly drive: Promise<FileDrive> = isPhone()
    ? Promise.resolve(new PhoneDrive())
    : openBrowserDrive();

  /** A folder that is there already is no error. Writing a file makes its folder too. */
  async makeFolder(folder: DeviceFolder): Promise<void> {
    await (await this.drive).makeFolder(checkFolder(folder));
  }

  /** With everything in it. A folder that isn't there is no error. */
  async removeFolder(folder: DeviceFolder): Promise<void> {
    await (await this.drive).removeFolder(checkFolder(folder));
  }

  /** The names of its files; none for a folder that isn't there. */
  async list(folder: DeviceFolder): Promise<string[]> {
    return (await this.drive).list(checkFolder(folder));
  }

  /** Fails with `FileMissingError` when there is no such file. */
  async readText(folder: DeviceFolder, name: string): Promise<string> {
    return found(name, await (await this.drive).readText(checkFolder(folder), checkFileName(name)));
  }

  /** Fails with `FileMissingError` when there is no such file. */
  async readBytes(folder: DeviceFolder, name: string): Promise<Blob> {
    return found(name, await (await this.drive).readBytes(checkFolder(folder), checkFileName(name)));
  }

  async writeText(folder: DeviceFolder, name: string, text: string): Promise<void> {
    await (await this.drive).writeText(checkFolder(folder), checkFileName(name), text);
  }

  async writeBytes(folder: DeviceFolder, name: string, bytes: Blob): Promise<void> {
    await (await this.drive).writeBytes(checkFolder(folder), checkFileName(name), bytes);
  }

  /** Fails when there is no such file. */
  async remove(folder: DeviceFolder, name: string): Promise<void> {
    await (await this.drive).remove(checkFolder(folder), checkFileName(name));
  }

  /** Shows a written PDF in the phone's own viewer, or in a tab of its own. */
  async openPdf(folder: DeviceFolder, name: string): Promise<void> {
    await (await this.drive).openPdf(checkFolder(folder), checkFileName(name));
  }
}

function checkFolder(folder: DeviceFolder): DeviceFolder {
  checkFileName(folder.name);
  return folder;
}

function found<T>(name: string, content: T | null): T {
  if (content === null) throw new FileMissingError(`No file ${name}`);
  return content;
}
