/*
 * Keeps one row of app usage for each login and reads it back for the app. Both update actions and
 * the sign-in hook write through `note`, which creates the row on first use, so no caller has to
 * prepare it.
 */
import { actionsOf } from '../../api/actions.ts';
import type { UserRecords } from '../../rights/userRecords.ts';
import type { Fields } from '../../store/table.ts';
import { userStats } from './tables.ts';

export const userStatsActions = actionsOf(userStats, {
  getUserStatsForUser: ({ records, user }) => {
    // A login without a row yet gets '0' and empty texts instead of a missing reply.
    const stats = records.first(userStats, { userAccessId: user.accessId });
    return {
      reviewedApp: stats?.['reviewedApp'] ?? '0',
      appLoginFirstFormatted: stats?.['appLoginFirst'] ?? '',
      appLoginLastFormatted: stats?.['appLoginLast'] ?? '',
    };
  },
  updateAppLoginLast: ({ records, user }) => note(records, user.accessId, { appLoginLast: now() }),
  updateReviewedApp: ({ records, user }) => note(records, user.accessId, { reviewedApp: '1' }),
});

/** Remembers when somebody signed in to the phone app for the first time. */
export function noteAppSignIn(records: UserRecords, userAccessId: string) {
  // Written once: a later sign-in finds the date filled and leaves it alone.
  if (!records.first(userStats, { userAccessId })?.['appLoginFirst']) {
    note(records, userAccessId, { appLoginFirst: now() });
  }
}

function note(records: UserRecords, userAccessId: string, fields: Fields) {
  const stats = records.first(userStats, { userAccessId }) ?? records.create(userStats, { userAccessId });
  records.save(userStats, stats['id'], fields);
}

const now = () => new Date().toISOString();
