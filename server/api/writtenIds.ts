import type { FastifyRequest } from 'fastify';

// A quote inside a text has a backslash before it, and doesn't match.
const keptIds = /"(\w*id)":"(\d+)"/gi;
const keptLists = /"(\w*ids?)":\[("\d+"(?:,"\d+")*)\]/gi;
/** Of a change that answers no more of its record, and of these two reads. */
const idAlone = /^\{"data":"(\d+)"\}$/;
const readsOther = /\/get(?!AssignedUser|CategoryIdByName)/i;

/** Records keep ids as texts. They leave the service as numbers, as database drivers give them. */
export async function writeIds({ url }: FastifyRequest, _reply: unknown, answer: unknown) {
  // The session's page gives back what the app has written there.
  if (!/^\/(api|member|modules|inspections)\//.test(url) || typeof answer !== 'string') return answer;
  if (idAlone.test(answer)) return readsOther.test(url) ? answer : answer.replace(idAlone, '{"data":$1}');
  return answer
    .replace(keptIds, '"$1":$2')
    .replace(keptLists, (_, name: string, ids: string) => `"${name}":[${ids.replaceAll('"', '')}]`);
}
