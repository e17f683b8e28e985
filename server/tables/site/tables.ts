import { nobody } from '../../rights/rules.ts';
import { table } from '../../store/table.ts';

/** No user reaches these tables, so no reply can carry a password's hash. */
const closed = { seenBy: nobody, changedBy: nobody };

/** Who may sign in. */
export const signIn = table('Site/SignIn', {
  columns: 'username passwordHash passwordNumber account accessId',
  ...closed,
});

/** The web site's sessions, found by their cookie. `data` is what the pages share, as JSON. */
export const session = table('Site/Session', { columns: 'key accessId data', ...closed });

/** Which demo data this folder has had, and when. */
export const demoStep = table('Site/DemoStep', { columns: 'name', created: 'madeAt', ...closed });

/** Phones that get push notifications. */
export const device = table('Site/Device', { columns: 'deviceId isFCM accessId', ...closed });

/** The folders of e-mail attachments, and their files in base64. No name of a file ever becomes a path. */
export const attachmentFolder = table('Site/AttachmentFolder', { columns: 'key', ...closed });
export const attachmentFile = table('Site/AttachmentFile', { columns: 'key name content', ...closed });

/** The performance reviews as they were e-mailed, as JSON. What changes afterwards doesn't reach them. */
export const mailedReview = table('Site/MailedReview', { columns: 'emailId record', ...closed });
