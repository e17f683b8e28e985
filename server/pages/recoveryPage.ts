/*
 * Lets users who can't sign in prove who they are and set a password, and lets managers text them
 * a link for it. One route handles every step, and the first matching field of the form decides
 * which. Proof comes from a sent code or a link and is kept in `site.recovery` under the session's
 * key, so the later steps have to come from the same session.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { Refusal } from '../refusal.ts';
import { managers } from '../rights/rules.ts';
import { ServerSession } from '../session/serverSession.ts';
import { findUser, requireUser, setPassword, tokenOf, type SignedIn } from '../session/signedIn.ts';
import type { Site } from '../site.ts';
import { userAccess } from '../tables/account/tables.ts';
import { personOf } from '../tables/employees/people.ts';
import { employee } from '../tables/employees/tables.ts';
import type { Form } from './form.ts';
import { setupLink } from './setupLink.ts';

export function recoveryPage(app: FastifyInstance, site: Site) {
  const { recovery } = site;

  app.post('/member/recovery.php', async (request, reply) => {
    const form = request.body as Form;
    const session = new ServerSession(site, request, reply);
    const { accessId = '', recoveryCode = '', password = '' } = form;

    // When both fields are set, the e-mail wins.
    if (form['emailCode'] || form['phoneCode']) {
      const user = userNamed(accessId);
      const text = `Your Sparvik code is ${recovery.codeFor(user.accessId)}`;
      return send(user, form['emailCode'] ? 'e-mail' : 'text', text);
    }
    if (form['verify']) {
      // A wrong code gives an empty list, not an error; a right one gives a list with the user
      // name.
      if (!recovery.verifyCode(session.key, accessId, recoveryCode)) return [];
      return [{ username: userNamed(accessId).access['username'] }];
    }
    if (form['reset'] || form['setup']) {
      // Checked first, so a password that is too short never gets as far as `recovery.use`.
      if (password.length < 6) throw new Refusal(400, 'Must be at least 6 characters');
      // Has to stay ahead of `setPassword`: if it throws, the password is left as it was.
      recovery.use(session.key, accessId);
      await setPassword(site, userNamed(accessId).accessId, password);
      return true;
    }
    if (form['hash']) {
      // The answer is either the word 'expired', which is passed on as it is, or the id to look
      // the user up by.
      const found = recovery.verifyLink(session.key, form['hash']);
      if (found === 'expired') return found;
      const user = findUser(site, found);
      if (!user) return '';
      return { UserAccess__userAccessId: user.accessId, UserAccess__username: user.access['username'] };
    }
    if (form['access']) {
      // Stands before the lookup, so personal data is read only once the session has its proof.
      recovery.requireProof(session.key, form['access']);
      const user = userNamed(form['access']);
      return personOf(site.recordsFor(user), user.accessId);
    }
    if (form['setupSMS'] || form['resetSMS']) return sendLink(request, form);
    throw new Refusal(400, 'Nothing to do');
  });

  // Needs a signed-in manager instead of a recovery proof, since the sender acts for somebody
  // else.
  function sendLink(request: FastifyRequest, { employeeId, resetSMS }: Form) {
    const sender = requireUser(site, tokenOf(request));
    if (!managers(sender)) throw new Refusal(403, 'Only the office sends these');
    // Searches the sender's own records, so the employee id from the form is matched only among
    // those.
    const user = userNamed(site.recordsFor(sender).first(userAccess, { employeeId })?.['id']);
    const link = setupLink(site, request, user.accessId);
    return send(user, 'text', `Set your password: ${link}${resetSMS ? '&reset=1' : ''}`);
  }

  /** Always to the stored address or number: one from the request could be anybody's. */
  function send(user: SignedIn, kind: 'e-mail' | 'text', text: string) {
    // The kind picks the column, and its name also ends up in the refusal below.
    const column = kind === 'text' ? 'mobile' : 'email';
    const to = site.recordsFor(user).get(employee, user.employeeId)?.[column];
    if (!to) throw new Refusal(400, `This user has no ${column}`);
    site.outbox.send({ kind, to: String(to), text });
    return true;
  }

  // Turns an unknown id into a 404, so callers can use the result unchecked. The link step calls
  // `findUser` directly because it answers with an empty text instead.
  function userNamed(accessId: unknown): SignedIn {
    const user = findUser(site, accessId);
    if (!user) throw new Refusal(404, 'There is no such user');
    return user;
  }
}
