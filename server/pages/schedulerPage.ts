/*
 * One route creates the tasks of a recurring template ahead of time. The user and the time zone
 * are checked before any work begins, and the whole generation runs inside a single together call.
 */
import type { FastifyInstance } from 'fastify';
import { IANAZone } from 'luxon';
import { Refusal } from '../refusal.ts';
import { requireUser } from '../session/signedIn.ts';
import type { Site } from '../site.ts';
import type { Fields } from '../store/table.ts';
import { GeneratedTasks } from '../tables/scheduling/generatedTasks.ts';
import { kindNamed } from '../tables/scheduling/taskKinds.ts';

/** Generates a recurring template's tickets or inspections ahead of time. */
export function schedulerPage(app: FastifyInstance, site: Site) {
  app.post('/accessScheduler.php', (request) => {
    const { token, type, templateId, timeZone } = request.body as Fields;
    const records = site.recordsFor(requireUser(site, token));
    const zone = String(timeZone);
    // A missing zone has become the text "undefined" by now, which is no zone either and gets the
    // same 400.
    if (!IANAZone.isValidZone(zone)) throw new Refusal(400, `There is no time zone "${zone}"`);
    site.own.together(() => new GeneratedTasks(kindNamed(type), records, templateId, zone).generate());
    return true;
  });
}
