import { table } from '../../store/table.ts';

export const inspection = table('Janitorial/Inspections', {
  columns: `
    name inspectionNumber userId customerId customerBuildingId isInternal inspectionStatus score budgetHours notes
    lateAlert lateAlertMin`,
  dates: 'scheduledDate startTime endTime statusDate',
});

/** An account may have none; the plain look-up answers the list. */
export const inspectionPrefs = table('Janitorial/InspectionUserPrefs', {
  columns: `
    userid useStandardEmail scoreGoal useAutoTicketCreation lastTemplateNumber lastInspectionNumber defaultRatingId
    goalByArea bestAndTargetedAreas bestAndTargetedItems scoreHistory historyCount useStandardInspEmail`,
});
