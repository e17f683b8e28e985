/** Every picture goes by the name of a JPEG; what it really is, its bytes say. Nothing for a reply that is none. */
export function toDataUrl(reply: string): string | undefined {
  const isBase64 = /^[A-Za-z0-9+/=\s]{16,}$/.test(reply);
  return isBase64 ? `data:image/jpeg;base64,${reply}` : undefined;
}
