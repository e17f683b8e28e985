/*
 * Answers the app's questions about tickets, their history, images, categories and templates, and
 * hands out ticket numbers. Each group of actions is bound to one table and works through the
 * records of the calling user. Images are tied to a history entry rather than to a ticket, so
 * finding a ticket's images goes through its history.
 */
import { actionsOf } from '../../api/actions.ts';
import type { UserRecords } from '../../rights/userRecords.ts';
import { fullName } from '../employees/people.ts';
import { listDays } from '../taskLists.ts';
import { ticketAsRead } from './readTicket.ts';
import {
  ticket,
  ticketCategory,
  ticketCounter,
  ticketHistory,
  ticketImage,
  ticketTemplate,
} from './tables.ts';

/** Never the same number twice, even if no ticket is saved under it. */
export function takeTicketNumber(records: UserRecords): string {
  // The first number given out is 1001. The counter is saved before the number is returned, so a
  // caller that fails afterwards leaves a gap and not a duplicate.
  const counter = records.first(ticketCounter) ?? records.create(ticketCounter, { lastNumber: 1000 });
  const lastNumber = String(Number(counter['lastNumber']) + 1);
  records.save(ticketCounter, counter['id'], { lastNumber });
  return lastNumber;
}

export const ticketActions = actionsOf(ticket, {
  getTicket: ({ records, body }) => {
    const row = records.get(ticket, body['ticketId']);
    return row && ticketAsRead(records, row);
  },
  getTicketWorkday: (call) => {
    const { startTime, scheduledDate = null } = call.records.get(ticket, call.body['ticketId']) ?? {};
    // A start before the work day begins counts for the day before: with a beginning at 05:00, a
    // ticket at 01:00 on the 11th belongs to the 10th. Without a start time the scheduled date
    // stands, or null if there is none.
    return startTime ? listDays(call).workdayOf(String(startTime)) : scheduledDate;
  },
  getTicketForSync: ({ records, body }) => records.get(ticket, body['ticketId']),
  // Each call uses up a number, whether or not a ticket follows.
  getNewTicketNumber: ({ records }) => ({ ticketNumber: takeTicketNumber(records) }),
});

export const ticketHistoryActions = actionsOf(ticketHistory, {
  getTicketHistory: ({ records, body }) =>
    records
      .find(ticketHistory, { ticketId: body['ticketId'] })
      .map((entry) => ({ ...entry, creator: fullName(records, entry['userAccessId']) })),
  getHistoryEntryForSync: ({ records, body }) => records.get(ticketHistory, body['historyId']),
});

export const ticketImageActions = actionsOf(ticketImage, {
  getImagesForTicket: ({ records, body }) =>
    records
      .find(ticketHistory, { ticketId: body['ticketId'] })
      .flatMap(({ id }) => records.find(ticketImage, { ticketHistoryId: id })),
  deleteByHistoryId: ({ records, body }) => {
    for (const { id } of records.find(ticketImage, { ticketHistoryId: body['historyId'] })) {
      records.remove(ticketImage, id);
    }
  },
});

export const ticketCategoryActions = actionsOf(ticketCategory, {
  getUserCategoryList: ({ records }) => records.find(ticketCategory, {}, { sort: 'printOrder' }),
  findMiscCategoryForUser: ({ records }) => records.find(ticketCategory, { category: 'Misc.' }),
  getCategoryIdByName: ({ records, body }) =>
    records.first(ticketCategory, { category: body['name'] })?.['id'],
});

export const ticketTemplateActions = actionsOf(ticketTemplate, {
  // The module narrows the search only when the body names one.
  getTemplateNamesForBid: ({ records, body: { reportId, moduleName } }) =>
    records
      .find(ticketTemplate, moduleName ? { reportId, moduleName } : { reportId })
      .map(({ id, templateName }) => ({ id, templateName })),
});
