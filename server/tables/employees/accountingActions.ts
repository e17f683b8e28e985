/*
 * Ends accounting links and empties the list of sync errors, both by walking the rows that the
 * user's records return.
 */
import { actionsOf } from '../../api/actions.ts';
import { accountingError, accountingLink } from './tables.ts';

export const accountingLinkActions = actionsOf(accountingLink, {
  getQBSettingsByUserId: ({ records }) => records.first(accountingLink),
  setDisconnect: ({ records }) => {
    const ended = { isConnected: '0', authToken: null, refreshToken: null };
    // Only links that are still on are ended, so one ended before keeps its earlier
    // `dateDisconnected`.
    for (const { id } of records.find(accountingLink, { isConnected: '1' }))
      records.save(accountingLink, id, { ...ended, dateDisconnected: new Date().toISOString() });
  },
});

export const accountingErrorActions = actionsOf(accountingError, {
  clearErrorsForUser: ({ records }) => {
    for (const { id } of records.find(accountingError)) records.remove(accountingError, id);
  },
});
