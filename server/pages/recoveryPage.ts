import type { FastifyInstance } from 'fastify';
import { Refusal } from '../refusal.ts';
import { hashPassword } from '../session/passwords.ts';
import { ServerSession } from '../session/serverSession.ts';
import { userOfRequest } from '../session/signedIn.ts';
import type { Site } from '../site.ts';
import type { Row } from '../store/table.ts';
import { userAccess } from '../tables/account/tables.ts';
import { personOf } from '../tables/employees/people.ts';
import { employee } from '../tables/employees/tables.ts';
import { signIn } from '../tables/site/tables.ts';
import type { Form } from './form.ts';
import { setupLink } from './setupLink.ts';

export function recoveryPage(app: FastifyInstance, site: Site) {
  const { recovery } = site;

  app.post('/member/recovery.php', async (request, reply) => {
    const form = request.body as Form;
    const session = new ServerSession(site, request, reply);
    const { accessId = '', recoveryCode = '', password = '' } = form;

    if (form['emailCode'] || form['phoneCode']) return sendCode(accessId, form);
    if (form['verify']) {
      if (!recovery.verifyCode(session.key, accessId, recoveryCode)) return [];
      return [{ username: loginOf(site, accessId)?.access['username'] }];
    }
    if (form['reset'] || form['setup']) {
      if (password.length < 6) throw new Refusal(400, 'Must be at least 6 characters');
      recovery.use(session.key, accessId);
      const { id } = site.own.first(signIn, { accessId })!;
      site.own.save(signIn, id, { passwordHash: await hashPassword(password) });
      return true;
    }
    if (form['hash']) {
      const found = recovery.verifyLink(session.key, form['hash']);
      if (!found || found === 'expired') return found ?? '';
      return {
        UserAccess__userAccessId: found,
        UserAccess__username: loginOf(site, found)?.access['username'],
      };
    }
    if (form['access']) {
      const login = loginOf(site, form['access']);
      return login ? personOf(site.records(login.account), form['access']) : {};
    }
    if (form['setupSMS'] || form['resetSMS']) return sendLink(form);
    throw new Refusal(400, 'Nothing to do');

    function sendLink({ employeeId, employeeMobile = '', resetSMS }: Form) {
      const user = userOfRequest(site, request);
      const login = user?.isManager && site.records(user.account).first(userAccess, { employeeId });
      if (!login) throw new Refusal(403, 'Only the office sends these');
      const link = setupLink(site, request, String(login['id']));
      const text = `Set your password: ${link}${resetSMS ? '&reset=1' : ''}`;
      site.outbox.send({ kind: 'text', to: employeeMobile, text });
      return true;
    }
  });

  function sendCode(accessId: string, form: Form) {
    const login = loginOf(site, accessId);
    const person = login && site.records(login.account).get(employee, login.access['employeeId']);
    if (!person) throw new Refusal(404, 'There is no such user');
    const text = `Your Sparvik code is ${recovery.codeFor(accessId)}`;
    if (form['emailCode']) site.outbox.send({ kind: 'e-mail', to: String(person['email']), text });
    else site.outbox.send({ kind: 'text', to: String(person['mobile']), text });
    return true;
  }
}

/** A login by its id alone, for people who are not signed in. */
function loginOf(site: Site, accessId: string): { account: string; access: Row } | undefined {
  const account = site.own.first(signIn, { accessId })?.['account'];
  const access = account && site.records(String(account)).get(userAccess, accessId);
  return access ? { account: String(account), access } : undefined;
}
