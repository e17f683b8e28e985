/*
 * Two routes check a username and password and can open a server session. The first also serves
 * lookups, referral checks and logout, chosen by which form field is present and tested in a fixed
 * order, so the password check is reached only when none of those applies. Logins are found in the
 * site-wide signIn table, and the person's details in the records of the account that it names.
 */
import type { FastifyInstance } from 'fastify';
import { ServerSession } from '../session/serverSession.ts';
import { checkPassword, userRecord } from '../session/signedIn.ts';
import type { Site } from '../site.ts';
import type { Row } from '../store/table.ts';
import { isOn } from '../store/values.ts';
import { noteAppSignIn } from '../tables/account/statsActions.ts';
import { userAccess } from '../tables/account/tables.ts';
import { employee } from '../tables/employees/tables.ts';
import { signIn } from '../tables/site/tables.ts';
import type { Form } from './form.ts';

export function signInPages(app: FastifyInstance, site: Site) {
  app.post('/member/authenticate.php', async (request, reply) => {
    const form = request.body as Form;
    // Compared with undefined, so an empty lookup is still a lookup and gets an empty list. An
    // empty lookupReferral or logout falls through to the password check instead.
    if (form['lookup'] !== undefined) return lookUp(site, form['lookup'], form['isMobile'] === 'true');
    if (form['lookupReferral'])
      return site.own.first(signIn, { account: form['lookupReferral'] }) ? { valid: '1' } : null;
    if (form['logout']) {
      new ServerSession(site, request, reply).end();
      return true;
    }
    const { username = '', password = '' } = form;
    const user = await checkPassword(site, username, password);
    if (!user) return { message: 'Wrong username or password' };
    if (form['login']) new ServerSession(site, request, reply).signIn(user);
    // Without saveCredentials the answer is a bare true, and mobileApp is not looked at either.
    if (!form['saveCredentials']) return true;
    if (form['mobileApp'] === 'Y') noteAppSignIn(site.recordsFor(user), user.accessId);
    // The app keeps the password that comes back, so it gets what was typed: the server itself has only a hash.
    return { ...userRecord(site, user), password };
  });

  app.post('/member/login.php', async (request, reply) => {
    const { username = '', password = '' } = request.body as Form;
    const user = await checkPassword(site, username, password);
    if (user) new ServerSession(site, request, reply).signIn(user);
    return Boolean(user);
  });
}

/** The active logins that a username, an e-mail address or a mobile number belongs to, and which of them matched. */
function lookUp(site: Site, lookup: string, isMobile: boolean) {
  const wanted = lookup.trim().toLowerCase();
  // A blank lookup has to stop here, or it would match each employee whose e-mail is stored as
  // empty text.
  if (!wanted) return [];
  return site.own
    .find(signIn)
    .map(({ username, account, accessId }) => {
      // A login whose access row is missing comes out as not active and is filtered away below, so
      // gaps in an account's tables don't fail the whole lookup.
      const records = site.records(String(account));
      const access = records.get(userAccess, accessId);
      const { id, email, mobile }: Row = records.get(employee, access?.['employeeId']) ?? {};
      // isMobile decides what is compared: either the mobile number alone, or the username and the
      // e-mail address. The username is compared as stored, so it must be stored in lower case.
      // isActive and isUsername serve the filters and are removed at the end.
      return {
        isActive: isOn(access?.['isActive']),
        isUsername: !isMobile && username === wanted,
        userAccessId: accessId,
        employeeId: id,
        email: email ?? '',
        phone: mobile ?? '',
        emailMatch: !isMobile && String(email).toLowerCase() === wanted ? '1' : '0',
        mobileMatch: isMobile && String(mobile) === wanted ? '1' : '0',
      };
    })
    .filter((found) => found.isActive)
    .filter((found) => found.isUsername || found.emailMatch === '1' || found.mobileMatch === '1')
    .map(({ isActive: _, isUsername: __, ...found }) => found);
}
