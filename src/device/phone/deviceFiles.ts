/*
 * Keeps an app's files on the phone, in folders named by a `DeviceFolder`. Every method of the
 * class first awaits `open`, which loads the filesystem plugin and gives a `place` function that
 * turns the folder, and a file name if there is one, into the plugin's arguments. Failures that
 * only mean "nothing there" or "already there" become null through `unless`, where a method allows
 * for them; all others reach the caller.
 */
import { registerPlugin } from '@capacitor/core';
import type { DeviceFolder, FileDrive } from '../deviceFiles';

/** The system's own viewer, from the plugin `@capacitor/file-viewer`. */
const FileViewer = registerPlugin<{ openDocumentFromLocalPath(options: { path: string }): Promise<void> }>(
  'FileViewer',
);

export class PhoneDrive implements FileDrive {
  async makeFolder(folder: DeviceFolder): Promise<void> {
    const { files, place } = await open(folder);
    await files.mkdir({ ...place(), recursive: true }).catch(unless(alreadyThere));
  }

  async removeFolder(folder: DeviceFolder): Promise<void> {
    const { files, place } = await open(folder);
    await files.rmdir({ ...place(), recursive: true }).catch(unless(missing));
  }

  async list(folder: DeviceFolder): Promise<string[]> {
    const { files, place } = await open(folder);
    const found = await files.readdir(place()).catch(unless(missing));
    // A folder that is missing came back as null and lists as empty, just like one without files.
    return (found?.files ?? []).map((file) => file.name);
  }

  async readText(folder: DeviceFolder, name: string): Promise<string | null> {
    const { files, place, utf8 } = await open(folder);
    const file = await files.readFile({ ...place(name), encoding: utf8 }).catch(unless(missing));
    // The test is on the result object, not on its text, so an empty file gives an empty string
    // and only a missing one gives null.
    return file && (file.data as string);
  }

  async readBytes(folder: DeviceFolder, name: string): Promise<Blob | null> {
    const { files, place } = await open(folder);
    const file = await files.readFile(place(name)).catch(unless(missing));
    // Without an encoding the plugin gives base64. `atob` makes one character of each byte, so
    // "AQI=" becomes the bytes 1 and 2.
    return file && new Blob([Uint8Array.from(atob(file.data as string), (letter) => letter.charCodeAt(0))]);
  }

  async writeText(folder: DeviceFolder, name: string, text: string): Promise<void> {
    const { files, place, utf8 } = await open(folder);
    // `recursive` makes missing parent folders, so no call of `makeFolder` has to come first.
    await files.writeFile({ ...place(name), data: text, encoding: utf8, recursive: true });
  }

  async writeBytes(folder: DeviceFolder, name: string, bytes: Blob): Promise<void> {
    const { files, place } = await open(folder);
    await files.writeFile({ ...place(name), data: await toBase64(bytes), recursive: true });
  }

  async remove(folder: DeviceFolder, name: string): Promise<void> {
    const { files, place } = await open(folder);
    // Unlike `removeFolder`, this rejects when there is nothing to remove.
    await files.deleteFile(place(name));
  }

  async openPdf(folder: DeviceFolder, name: string): Promise<void> {
    const { files, place } = await open(folder);
    const { uri } = await files.getUri(place(name));
    await FileViewer.openDocumentFromLocalPath({ path: uri });
  }
}

async function open(folder: DeviceFolder) {
  const { Directory, Encoding, Filesystem } = await import('@capacitor/filesystem');
  // On an iPhone, "LibraryNoCloud" is the place for files that are neither shown to the user nor backed up.
  const directory = folder.area === 'cache' ? Directory.Cache : Directory.LibraryNoCloud;
  // For a folder named "maps", `place()` gives the path "maps" and `place('a.pdf')` gives
  // "maps/a.pdf".
  const place = (name?: string) => ({
    directory,
    path: name === undefined ? folder.name : `${folder.name}/${name}`,
  });
  return { files: Filesystem, place, utf8: Encoding.UTF8 };
}

const missing = 'OS-PLUG-FILE-0008';
const alreadyThere = 'OS-PLUG-FILE-0010';

/**
 * Makes a handler for `catch` that turns the one expected code into null and throws anything else
 * again.
 */
function unless(expected: string) {
  return (error: { code?: string }): null => {
    if (error.code === expected) return null;
    throw error;
  };
}

function toBase64(bytes: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    // The reader gives a data URL such as "data:image/png;base64,AQI="; the plugin wants only what
    // follows the comma.
    reader.onload = () => resolve((reader.result as string).split(',')[1]);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(bytes);
  });
}
