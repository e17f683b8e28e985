import { table } from '../../store/table.ts';

/** E-mails that are to go out for a janitorial bid. */
export const followUps = table('Janitorial/FollowUps', {
  columns: `
    reportId followUpType selected autoSend remind remindEmail remindText remindByText remindByEmail
    useSecondaryBuilding`,
  dates: 'sendDate remindDate',
});
