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
  type Rule,
} from '../../rights/rules.ts';
import { table, type Table } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';
import { assignment } from '../employees/tables.ts';

const withInspectionRight = withRight('access_inspections_full', 'access_inspections_mobile');

/** The schedule opens an inspection, to rate and complete, for all but the cleaners. */
export const inspectors = anyOf(officeStaff, withInspectionRight);

/** Cleaners find only their own on the schedule. */
const assigned: Rule = ({ employeeId }, { id }, records) =>
  records.count(assignment, { assignedType: 'Inspection', assignedId: id, employeeId }) > 0;

export const inspection = table('Janitorial/Inspections', {
  columns: `
    name inspectionNumber userId customerId customerBuildingId isInternal inspectionStatus score budgetHours notes
    lateAlert lateAlertMin ticketId inspectionTemplateId`,
  dates: 'startTime endTime statusDate',
  // It is read with the clock of its start, and comes back so in a save of the whole record.
  days: 'scheduledDate originalScheduledDate',
  seenBy: atGrantedPlace,
  changedBy: allOf(atGrantedPlace, anyOf(inspectors, assigned)),
  addedBy: withInspectionRight,
  deletedBy: officeStaff,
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

const partOf = (parent: Table, column: string) => ({
  seenBy: whoSees(parent, column),
  changedBy: whoChanges(parent, column),
});

/** `inspectionId` names the template for an area of a template. */
const ofInspectionOrTemplate =
  (rule: (parent: Table, column: string) => Rule): Rule =>
  (user, row, records) =>
    rule(isOn(row['isTemplate']) ? inspectionTemplate : inspection, 'inspectionId')(user, row, records);

export const inspectionArea = table('Janitorial/InspectionAreas', {
  columns: `
    inspectionId areaDescription areaDescriptionLang areaDescriptionEn isTemplate pageBreak originalName`,
  numbers: 'printOrder',
  seenBy: ofInspectionOrTemplate(whoSees),
  changedBy: ofInspectionOrTemplate(whoChanges),
});

/** What an area asks to rate, and on which scale. */
export const itemOfArea = table('Janitorial/InspectionItemsToInspectionAreas', {
  columns: 'inspectionAreaId inspectionItemId ratingId itemWeight',
  numbers: 'printOrder',
  ...partOf(inspectionArea, 'inspectionAreaId'),
});

/** One pass of the inspector over an area. */
export const inspect = table('Janitorial/InspectionInspect', {
  columns: 'inspectionId inspectionAreaId name nameLang nameEn areaScore isDeficient',
  ...partOf(inspection, 'inspectionId'),
});

export const ratedItem = table('Janitorial/InspectionInspectToItem', {
  columns: 'inspectId itemId ratingsId ratingLevelsId comment commentLang commentEn',
  ...partOf(inspect, 'inspectId'),
});

export const inspectImage = table('Janitorial/InspectionInspectImage', {
  columns: 'inspectToItemId name',
  ...partOf(ratedItem, 'inspectToItemId'),
});

export const inspectionItem = table('Janitorial/InspectionItems', {
  columns: 'itemDescription itemDescriptionLang itemDescriptionEn',
  numbers: 'printOrder',
  seenBy: everyone,
  changedBy: withInspectionRight,
});

export const ratingLevel = table('Janitorial/InspectionRatingLevels', {
  columns: 'ratingId name nameLang nameEn color deficient isDefault',
  numbers: 'levelPercent',
  seenBy: everyone,
  changedBy: withInspectionRight,
});

export const inspectionHistory = table('Janitorial/InspectionHistory', {
  columns: 'inspectionId userId userAccessId historyType comment emailId statusType anyTime',
  dates: 'date scheduledDate startTime endTime',
  ...partOf(inspection, 'inspectionId'),
});

/** A photo of a history entry. */
export const historyImage = table('Janitorial/InspectionImage', {
  columns: 'inspectionHistoryId name',
  ...partOf(inspectionHistory, 'inspectionHistoryId'),
});

/** One record for each inspection, with up to three signers. */
export const inspectionSignatures = table('Janitorial/InspectionSignatures', {
  columns: 'inspectionId inspectorName cleanerName customerName',
  dates: 'inspectorTime cleanerTime customerTime',
  ...partOf(inspection, 'inspectionId'),
  actionsOnly: true,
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
