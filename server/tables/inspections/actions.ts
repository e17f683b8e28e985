/*
 * Reads inspections with what is known about them, keeps their history and images, and records who
 * signed. What the inspection's own row does not hold is worked out at each reading: `findings`
 * counts inspected items and deficiencies, and asks the customer about automatic tickets. Images
 * hang on history entries, not on the inspection, so they are reached through the history.
 */
import { actionsOf } from '../../api/actions.ts';
import { Refusal } from '../../refusal.ts';
import type { UserRecords } from '../../rights/userRecords.ts';
import type { Row } from '../../store/table.ts';
import { customer } from '../customers/tables.ts';
import { fullName } from '../employees/people.ts';
import { scheduledMoment } from '../tickets/readTicket.ts';
import { deficientInspects } from './deficiencies.ts';
import {
  historyImage,
  inspect,
  inspection,
  inspectionHistory,
  inspectionSignatures,
  inspectionTemplate,
} from './tables.ts';

/**
 * Flags are "0" and "1" as in stored rows. A customer that is not found counts as not wanting
 * automatic tickets.
 */
const findings = (records: UserRecords, row: Row) => ({
  isStarted: records.count(inspect, { inspectionId: row['id'] }) ? '1' : '0',
  isDeficient: deficientInspects(records, row['id']).length ? '1' : '0',
  autoTicketCreation: records.get(customer, row['customerId'])?.['autoTicketCreation'] ?? '0',
});

export const inspectionActions = actionsOf(inspection, {
  getInspectionById: ({ records, body }) => {
    const row = records.get(inspection, body['id']);
    if (!row) return null;
    // Hours are rounded to whole minutes before they are split: 1.75 gives 105, so 1 hour and 45
    // minutes. Rounding first also keeps 1.999 from becoming 1 hour and 60 minutes, as it gives
    // 120.
    const minutes = Math.round(Number(row['budgetHours']) * 60);
    const template = records.get(inspectionTemplate, row['inspectionTemplateId']);
    return {
      ...row,
      ...findings(records, row),
      scheduledDate: scheduledMoment(row),
      isTemplateScheduled: template?.['scheduled'] ?? '0',
      timeHrs: String(Math.floor(minutes / 60)),
      timeMin: String(minutes % 60),
    };
  },
  getInspectionForSync: ({ records, body }) => records.get(inspection, body['inspectionId']),
  getInspectionToMark: ({ records, body }) => {
    const row = records.get(inspection, body['id']);
    // Without a row the empty result is passed on, as `findings` needs one.
    return row && { ...row, ...findings(records, row) };
  },
  updateTicketId: ({ records, body: { inspectionId, ticketId } }) => {
    records.save(inspection, inspectionId, { ticketId });
  },
});

export const inspectionHistoryActions = actionsOf(inspectionHistory, {
  // The newest entry comes first, and its login is replaced by a readable name in `creator`, which
  // is null if no first name is found.
  getHistoryByInspectionId: ({ records, body: { inspectionId = null } }) =>
    records
      .find(inspectionHistory, { inspectionId }, { sort: '-date' })
      .map((entry) => ({ ...entry, creator: fullName(records, entry['userAccessId']) })),
  getHistoryEntryForSync: ({ records, body }) => records.get(inspectionHistory, body['historyId']),
});

export const historyImageActions = actionsOf(historyImage, {
  getImagesForInspection: ({ records, body: { inspectionId = null } }) =>
    records
      .find(inspectionHistory, { inspectionId })
      .flatMap(({ id }) => records.find(historyImage, { inspectionHistoryId: id })),
  deleteByHistoryId: ({ records, body: { historyId = null } }) => {
    for (const { id } of records.find(historyImage, { inspectionHistoryId: historyId }))
      records.remove(historyImage, id);
  },
});

export const signatureActions = actionsOf(inspectionSignatures, {
  getSignatureByInspectionId: ({ records, body: { inspectionId = null } }) =>
    records.first(inspectionSignatures, { inspectionId }) ?? null,
  addSignature: ({ records, body: { inspectionId, type, name, time } }) => {
    // Only the three types in `signers` are accepted, spelled exactly so. The name becomes part of
    // a column name below, so it must come from that map and not from the request.
    const signer = signers.get(String(type));
    if (!signer) throw new Refusal(400, `"${String(type)}" signs no inspection`);
    // Type "Cleaner" fills `cleanerName` and `cleanerTime`.
    const fields = { [`${signer}Name`]: name, [`${signer}Time`]: time };
    const signed = records.first(inspectionSignatures, { inspectionId });
    // One row holds all signatures of an inspection: the first signer creates it, and later ones
    // fill their own two columns. Signing again as the same type overwrites the earlier name and
    // time.
    return signed
      ? records.save(inspectionSignatures, signed['id'], fields)
      : records.create(inspectionSignatures, { inspectionId, ...fields });
  },
});

/**
 * Maps the type in a request to the start of its column names. It may stand below its use, because
 * it is read only when an action runs.
 */
const signers = new Map([
  ['Inspector', 'inspector'],
  ['Cleaner', 'cleaner'],
  ['Customer', 'customer'],
]);
