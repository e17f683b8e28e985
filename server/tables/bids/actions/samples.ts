/*
 * Builds sample tickets and inspections out of a janitorial bid. A creating action first requires
 * the bid, then writes the template row, and last copies the bid's areas below it, since the
 * copies need the template's id. Tickets get the areas with their tasks, inspections get them with
 * a floor item and their fixtures. The copies are rows of their own, filled with the bid's values
 * at that moment.
 */
import { actionsOf } from '../../../api/actions.ts';
import type { UserRecords } from '../../../rights/userRecords.ts';
import type { Records } from '../../../store/records.ts';
import type { Fields, Row } from '../../../store/table.ts';
import { sameId } from '../../../store/values.ts';
import { inspectionArea, inspectionItem, inspectionTemplate, itemOfArea } from '../../inspections/tables.ts';
import { ticketTemplate } from '../../tickets/tables.ts';
import { janitorialWork } from '../../tickets/workTables.ts';
import { requireBid } from '../bids.ts';
import { taskFrequencies } from '../catalogue/frequencies.ts';
import { areasOfBid } from '../footage.ts';
import { areaItem, areaTask, bidTask, itemTask } from '../partTables.ts';
import { janitorialBid } from '../tables.ts';

// The sample tickets and inspections that a janitorial proposal shows.

const [areaLine, taskLine] = janitorialWork;

export const bidForTemplateActions = actionsOf(janitorialBid, {
  getBidForTemplateCreate: ({ records, body }) => {
    // If no bid is found, the empty result is passed on instead of an object.
    const bid = records.get(janitorialBid, body['bidId']);
    return (
      bid && {
        id: bid['id'],
        reportid: bid['id'],
        frequencyId: bid['frequencyid'],
        customerId: bid['linkId'],
        customerBuildingId: bid['customerBuildingId'],
        buildingTypeId: bid['buildingtypeid'],
      }
    );
  },
});

export const sampleTicketActions = actionsOf(ticketTemplate, {
  createFromBid: ({ records, user, body }) => {
    const { name, reportId, days, ...data } = body['data'] as Fields;
    const { moduleName, customerId, customerBuildingId, categoryId, extendedData } = data;
    // Comes before the first write, so a refused bid leaves no template behind.
    const bid = requireBid(records, 'Janitorial', reportId);
    // Each entry is a number to add and an empty one adds 0: '', 32, 16, 8, 4, 2 and '' give 62.
    const daysOfWeek = (days as unknown as unknown[]).reduce<number>((sum, day) => sum + Number(day), 0);
    // The columns are listed one by one, so other values in the request, such as a userId, aren't
    // stored. The owner is the account of the signed-in user.
    const template = records.create(ticketTemplate, {
      moduleName,
      customerId,
      customerBuildingId,
      categoryId,
      extendedData,
      reportId,
      userid: user.account,
      templateName: name,
      frequency: 'Weekly',
      daysOfWeek,
      scheduled: 0,
    });
    copyWork(records, bid, template['id'], daysOfWeek);
    return template['id'];
  },
});

export const sampleInspectionActions = actionsOf(inspectionTemplate, {
  createTemplate: ({ records, user, body }) => {
    const fields = body['data'] as Fields;
    const bid = requireBid(records, 'Janitorial', fields['bidId']);
    // The request's fields are spread first, so userId and scheduled are set here whatever was
    // sent.
    const { id } = records.create(inspectionTemplate, { ...fields, userId: user.account, scheduled: 0 });
    // The areas are written through the records that forChangeOf gives for the new template, so
    // the template has to exist by now.
    copyAreas(records.forChangeOf(inspectionTemplate, id), bid, id);
    return id;
  },
  // A request without a bidId searches for null, not for undefined.
  getInspectionTemplateNamesForBid: ({ records, body: { bidId = null } }) =>
    records.find(inspectionTemplate, { bidId }).map(({ id, name }) => ({ id, name })),
});

/** Writes the bid's areas and their tasks, those of fixtures included, as the template's work. */
function copyWork(records: UserRecords, bid: Row, templateId: unknown, daysOfWeek: number) {
  for (const area of areasOfBid(records, 'Janitorial', bid['id'])) {
    const line = records.create(areaLine.table, {
      [areaLine.parent]: templateId,
      isTemplate: '1',
      areadesc: area['description'],
      printorder: area['printOrder'],
    });
    // Numbering starts again at 1 in each area, with the area's own tasks before those of its
    // fixtures.
    tasksOf(records, area['id']).forEach(({ taskdesc, frequencyid, userfrequencyid }, at) => {
      // A frequency that the user chose wins. Null, empty text and '0' all become 0 here and fall
      // back to the task's own frequency.
      const frequency = Number(userfrequencyid) || frequencyid;
      // What is done at each visit is done on all of its days.
      const atEachVisit = sameId(frequency, area['frequencyId']);
      // With daysOfWeek at 62, a task at its area's frequency gets 62 and one at another frequency
      // gets null. The description stays undefined if the catalogue lacks the frequency.
      records.create(taskLine.table, {
        [taskLine.parent]: line['id'],
        taskdesc,
        printorder: at + 1,
        daysofweek: atEachVisit ? daysOfWeek : null,
        frequencydesc: taskFrequencies.find(({ id }) => sameId(id, frequency))?.name,
      });
    });
  }
}

function tasksOf(records: UserRecords, bidAreaId: unknown): Row[] {
  // A task's own text comes first, then the text of the bid task that usertaskid points to, and
  // null if there is neither.
  const ofArea = records.find(areaTask, { bidAreaId }).map((task) => ({
    ...task,
    taskdesc: task['taskdesc'] || (records.get(bidTask, task['usertaskid'])?.['taskdesc'] ?? null),
  }));
  // Fixture tasks hang from an area's items and not from the area, which takes a second lookup for
  // each item.
  const ofItems = records
    .find(areaItem, { bidAreaId })
    .flatMap(({ id }) => records.find(itemTask, { areaItemId: id }));
  return [...ofArea, ...ofItems];
}

/** Each area of the bid is inspected: its floor, and the fixtures that the crew cleans. */
function copyAreas(all: Records, bid: Row, inspectionId: unknown) {
  // Items are shared by description: the first 'Floor' may create one, and later areas find and
  // reuse it. Creating one each time would fill the table with duplicates.
  const itemNamed = (itemDescription: unknown) =>
    all.first(inspectionItem, { itemDescription }) ??
    all.create(inspectionItem, inEnglish('itemDescription', itemDescription));
  for (const area of areasOfBid(all, 'Janitorial', bid['id'])) {
    const { id: inspectionAreaId } = all.create(inspectionArea, {
      inspectionId,
      isTemplate: '1',
      ...inEnglish('areaDescription', area['description']),
      printOrder: area['printOrder'],
    });
    const fixtures = all.find(areaItem, { bidAreaId: area['id'] }).map(({ itemdesc }) => itemdesc);
    // The floor takes print order 1 and the fixtures follow from 2. An area without fixtures still
    // gets its floor.
    ['Floor', ...fixtures].forEach((name, at) =>
      all.create(itemOfArea, {
        inspectionAreaId,
        inspectionItemId: itemNamed(name)['id'],
        ratingId: '1',
        itemWeight: 1,
        printOrder: at + 1,
      }),
    );
  }
}

/**
 * Fills three columns from one text: areaDescription with 'Lobby' gives areaDescription 'Lobby',
 * areaDescriptionLang 'en' and areaDescriptionEn 'Lobby'.
 */
const inEnglish = (column: string, text: unknown) => ({
  [column]: text,
  [`${column}Lang`]: 'en',
  [`${column}En`]: text,
});
