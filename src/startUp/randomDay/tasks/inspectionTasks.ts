/*
 * Random actions of a user on the one inspection of their desk. A task reads the current records
 * through `read`, ends quietly if there is nothing to work on, picks one and hands `write` a store
 * call along with the table and column where the text should arrive. `write` notes the outcome in
 * the journal and, after a sure one, looks for the text in what `show` loads. Photos go through
 * `takePhoto`, and a removal tells the journal itself.
 */
import { TestBed } from '@angular/core/testing';
import { signerTypes } from '@/domain/Inspections/signatures/signature';
import { InspectionHistoryStore } from '@/domain/Inspections/offline/inspectionHistoryStore';
import { InspectStore } from '@/domain/Inspections/offline/inspectStore';
import { SignatureStore } from '@/domain/Inspections/signatures/signatureStore';
import { isSure } from '../journal';
import { outcomeOf, read, takePhoto, write, type Task } from './task';

/**
 * Starts a new load at each call, which is why `show` wraps it in a function: it must run after
 * the write, not before.
 */
const loadAreas = ({ desk }: Task) => TestBed.inject(InspectStore).load(desk.inspectionId);

/** Nobody works on what they have deleted. It is shown again once that was set aside. */
async function inspectsOf(task: Task) {
  // A killed or failed read gives undefined and counts as no inspects, so the callers need to
  // check only for an empty list.
  const inspects = (await read(task, loadAreas(task)))?.flatMap((area) => area.inspects) ?? [];
  // Ids are compared as strings, the form in which `removeInspect` adds them. An inspect without
  // an id stays in the list, as only real ids are added there.
  return inspects.filter(({ id }) => !task.desk.deletedInspects.has(String(id)));
}

const itemsOf = async (task: Task) => (await inspectsOf(task)).flatMap(({ inspectItems }) => inspectItems);

export async function inspectArea(task: Task): Promise<void> {
  const areas = await read(task, loadAreas(task));
  if (!areas?.length) return;
  const area = task.pick(areas);
  await write(task, {
    place: ['Janitorial_InspectionInspect', 'name'],
    run: () => TestBed.inject(InspectStore).create(area, task.text),
    show: () => loadAreas(task),
  });
}

/** With another name and other levels. */
export async function rateInspect(task: Task): Promise<void> {
  const inspects = await inspectsOf(task);
  if (!inspects.length) return;
  const before = task.pick(inspects);
  // Copies the items, so that `before` keeps the old levels and `save` gets both states. An item
  // for which no level is picked gets null.
  const inspectItems = before.inspectItems.map((item) => ({
    ...item,
    ratingLevelsId: task.pick(item.ratingLevels)?.id ?? null,
  }));
  await write(task, {
    place: ['Janitorial_InspectionInspect', 'name'],
    run: () => TestBed.inject(InspectStore).save({ ...before, name: task.text, inspectItems }, before),
    show: () => loadAreas(task),
    replaced: { id: before.id ?? before.localId, text: before.name },
  });
}

/** Not one with photos, which would go with it. */
export async function removeInspect(task: Task): Promise<void> {
  // An inspect without items passes too, since `every` holds for an empty list.
  const inspects = (await inspectsOf(task)).filter(
    ({ name, inspectItems }) =>
      task.journal.knows(name) && inspectItems.every(({ images }) => !images.length),
  );
  if (!inspects.length) return;
  const inspect = task.pick(inspects);
  const outcome = outcomeOf(await task.phone.until(TestBed.inject(InspectStore).remove(inspect)));
  task.journal.removed(JSON.stringify(inspect), outcome);
  // Only a sure outcome hides the inspect from later tasks. One without a server id has nothing to
  // enter here.
  if (inspect.id && isSure(outcome)) task.desk.deletedInspects.add(String(inspect.id));
}

export async function noteOnItem(task: Task): Promise<void> {
  const items = await itemsOf(task);
  if (!items.length) return;
  const item = task.pick(items);
  await write(task, {
    place: ['Janitorial_InspectionInspectToItem', 'comment'],
    run: () => TestBed.inject(InspectStore).saveComment(item, task.text),
    show: () => loadAreas(task),
    replaced: { id: item.id ?? item.localId, text: item.comment },
  });
}

export async function photographItem(task: Task): Promise<void> {
  const items = await itemsOf(task);
  if (items.length) await takePhoto(task, 'Inspects', task.pick(items));
}

export async function noteOnInspection(task: Task): Promise<void> {
  const store = TestBed.inject(InspectionHistoryStore);
  const { inspectionId } = task.desk;
  await write(task, {
    place: ['Janitorial_InspectionHistory', 'comment'],
    run: () => store.add(inspectionId, { historyType: 'comment', comment: task.text }),
    show: () => store.load(inspectionId),
  });
}

export async function photographInspection(task: Task): Promise<void> {
  await takePhoto(task, 'Inspections', { id: task.desk.inspectionId });
}

export async function signInspection(task: Task): Promise<void> {
  const store = TestBed.inject(SignatureStore);
  const { inspectionId } = task.desk;
  const type = task.pick(signerTypes);
  const signed = await read(task, store.load(inspectionId));
  // Without the earlier signatures it can't be told which name the new one replaces. A type that
  // nobody has signed yet passes undefined as the replaced text.
  if (!signed) return;
  // The payload is the text itself in base64, so 'ab' becomes 'YWI='. `btoa` throws on characters
  // above U+00FF, which the text must therefore not contain.
  const drawing = `data:image/png;base64,${btoa(task.text)}`;
  await write(task, {
    place: ['Janitorial_InspectionSignatures', `${type.toLowerCase()}Name`],
    run: () => store.sign({ inspectionId, type, name: task.text, time: new Date().toISOString() }, drawing),
    show: () => store.load(inspectionId),
    replaced: { id: inspectionId, text: signed[type]?.name },
  });
}
