/*
 * Stores files two directories deep, by area and then by folder name, below the root handle it is
 * given. Reads and writes first pass through `open`, which creates both levels when needed, so a
 * missing folder looks like an empty one. A missing file reads as null, but removing or showing it
 * rejects.
 */
import type { DeviceFolder, FileDrive } from '../deviceFiles';
import { openPdf } from './openPdf';

/** Files in the private file system that a browser keeps for each site. */
export class PrivateDrive implements FileDrive {
  constructor(private readonly root: FileSystemDirectoryHandle) {}

  async makeFolder(folder: DeviceFolder): Promise<void> {
    await this.open(folder);
  }

  async removeFolder({ area, name }: DeviceFolder): Promise<void> {
    const parent = await this.root.getDirectoryHandle(area, { create: true });
    // The area was just created if absent, so a missing entry here is the folder itself, and
    // removing it twice does no harm.
    await parent.removeEntry(name, { recursive: true }).catch(nullWhenMissing);
  }

  async list(folder: DeviceFolder): Promise<string[]> {
    const names: string[] = [];
    for await (const name of (await this.open(folder)).keys()) names.push(name);
    return names;
  }

  async readText(folder: DeviceFolder, name: string): Promise<string | null> {
    const bytes = await this.readBytes(folder, name);
    // A blob is truthy even at zero bytes, so an empty file gives an empty string and not null.
    return bytes && bytes.text();
  }

  async readBytes(folder: DeviceFolder, name: string): Promise<Blob | null> {
    const file = await (await this.open(folder)).getFileHandle(name).catch(nullWhenMissing);
    return file && file.getFile();
  }

  writeText(folder: DeviceFolder, name: string, text: string): Promise<void> {
    return this.writeBytes(folder, name, new Blob([text]));
  }

  async writeBytes(folder: DeviceFolder, name: string, bytes: Blob): Promise<void> {
    const file = await (await this.open(folder)).getFileHandle(name, { create: true });
    const writer = await file.createWritable();
    await writer.write(bytes);
    // The written data replaces the file's content only once the stream is closed.
    await writer.close();
  }

  async remove(folder: DeviceFolder, name: string): Promise<void> {
    // No `nullWhenMissing` here: a missing file must reject.
    await (await this.open(folder)).removeEntry(name);
  }

  async openPdf(folder: DeviceFolder, name: string): Promise<void> {
    const bytes = await this.readBytes(folder, name);
    if (!bytes) throw new Error(`No file ${name}`);
    openPdf(bytes);
  }

  private async open({ area, name }: DeviceFolder): Promise<FileSystemDirectoryHandle> {
    const parent = await this.root.getDirectoryHandle(area, { create: true });
    return parent.getDirectoryHandle(name, { create: true });
  }
}

/**
 * Turns only the "not found" failure into null; any other error still reaches the caller.
 */
function nullWhenMissing(error: unknown): null {
  if (error instanceof DOMException && error.name === 'NotFoundError') return null;
  throw error;
}
