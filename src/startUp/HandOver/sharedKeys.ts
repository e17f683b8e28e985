import { handedOverKeys } from '@/wiring/storageKeys';

type Values = Record<string, string>;

/** Used up by the app when it reads them, so what an earlier visit left of them in the page is out of date. */
const readOnceKeys = [
  'goBack',
  'recipient',
  'onAppOpen_bidId',
  'ticketViewAttachId',
  'navFromProposalOptions',
] as const;

/** What of the app's storage a page of the web site gets to know. */
export function sharedValues(storage: Storage): Values {
  const filled = handedOverKeys.filter((key) => storage.getItem(key));
  return Object.fromEntries(filled.map((key) => [key, storage.getItem(key) as string]));
}

/**
 * Body of the function that writes the values into the page. The page keeps its other keys from visit to visit,
 * unless they are somebody else's.
 */
export function copyInScript(values: Values): string {
  return `
    const sameUser = localStorage.getItem('userId') === ${inScript(values['userId'] ?? null)};
    const outdated = sameUser ? ${inScript(readOnceKeys)} : ${inScript(handedOverKeys)};
    for (const key of outdated) localStorage.removeItem(key);
    for (const [key, value] of Object.entries(${inScript(values)})) localStorage.setItem(key, value);`;
}

/** Stores what the page has of the shared keys, emptied ones too. A key that the page lacks keeps its value. */
export function takeBack(page: Values, storage: Storage): void {
  for (const key of handedOverKeys) {
    if (Object.hasOwn(page, key)) storage.setItem(key, page[key]);
  }
}

/** A value as it stands in a script, also in one that is written into a page. */
const inScript = (value: unknown) => JSON.stringify(value).replaceAll('<', '\\u003c');
