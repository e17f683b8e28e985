/*
 * Lets the signed-in app append a message to one of the server's log files. Each line gets the
 * server's time and the user's access id.
 */
import type { FastifyInstance } from 'fastify';
import { appendFile, mkdir } from 'node:fs/promises';
import { join } from 'node:path';
import { Refusal } from '../refusal.ts';
import { requireUser } from '../session/signedIn.ts';
import type { Site } from '../site.ts';

/**
 * The file name of the request becomes part of a path, so only these exact names are accepted. A
 * new log has to be entered here first.
 */
const logs = ['gpsTracking.log', 'offlineMode.log'];

export function smallPages(app: FastifyInstance, site: Site) {
  app.post('/Utils/writeToLog.php', async (request) => {
    const { token, fileName, message } = request.body as Record<string, string>;
    const user = requireUser(site, token);
    if (!logs.includes(fileName)) throw new Refusal(400, `There is no log "${fileName}"`);
    const folder = join(site.dataDir, 'logs');
    // With recursive, a folder that already exists is no error.
    await mkdir(folder, { recursive: true });
    // One message, one line, whatever it holds.
    const line = `${new Date().toISOString()} user ${user.accessId}: ${String(message).trim().replace(/\s+/g, ' ')}\n`;
    await appendFile(join(folder, fileName), line);
    return true;
  });
}
