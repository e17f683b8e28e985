const domain = /^[A-Za-z0-9.-]{1,255}$/;
const plainName = /^[A-Za-z0-9`!#%&_=/'*+?^{}|~.-]+$/;
const quotedName = /^"(\\.|[^"\\])+"$/;

/** Whether the text has the form of an e-mail address. Only the server can tell whether it exists. */
export function isEmailAddress(text: string): boolean {
  const parts = text.split('@');
  if (parts.length !== 2) return false;
  const [name, host] = parts;
  if (name.length > 64 || /^\.|\.\.|\.$/.test(name) || !domain.test(host)) return false;
  return plainName.test(name.replaceAll('\\\\', '')) || quotedName.test(name);
}
