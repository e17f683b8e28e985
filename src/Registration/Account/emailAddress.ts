const domain = /^[A-Za-z0-9.-]{1,255}$/;
const plainName = /^[A-Za-z0-9`!#%&_=/'*+?^{}|~.-]+$/;
const quotedName = /^"(\\.|[^"\\])+"$/;

/** Whether the text has the form of an address. Whether mail arrives there, only the server can tell. */
export function isEmailAddress(text: string): boolean {
  const parts = text.split('@');
  if (parts.length !== 2) return false;
  const [name, host] = parts;
  if (name.length > 64 || /^\.|\.\.|\.$/.test(name) || !domain.test(host)) return false;
  return plainName.test(name.replaceAll('\\\\', '')) || quotedName.test(name);
}
