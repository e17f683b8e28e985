import { atGrantedPlace, everyone, nobody, officeStaff } from '../../rights/rules.ts';
import { table } from '../../store/table.ts';

export const inspection = table('Janitorial/Inspections', {
  columns: `
    name inspectionNumber userId customerId customerBuildingId isInternal inspectionStatus score budgetHours notes
    lateAlert lateAlertMin`,
  dates: 'scheduledDate startTime endTime statusDate',
  seenBy: atGrantedPlace,
  // The schedule opens an inspection, to rate and complete, also for users without any right to inspections.
  changedBy: everyone,
  deletedBy: officeStaff,
});

/** An account may have none; the plain look-up answers the list. */
export const inspectionPrefs = table('Janitorial/InspectionUserPrefs', {
  columns: `
    userid useStandardEmail scoreGoal useAutoTicketCreation lastTemplateNumber lastInspectionNumber defaultRatingId
    goalByArea bestAndTargetedAreas bestAndTargetedItems scoreHistory historyCount useStandardInspEmail`,
  seenBy: everyone,
  // The performance review keeps its options here.
  changedBy: officeStaff,
  deletedBy: nobody,
});
