/*
 * Serves the highlight pictures and tells a signed-in user the address of one. The POST route
 * answers with plain text, a URL made by picturesFor and systemFile, and the GET route under the
 * same folder then sends the PNG. Both build on one folder constant, so that the URLs handed out
 * lead back to the route.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { Refusal } from '../../refusal.ts';
import { systemFile, type SystemHighlight } from '../../proposals/highlights.ts';
import { requireUser } from '../../session/signedIn.ts';
import type { Site } from '../../site.ts';
import { readMultipart } from '../mail/readMultipart.ts';
import { highlightPicture } from './highlights/pictures.ts';

const folder = '/modules/janitorial/proposalReports/highlight/';

/** Where the pictures are, with the host: the phone app has another one. */
export const picturesFor = ({ protocol, host }: FastifyRequest) => `${protocol}://${host}${folder}`;

const promoTypes: Record<string, SystemHighlight> = {
  Job: 'job',
  Ticket: 'ticket',
  Schedule: 'timesheet',
  Inspection: 'inspection',
};

export function highlightPages(app: FastifyInstance, site: Site) {
  app.get(`${folder}:file`, (request, reply) => {
    const picture = highlightPicture((request.params as { file: string }).file);
    if (!picture) throw new Refusal(404, 'There is no such picture');
    // The age is in seconds: 86400 is one day, during which a browser may show an old picture
    // after a redraw.
    return reply.type('image/png').header('cache-control', 'public, max-age=86400').send(picture);
  });

  app.post('/member/preferences/janitorial/getCustomPromo.php', async (request, reply) => {
    const { token, promoType = '' } = (await readMultipart(request)).fields;
    requireUser(site, token);
    // Checks own keys, so that an inherited name such as "toString" is refused, as is the empty
    // default.
    if (!Object.hasOwn(promoTypes, promoType)) throw new Refusal(400, 'There is no such page');
    return reply.type('text/plain').send(picturesFor(request) + systemFile(promoTypes[promoType], true));
  });
}
