import { randomBytes } from 'node:crypto';
import { Refusal } from '../../refusal.ts';
import type { Records } from '../../store/records.ts';
import { attachmentFile, attachmentFolder } from '../../tables/site/tables.ts';

export interface Attachment {
  name: string;
  content: Buffer;
}

/** The files that go with one account's e-mails, in a folder for each e-mail. */
export class AttachmentFolders {
  constructor(private readonly records: Records) {}

  /** The key of a new, empty folder. */
  create(): string {
    const key = randomBytes(24).toString('hex');
    this.records.create(attachmentFolder, { key });
    return key;
  }

  /** Replaces a file of the same name. A recipient's mail program saves it under that name, so it holds no path. */
  put(key: unknown, file: Attachment) {
    const where = { key: this.known(key), name: file.name.replace(/[/\\\p{Cc}]/gu, '-') };
    this.records.remove(attachmentFile, where);
    this.records.create(attachmentFile, { ...where, content: file.content.toString('base64') });
  }

  filesOf(key: unknown): Attachment[] {
    return this.records
      .find(attachmentFile, { key: this.known(key) })
      .map(({ name, content }) => ({ name: String(name), content: Buffer.from(String(content), 'base64') }));
  }

  private known(key: unknown): string {
    if (this.records.count(attachmentFolder, { key: String(key) })) return String(key);
    throw new Refusal(404, 'There is no such attachment folder');
  }
}
