type Rows<T> = readonly T[] | Readonly<Record<string, T>> | '' | null | undefined;

/** The server says "none" in several ways, and an empty list is truthy. */
export function isEmptyReply(data: unknown): boolean {
  return !data || (typeof data === 'object' && Object.keys(data).length === 0);
}

/** The rows of a reply, which may be a list, an object whose values are the rows, or nothing. */
export function rowsOf<T>(data: Rows<T>): T[] {
  return data ? Object.values(data) : [];
}

export function firstRow<T>(data: Rows<T>): T | undefined {
  return rowsOf(data)[0];
}
