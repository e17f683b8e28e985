import type { FastifyInstance } from 'fastify';
import { appendFile, mkdir } from 'node:fs/promises';
import { join } from 'node:path';
import { Refusal } from '../refusal.ts';
import { officeStaff, withRight, type UserRule } from '../rights/rules.ts';
import { requireUser } from '../session/signedIn.ts';
import type { Site } from '../site.ts';

const logs = ['gpsTracking.log', 'offlineMode.log'];

/** Of the cleaners, the app offers "Email" only to those with one of these rights. */
const mayMailCustomers: UserRule = (user) =>
  officeStaff(user) ||
  withRight('access_tickets_full', 'access_checklists_full', 'access_checklists_read_only')(user);

export function smallPages(app: FastifyInstance, site: Site) {
  app.post('/Email/emailFromJS.php', (request) => {
    const { token, email } = request.body as {
      token: string;
      email: { type: string; message: string; recipients: unknown };
    };
    const user = requireUser(site, token);
    const isFeedback = email.type === 'feedback';
    if (!isFeedback && !mayMailCustomers(user)) throw new Refusal(403, 'You may not send e-mails');
    const to = isFeedback ? 'the makers of the app' : JSON.stringify(email.recipients);
    site.outbox.send({ kind: 'e-mail', to, text: email.message });
    return true;
  });

  app.post('/Utils/writeToLog.php', async (request) => {
    const { token, fileName, message } = request.body as Record<string, string>;
    const user = requireUser(site, token);
    if (!logs.includes(fileName)) throw new Refusal(400, `There is no log "${fileName}"`);
    const folder = join(site.dataDir, 'logs');
    await mkdir(folder, { recursive: true });
    // One message, one line, whatever it holds.
    const line = `${new Date().toISOString()} user ${user.accessId}: ${String(message).trim().replace(/\s+/g, ' ')}\n`;
    await appendFile(join(folder, fileName), line);
    return true;
  });
}
