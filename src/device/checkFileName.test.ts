/*
 * Checks which names pass as a single file or folder name, then that the file service applies the
 * same check before its drive is used.
 */
import { TestBed } from '@angular/core/testing';
import { DeviceFiles, FileMissingError } from './deviceFiles';
import { checkFileName } from './checkFileName';

describe('checkFileName', () => {
  // "..jpg" passes because it holds more than dots and spaces.
  it.each(['1700000000-1.txt', 'Inspector12.png', 'Completed_Inspection_7.pdf', '..jpg', 'Übung 1.txt'])(
    'accepts %j',
    (name) => expect(checkFileName(name)).toBe(name),
  );

  // " .. " is refused as nothing but dots and spaces, the last name for its control character.
  it.each(['', '.', '..', ' .. ', '../secret', 'a/b', 'a\\b', '/etc/passwd', 'a\u0000.txt'])(
    'refuses %j',
    (name) => expect(() => checkFileName(name)).toThrow(),
  );
});

describe('DeviceFiles', () => {
  const images = { area: 'data', name: 'Images' } as const;

  it('lets no name lead out of its folder, in any operation', async () => {
    const files = TestBed.inject(DeviceFiles);
    const up = '../up.txt';
    const outside = { area: 'data', name: '..' } as const;
    await files.writeText(images, 'kept.txt', 'kept');
    // Functions rather than promises, so that each attempt starts only when the one before has
    // been refused.
    for (const attempt of [
      () => files.readText(images, up),
      () => files.readBytes(images, up),
      () => files.writeText(images, up, ''),
      () => files.writeBytes(images, up, new Blob()),
      () => files.remove(images, up),
      () => files.openPdf(images, up),
      () => files.removeFolder(outside),
      () => files.list(outside),
    ]) {
      await expect(attempt()).rejects.toThrow('Not the name of a file');
    }
    // The refused writes and removals have left the folder as it was.
    expect(await files.list(images)).toEqual(['kept.txt']);
  });

  it('tells a missing file from one that cannot be read', async () => {
    await expect(TestBed.inject(DeviceFiles).readText(images, 'none.txt')).rejects.toBeInstanceOf(
      FileMissingError,
    );
  });
});
