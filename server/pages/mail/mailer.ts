import { Refusal } from '../../refusal.ts';
import { officeStaff, withRight } from '../../rights/rules.ts';
import { requireUser, type SignedIn } from '../../session/signedIn.ts';
import type { Site } from '../../site.ts';
import { AttachmentFolders } from './attachmentFolders.ts';

/** Of the cleaners, the app offers "Email" only to those with one of these rights. */
const withMailRight = withRight(
  'access_tickets_full',
  'access_checklists_full',
  'access_checklists_read_only',
);

/** The user of this token, who must be one who may mail customers. */
export function requireMailer(site: Site, token: unknown): SignedIn {
  const user = requireUser(site, token);
  if (!officeStaff(user) && !withMailRight(user)) throw new Refusal(403, 'You may not send e-mails');
  return user;
}

export const foldersOf = (site: Site, user: SignedIn) => new AttachmentFolders(site.records(user.account));
