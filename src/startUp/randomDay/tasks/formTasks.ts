/*
 * Edits records that several users share, by way of the same kind of form that a screen would
 * have. A form is opened or taken up again, typed into, and then either left open or saved. Before
 * a save its texts are announced to `fields`, and afterwards they get their outcome. When that is
 * sure, the records are opened anew to see whether the texts are shown.
 */
import { toFailure } from '@/common/Requests/requestFailure';
import type { SaveResult } from '@/common/Requests/saveResult';
import { isSure } from '../journal';
import { sharedRecords, valueIn, type SharedKind } from '../sharedFields';
import { openForm, type OpenForm } from './forms';
import { outcomeOf, read, type Task } from './task';

/** Edits a record that others edit too, perhaps in a form that has been open for hours. */
async function edit(task: Task, kind: SharedKind): Promise<void> {
  const { phone, journal, fields, openForms, desk, pick } = task;
  const { path, ids, fields: names } = sharedRecords[kind];
  const [one, name] = [pick<string>(ids), pick<string>(names)];
  // The lines of a price are saved in one request.
  const edited = kind === 'wording' && pick([true, false]) ? ids : [one];
  // One wording line and all lines together give different keys, so they are separate forms with
  // their own unsaved texts.
  const key = `${path} ${edited.join()}`;
  const open = (id: string) => read(task, openForm[kind](id, fields.recordOf(kind, id)));
  // A form taken up again still has the values from when it was opened, and what was typed into it
  // earlier.
  let form = pick([true, false]) ? openForms.get(key) : undefined;
  if (!form) {
    const opened = await open(edited[0]);
    if (!opened || phone.isDead) return;
    // The older form under this key is given up along with its unsaved texts.
    openForms.get(key)?.close?.();
    form = Object.assign(opened, { unsaved: new Map() as OpenForm['unsaved'] });
    openForms.set(key, form);
  }
  for (const id of edited) {
    const text = valueIn({ name }, id === edited[0] ? task.text : journal.newText(desk.userAccessId));
    form.change({ [name]: text }, id);
    // Typing into the same field again replaces the entry, so only the last text is expected to be
    // saved.
    form.unsaved.set(`${id} ${name}`, { text, field: { kind, id, name } });
    journal.story.push(`  ${text} typed as ${name} of ${path} ${id}`);
  }
  // One choice in three leaves the form unsaved. It stays in `openForms`, and a later edit may
  // save these texts with its own.
  if (pick([false, false, true])) return;

  const typed = [...form.unsaved.values()];
  for (const { text, field } of typed) fields.writes(text, desk.userAccessId, field);
  // A rejected save becomes a failed result, so it gets an outcome like any other.
  const save = () =>
    form.save().catch((error: unknown): SaveResult => ({ outcome: 'failed', failure: toFailure(error) }));
  // With a signal a price goes out whole, as it was read right before. Who comes in between is overwritten.
  phone.isUndisturbed = kind === 'price' && phone.hasSignal;
  const outcome = outcomeOf(await phone.until(save()));
  phone.isUndisturbed = false;
  for (const { text } of typed) fields.ended(text, outcome);
  journal.story.push(`  ${typed.map(({ text }) => text).join()} saved in ${key}: ${outcome}`);
  // After an unsure outcome the texts stay in `unsaved` and are announced again with the next save
  // of this form.
  if (!isSure(outcome)) return;
  form.unsaved.clear();
  for (const id of edited) {
    const opened = await open(id);
    const shown = JSON.stringify(opened?.shown());
    opened?.close?.();
    // A record that can't be opened leaves `shown` undefined and blames nothing. Neither is a text
    // missed that has since been replaced by another.
    for (const { text, field } of typed)
      if (field.id === id && shown && !shown.includes(text) && !fields.isReplaced(text))
        journal.blame(`${text} was saved, but isn't shown`);
  }
}

export const editCustomer = (task: Task) => edit(task, 'customer');
export const editBuilding = (task: Task) => edit(task, 'building');
export const editBid = (task: Task) => edit(task, 'bid');
export const editWording = (task: Task) => edit(task, 'wording');
export const editTimesheet = (task: Task) => edit(task, 'timesheet');
export const editTicket = (task: Task) => edit(task, 'ticket');
export const editInspection = (task: Task) => edit(task, 'inspection');
export const editRoom = (task: Task) => edit(task, 'room');
export const editPrice = (task: Task) => edit(task, 'price');
