import { confirmsChange } from '@/common/Requests/answer';
import { RequestFailure } from '@/common/Requests/requestFailure';

/** Throws for a reply that isn't the site's: the sign-in page of a Wi-Fi has status 200 too, and sends no mail. */
export function siteReply(text: string): string {
  if (!confirmsChange(text)) throw new RequestFailure('notAnAnswer', 200, 'Unexpected reply', text);
  return text;
}
