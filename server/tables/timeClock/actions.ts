import { actionsOf } from '../../api/actions.ts';
import { timePrefs } from './tables.ts';

export const timePrefsActions = actionsOf(timePrefs, {
  getWorkday: ({ records }) => records.first(timePrefs)?.['workdayBegin'],
  getContactSupervisor: ({ records }) => records.find(timePrefs),
});
