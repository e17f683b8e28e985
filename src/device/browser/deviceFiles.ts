import type { FileDrive } from '../deviceFiles';
import { MemoryDrive } from './memoryDrive';
import { PrivateDrive } from './privateDrive';

/**
 * The browser's private file system. Where there is none (a private window, an older browser) the files live as
 * long as the page.
 */
export async function openBrowserDrive(): Promise<FileDrive> {
  const canWrite = 'FileSystemFileHandle' in window && 'createWritable' in FileSystemFileHandle.prototype;
  if (!canWrite) return new MemoryDrive();
  try {
    return new PrivateDrive(await navigator.storage.getDirectory());
  } catch {
    return new MemoryDrive();
  }
}
