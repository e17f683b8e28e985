import { table } from '../../store/table.ts';

/** Who may sign in. The API does not reach these tables, so no reply can carry a password's hash. */
export const signIn = table('Site/SignIn', {
  columns: 'username passwordHash account accessId',
});

/** The web site's sessions, found by their cookie. `data` is what the pages share, as JSON. */
export const session = table('Site/Session', {
  columns: 'key account accessId data',
});

/** Which demo data this folder has had. */
export const demoStep = table('Site/DemoStep', { columns: 'name' });

/** Phones that get push notices. */
export const device = table('Site/Device', { columns: 'deviceId isFCM accessId' });
