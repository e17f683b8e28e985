import { parseJson } from './parseJson';

/** Null also for a damaged value. The web site's pages write there too. */
export function storedJson<T>(name: string, storage: Pick<Storage, 'getItem'> = localStorage): T | null {
  try {
    return parseJson(storage.getItem(name) ?? 'null') as T | null;
  } catch {
    return null;
  }
}
