export type Bytes = Uint8Array<ArrayBuffer>;

/** A picture as a report holds it: its file, or the same as a data URL. */
export type PictureData = Bytes | string;

/** The file of a picture from base64 text or a data URL; null for a text that is neither. */
export function pictureBytes(text: string): Bytes | null {
  const base64 = text.slice(text.indexOf(',') + 1);
  // Many times faster, but older phones don't have it.
  const { fromBase64 } = Uint8Array as { fromBase64?: (text: string) => Bytes };
  try {
    return fromBase64 ? fromBase64.call(Uint8Array, base64) : latin1(atob(base64));
  } catch {
    return null;
  }
}

/** A byte for each character. */
export function latin1(text: string): Bytes {
  const bytes = new Uint8Array(text.length);
  for (let at = 0; at < text.length; at++) bytes[at] = text.charCodeAt(at);
  return bytes;
}
