import {
  allOf,
  anyOf,
  atGrantedPlace,
  everyone,
  nobody,
  officeStaff,
  withRight,
} from '../../rights/rules.ts';
import { table } from '../../store/table.ts';

const withInspectionRight = withRight('access_inspections_full', 'access_inspections_mobile');

/** The schedule opens an inspection, to rate and complete, for all but the cleaners. */
export const inspectors = anyOf(officeStaff, withInspectionRight);

export const inspection = table('Janitorial/Inspections', {
  columns: `
    name inspectionNumber userId customerId customerBuildingId isInternal inspectionStatus score budgetHours notes
    lateAlert lateAlertMin ticketId`,
  dates: 'scheduledDate startTime endTime statusDate',
  seenBy: atGrantedPlace,
  changedBy: allOf(atGrantedPlace, inspectors),
  addedBy: withInspectionRight,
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
