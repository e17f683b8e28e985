import { Refusal } from '../../refusal.ts';
import type { AccessFlag } from '../../rights/accessFlags.ts';
import { officeStaff, withRight } from '../../rights/rules.ts';
import { requireUser, type SignedIn } from '../../session/signedIn.ts';
import type { Site } from '../../site.ts';
import { AttachmentFolders } from './attachmentFolders.ts';

/** Of the cleaners, the app offers "Email" only to those with one of these rights, by the type of the mail. */
const rightsToMail: Partial<Record<string, AccessFlag[]>> = {
  ticket: ['access_tickets_full'],
  checklist: ['access_checklists_full', 'access_checklists_read_only'],
};

/** The user of this token, who must be one who may mail customers. Without a type, any mail will do. */
export function requireMailer(site: Site, token: unknown, type?: string): SignedIn {
  const user = requireUser(site, token);
  const flags = type ? (rightsToMail[type] ?? []) : Object.values(rightsToMail).flatMap((some) => some ?? []);
  if (!officeStaff(user) && !withRight(...flags)(user)) throw new Refusal(403, 'You may not send e-mails');
  return user;
}

export const foldersOf = (site: Site, user: SignedIn) => new AttachmentFolders(site.records(user.account));
