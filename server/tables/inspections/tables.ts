import {
  allOf,
  anyOf,
  atGrantedPlace,
  everyone,
  nobody,
  officeStaff,
  whoChanges,
  whoSees,
  withRight,
} from '../../rights/rules.ts';
import { table } from '../../store/table.ts';

const withInspectionRight = withRight('access_inspections_full', 'access_inspections_mobile');

/** The schedule opens an inspection, to rate and complete, for all but the cleaners. */
export const inspectors = anyOf(officeStaff, withInspectionRight);

export const inspection = table('Janitorial/Inspections', {
  columns: `
    name inspectionNumber userId customerId customerBuildingId isInternal inspectionStatus score budgetHours notes
    lateAlert lateAlertMin ticketId inspectionTemplateId`,
  dates: 'scheduledDate startTime endTime statusDate originalScheduledDate',
  seenBy: atGrantedPlace,
  changedBy: allOf(atGrantedPlace, inspectors),
  addedBy: withInspectionRight,
  deletedBy: officeStaff,
});

export const inspectionHistory = table('Janitorial/InspectionHistory', {
  columns: 'inspectionId userId userAccessId historyType comment',
  dates: 'date scheduledDate',
  seenBy: whoSees(inspection, 'inspectionId'),
  changedBy: whoChanges(inspection, 'inspectionId'),
});

export const inspectionTemplate = table('Janitorial/InspectionTemplates', {
  columns: `
    bidId userId buildingTypeId name templateNumber isInternal customerId customerBuildingId scheduled budgetHours
    frequency frequencyDays daysOfWeek lastOfMonth notes unscheduleNotes monthlyDayType lateAlert lateAlertMin`,
  dates: 'startDate endDate startTime endTime',
  created: 'dateCreated',
  seenBy: atGrantedPlace,
  changedBy: allOf(atGrantedPlace, inspectors),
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
