import { toFailure } from '@/common/Requests/requestFailure';
import type { SaveResult } from '@/common/Requests/saveResult';
import { isSure } from '../journal';
import { sharedRecords, type SharedKind } from '../sharedFields';
import { openForm } from './forms';
import { outcomeOf, read, type Task } from './task';

/** Edits a record that others edit too, perhaps in a form that has been open for hours. */
async function edit(task: Task, kind: SharedKind): Promise<void> {
  const { phone, journal, fields, openForms, text, pick } = task;
  const { path, ids, fields: names } = sharedRecords[kind];
  const [id, name] = [pick<string>(ids), pick<string>(names)];
  const key = `${path} ${id}`;
  const open = () => read(task, openForm[kind](id, fields.recordOf(kind, id)));
  let form = pick([true, false]) ? openForms.get(key) : undefined;
  if (!form) {
    const opened = await open();
    if (!opened || phone.isDead) return;
    form = Object.assign(opened, { unsaved: new Map<string, string>() });
    openForms.set(key, form);
  }
  form.change({ [name]: text });
  form.unsaved.set(name, text);
  journal.story.push(`  ${text} typed as ${name} of ${key}`);
  if (pick([false, false, true])) return;

  for (const [field, typed] of form.unsaved)
    fields.writes(typed, task.desk.userAccessId, { kind, id, name: field });
  const save = () =>
    form.save().catch((error: unknown): SaveResult => ({ outcome: 'failed', failure: toFailure(error) }));
  const outcome = outcomeOf(await phone.until(save()));
  const texts = [...form.unsaved.values()];
  for (const typed of texts) fields.ended(typed, outcome);
  journal.story.push(`  ${texts.join()} saved in ${key}: ${outcome}`);
  if (!isSure(outcome)) return;
  form.unsaved.clear();
  const shown = JSON.stringify((await open())?.shown());
  for (const typed of texts)
    if (shown && !shown.includes(typed) && !fields.isReplaced(typed))
      journal.blame(`${typed} was saved, but isn't shown`);
}

export const editCustomer = (task: Task) => edit(task, 'customer');
export const editBuilding = (task: Task) => edit(task, 'building');
export const editBid = (task: Task) => edit(task, 'bid');
export const editWording = (task: Task) => edit(task, 'wording');
export const editTimesheet = (task: Task) => edit(task, 'timesheet');
export const editTicket = (task: Task) => edit(task, 'ticket');
export const editInspection = (task: Task) => edit(task, 'inspection');
