import { handedOverKeys } from '@/wiring/storageKeys';

type Values = Record<string, string>;

/** Script that removes the shared keys from the page. They hold a token, and one person's choices. */
export const removeKeysScript = `for (const key of ${inScript(handedOverKeys)}) localStorage.removeItem(key);`;

/** What of the app's storage a page of the web site gets to know. */
export function sharedValues(storage: Storage): Values {
  const filled = handedOverKeys.filter((key) => storage.getItem(key));
  return Object.fromEntries(filled.map((key) => [key, storage.getItem(key) as string]));
}

/** Script that writes the values into the page, in place of any that an interrupted visit has left. */
export function copyInScript(values: Values): string {
  return `${removeKeysScript}
    for (const [key, value] of Object.entries(${inScript(values)})) localStorage.setItem(key, value);`;
}

/** Stores what the page has of the shared keys, emptied ones too. A key that the page lacks keeps its value. */
export function takeBack(page: Values, storage: Storage): void {
  for (const key of handedOverKeys) {
    if (Object.hasOwn(page, key)) storage.setItem(key, page[key]);
  }
}

/** A value as it stands in a script, also in one that is written into a page. */
function inScript(value: unknown): string {
  return JSON.stringify(value).replaceAll('<', '\\u003c');
}
