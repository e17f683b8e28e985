/*
 * Checks that the last extension of a file name, in capitals too, decides both its kind and
 * whether the phone opens it.
 */
import { extensionOf, fileKind, mobileOpenFileTypesConst } from './fileTypes';

it.each([
  ['Report.PDF', 'pdf', true],
  ['photo.final.jpeg', 'image', true],
  ['prices.xlsx', 'excel', false],
  ['notes.txt', undefined, false],
  ['pdf', undefined, false],
])('%s is of kind %s', (name, kind, opensOnPhone) => {
  expect(fileKind(name)).toBe(kind);
  expect(mobileOpenFileTypesConst.includes(extensionOf(name))).toBe(opensOnPhone);
});
