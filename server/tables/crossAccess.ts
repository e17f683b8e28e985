import type { Call } from '../api/call.ts';
import { table, type Value } from '../store/table.ts';
import { sameId } from '../store/values.ts';
import { personOf } from './people.ts';
import { tradeNamed } from './trades.ts';

/** Whose bids of a trade a user with a custom role may open, beside their own. */
export const crossUserAccess = table('Janitorial/CrossUserAccess', {
  columns: 'userAccessId userToAccessId page',
  readOnly: true,
  actions: {
    getUsersToAccess_byPage: ({ records, user, body }) =>
      records
        .find(crossUserAccess, {
          userAccessId: user.accessId,
          page: tradeNamed(body['page'])?.moduleName ?? '',
        })
        .map(({ userToAccessId }) => ({ userToAccessId, ...personOf(records, userToAccessId) })),
  },
});

/** Whether the user may see another login's bids of a trade, named by its `moduleName`. */
export function mayOpenBids({ records, user }: Call, accessId: Value, page: string): boolean {
  if (user.isManager || sameId(accessId, user.accessId)) return true;
  return records.count(crossUserAccess, { userAccessId: user.accessId, userToAccessId: accessId, page }) > 0;
}
