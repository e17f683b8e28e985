/*
 * Keeps files as blobs in nested maps, one inner map for each folder. Every operation goes through
 * `open`, which creates a folder on first use, so no caller has to make one beforehand. Reading a
 * missing file gives null, while removing or showing one rejects.
 */
import type { DeviceFolder, FileDrive } from '../deviceFiles';
import { openPdf } from './openPdf';

/** Files that live as long as the page, where a browser offers nothing better, and in unit tests. */
export class MemoryDrive implements FileDrive {
  private readonly folders = new Map<string, Map<string, Blob>>();

  async makeFolder(folder: DeviceFolder): Promise<void> {
    this.open(folder);
  }

  async removeFolder(folder: DeviceFolder): Promise<void> {
    // Only the files go; the emptied map stays registered under its key.
    this.open(folder).clear();
  }

  async list(folder: DeviceFolder): Promise<string[]> {
    return [...this.open(folder).keys()];
  }

  async readText(folder: DeviceFolder, name: string): Promise<string | null> {
    // An empty file gives an empty string, since `??` replaces only a missing one.
    return this.open(folder).get(name)?.text() ?? null;
  }

  async readBytes(folder: DeviceFolder, name: string): Promise<Blob | null> {
    return this.open(folder).get(name) ?? null;
  }

  async writeText(folder: DeviceFolder, name: string, text: string): Promise<void> {
    this.open(folder).set(name, new Blob([text]));
  }

  async writeBytes(folder: DeviceFolder, name: string, bytes: Blob): Promise<void> {
    this.open(folder).set(name, bytes);
  }

  async remove(folder: DeviceFolder, name: string): Promise<void> {
    if (!this.open(folder).delete(name)) throw new Error(`No file ${name}`);
  }

  async openPdf(folder: DeviceFolder, name: string): Promise<void> {
    const bytes = this.open(folder).get(name);
    if (!bytes) throw new Error(`No file ${name}`);
    openPdf(bytes);
  }

  private open({ area, name }: DeviceFolder): Map<string, Blob> {
    // The area is part of the key, so folders of the same name in two areas stay apart.
    const key = `${area}/${name}`;
    const folder = this.folders.get(key) ?? new Map<string, Blob>();
    this.folders.set(key, folder);
    return folder;
  }
}
