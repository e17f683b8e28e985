import { RequestFailure } from '@/common/Requests/requestFailure';

/** For a page of the web site whose bare text is used: a key, a name, a picture's source. Throws for markup. */
export function siteWord(text: string): string {
  if (/^\s*[<{]/.test(text)) throw new RequestFailure('notAnAnswer', 200, 'Unexpected reply', text);
  return text;
}
