/*
 * Composes a mail with nodemailer and writes it to the outbox folder under the data folder,
 * without sending it.
 */
import { randomBytes } from 'node:crypto';
import { mkdir, writeFile } from 'node:fs/promises';
import { join, resolve } from 'node:path';
import MailComposer from 'nodemailer/lib/mail-composer/index.js';
import type { Attachment } from './attachmentFolders.ts';

export interface Mail {
  from: { name: string; address: string };
  to: string[];
  bcc: string[];
  subject: string;
  text: string;
  attachments: Attachment[];
}

/** Writes the mail as a file that a mail program opens, and gives its path. */
export async function writeMailFile(dataDir: string, { attachments, ...mail }: Mail): Promise<string> {
  const files = attachments.map(({ name, content }) => ({ filename: name, content }));
  const message = new MailComposer({ ...mail, attachments: files }).compile();
  // The composer leaves blind recipients out of a built message unless told to keep them.
  message.keepBcc = true;

  const folder = resolve(dataDir, 'outbox');
  // "2024-03-05T14:07:09.123Z" becomes "20240305140709", so names sort by time.
  const stamp = new Date().toISOString().replace(/\D/g, '').slice(0, 14);
  // "Re: Tile & grout" gives "Re-Tile-grout", and a subject without such characters gives "mail".
  // No sign that could form a path gets through.
  const words =
    mail.subject
      .match(/[a-z\d]+/gi)
      ?.join('-')
      .slice(0, 60) ?? 'mail';
  const file = join(folder, `${stamp}-${words}-${randomBytes(3).toString('hex')}.eml`);
  await mkdir(folder, { recursive: true });
  await writeFile(file, await message.build());
  return file;
}
