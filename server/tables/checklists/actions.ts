/*
 * Answers the requests about checklists and about the areas, tasks and images below them. Tasks
 * and images hang on an area and not on the checklist itself, so requests for a whole checklist go
 * through its areas first. Copying, deleting and finishing first call `forChangeOf` for the ticket
 * or checklist, and use the records it returns for the work that follows.
 */
import { actionsOf } from '../../api/actions.ts';
import { Refusal } from '../../refusal.ts';
import { isOn } from '../../store/values.ts';
import { ticket } from '../tickets/tables.ts';
import {
  areasOf,
  copyForTicket,
  kindOf,
  progressOf,
  removeParts,
  shownChecklists,
  tasksOf,
} from './checklists.ts';
import { checklistPage } from './listPage.ts';
import { areaImage, areaOfChecklist, checklist, taskOfArea } from './tables.ts';

export const checklistActions = actionsOf(checklist, {
  getChecklistsByUser: (call) => shownChecklists(call, call.records.find(checklist)),
  getChecklistByUserId: (call) =>
    shownChecklists(call, call.records.find(checklist, { id: call.body['checklistId'] ?? null })),
  getChecklistsInRange: checklistPage,
  getChecklistsByCustomerIdBuildingId: (call) => {
    const { customerId = null, buildingId } = call.body;
    // A building of '0', or none, means the customer's own place, which is stored as null. '12'
    // stays '12'.
    const here = { customerId, customerBuildingId: Number(buildingId) ? buildingId : null };
    return shownChecklists(call, call.records.find(checklist, here));
  },
  getAllTasks: ({ records, body }) =>
    areasOf(records, body['checklistId']).flatMap(({ id }) => tasksOf(records, id)),
  /** The user's copy of a blueprint for the ticket that they work on. */
  copyChecklist: ({ records, user, body }) => {
    const { checklistId, ticketId, checklistCopyName } = body;
    const blueprint = records.get(checklist, checklistId);
    // An unknown id and a checklist of another kind get the same refusal.
    if (!blueprint || kindOf(blueprint) !== 'blueprint') throw new Refusal(404, 'There is no such blueprint');
    // The blueprint is looked up in the user's own records, but the copy is made with those
    // obtained for the ticket.
    const all = records.forChangeOf(ticket, ticketId);
    const { id } = copyForTicket(all, blueprint, {
      checklistName: checklistCopyName,
      ticketId,
      userAccessId: user.accessId,
    });
    return [{ id }];
  },
  deleteChecklist: ({ records, body: { checklistId } }) => {
    // Deleting a checklist that is already gone does nothing, so the request can be repeated.
    if (!records.get(checklist, checklistId)) return;
    // Obtained while the checklist still exists, and used for its parts after it is removed.
    const all = records.forChangeOf(checklist, checklistId);
    records.remove(checklist, checklistId);
    removeParts(all, checklistId);
  },
  /** The user's own, in progress on that ticket. */
  getInUseChecklistInfoForTicket: ({ records, user, body: { ticketId } }) => {
    const own = records.find(checklist, { ticketId, userAccessId: user.accessId, isResults: '0' });
    const progress = progressOf(records, own);
    // Progress is keyed by the id as a string. A checklist without an entry is answered with its
    // id alone.
    return own.map(({ id }) => ({ id, ...progress.get(String(id)) }));
  },
  setResultForActiveChecklistsInTicket: ({ records, body: { ticketId } }) => {
    const all = records.forChangeOf(ticket, ticketId);
    // There is no condition on the user here, so the ticket's checklists of other users are
    // finished too. Afterwards `getInUseChecklistInfoForTicket` no longer lists them.
    for (const { id } of all.find(checklist, { ticketId })) all.save(checklist, id, { isResults: '1' });
  },
});

/** The columns by which a copy's area is found from the blueprint's. */
const identity = ['areaId', 'checklistAreaId', 'customName', 'printOrder', 'originalName', 'copyId'];

export const areaActions = actionsOf(areaOfChecklist, {
  getChecklistAreasToChecklistByChecklistId: ({ records, body }) => {
    const { checklistId = null, omitZeroTasks } = body;
    const areas = areasOf(records, checklistId).map((area) => {
      const tasks = tasksOf(records, area['id']);
      return {
        ...area,
        completedTasks: String(tasks.filter(({ isDone }) => isOn(isDone)).length),
        totalTasks: String(tasks.length),
        hasImages: records.count(areaImage, { checklistAreaId: area['id'] }) ? '1' : '0',
      };
    });
    // The counts are strings by now, hence '0'. An area with two of three tasks done has '2' and
    // '3', and stays.
    return omitZeroTasks ? areas.filter(({ totalTasks }) => totalTasks !== '0') : areas;
  },
  // A column that the request lacks is looked up as null, so leaving one out doesn't widen the
  // search.
  getChecklistAreaToChecklistCopy: ({ records, body }) =>
    records.find(areaOfChecklist, {
      checklistId: body['checklistId'] ?? null,
      ...Object.fromEntries(identity.map((column) => [column, body[column] ?? null])),
    }),
});

export const taskActions = actionsOf(taskOfArea, {
  getChecklistTasksByCATCID: ({ records, body }) => tasksOf(records, body['catcId']),
});

export const imageActions = actionsOf(areaImage, {
  getImagesForChecklist: ({ records, body }) =>
    areasOf(records, body['checklistId']).flatMap(({ id }) =>
      records.find(areaImage, { checklistAreaId: id }),
    ),
  deleteByAreaId: ({ records, body }) => {
    // The `areaId` sent here is the id of the checklist's area, not the `areaId` column of that
    // area.
    for (const { id } of records.find(areaImage, { checklistAreaId: body['areaId'] ?? null }))
      records.remove(areaImage, id);
  },
});
