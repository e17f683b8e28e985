/** Null also for a damaged value. */
export function storedJson<T>(name: string, storage: Pick<Storage, 'getItem'> = localStorage): T | null {
  try {
    return JSON.parse(storage.getItem(name) ?? 'null') as T | null;
  } catch {
    return null;
  }
}
