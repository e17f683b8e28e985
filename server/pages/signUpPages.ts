/*
 * These routes serve the sign-up form: its choices of country and time zone, its checks while
 * somebody types, and the registration itself. Registration checks the input, hashes the password,
 * opens the account with a master login and then mails a link for choosing another password.
 * Usernames are looked up in lower case throughout.
 */
import type { FastifyInstance } from 'fastify';
import { accessFlags } from '../rights/accessFlags.ts';
import { addLogin, openAccount } from '../session/newAccount.ts';
import { hashPassword } from '../session/passwords.ts';
import type { Site } from '../site.ts';
import { users } from '../tables/account/tables.ts';
import { signIn } from '../tables/site/tables.ts';
import { countries, timeZones, timeZonesOfCountries } from './countries.ts';
import type { Form } from './form.ts';
import { setupLink } from './setupLink.ts';

export function signUpPages(app: FastifyInstance, site: Site) {
  app.post('/member/countryAndTimezone.php', (request) => {
    const form = request.body as Form;
    if (form['country']) return countries;
    return form['timezone'] ? timeZones : timeZonesOfCountries;
  });

  // Each answer is a bare word, and the app compares its exact text.
  app.post('/member/validation.php', (request) => {
    const form = request.body as Form;
    if (form['matchUsername']) return String(exists(form['username']));
    // Needs a first character other than a dot and an ending of two or more letters: "example.com"
    // is valid, ".com" and "example.c" are not.
    if (form['domain'] !== undefined)
      return /^[^.].*\.[a-z]{2,}$/i.test(form['domain']) ? 'valid' : 'invalid';
    return String(site.own.count(users, { companyname: form['company'], zip: form['postal'] }) > 0);
  });

  app.post('/member/register.php', async (request) => {
    const form = request.body as Form;
    // Keeps the company's fields under their bare names: "companyInfo[users__zip]" becomes "zip".
    // A field without the users__ part keeps its whole name.
    const company = Object.fromEntries(
      Object.entries(form)
        .filter(([name]) => name.startsWith('companyInfo['))
        .map(([name, value]) => [name.replace(/^companyInfo\[users__(.*)\]$/, '$1'), value]),
    );
    const username = form['createLogin[users__username]'] ?? '';
    const password = form['createLogin[users__password]'] ?? '';
    // The name needs six or more letters, digits or any of _ @ . - so "abc.de" passes and "abc de"
    // doesn't.
    if (!/^[\w@.-]{6,}$/.test(username) || password.length < 6 || !company['companyname']) return 'false';
    const passwordHash = await hashPassword(password);
    // Only now: somebody else may have taken the name while the password was hashed.
    if (exists(username)) return 'false';
    // The form sends the country's id, but the account gets its name. An unknown id leaves the
    // country undefined, which also replaces the id in the spread below.
    const country = countries.find(({ Country__id }) => Country__id === company['country'])?.Country__name;
    // The account and its first login belong together, since an account without a login could not
    // be entered. The master gets each access flag except those that end in read_only.
    site.own.together(() => {
      const account = openAccount(site, { ...company, country });
      addLogin(site, account, {
        username,
        passwordHash,
        timeZone: form['timezoneName'] ?? 'UTC',
        access: { role: 'master' },
        rights: accessFlags.filter((flag) => !flag.endsWith('read_only')),
        employee: {
          firstName: company['contactfirstname'],
          lastName: company['contactlastname'],
          title: company['title'],
          email: company['email'],
          mobile: form['mobileNumber'],
        },
      });
    });
    // Must follow the block above, as it reads back the row of the new login to learn its
    // accessId.
    const { accessId } = site.own.first(signIn, { username: username.toLowerCase() })!;
    const link = setupLink(site, request, String(accessId));
    // The link already has a query, begun by "?hash=", so reset is added with an ampersand.
    const text = `Welcome to Sparvik, ${username}. To choose another password: ${link}&reset=1`;
    site.outbox.send({ kind: 'e-mail', to: company['email'] ?? '', text });
    return 'true';
  });

  function exists(username = '') {
    return site.own.count(signIn, { username: username.toLowerCase() }) > 0;
  }
}
