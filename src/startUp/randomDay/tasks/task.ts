import type { LiveResult, SaveResult } from '@/common/Requests/saveResult';
import { TestBed } from '@angular/core/testing';
import { PhotoCaptures } from '@/domain/Images/capture/photoCapture';
import { PhotoSaving } from '@/domain/Images/capture/photoSaving';
import type { GalleryTarget } from '@/domain/Images/capture/unsavedPhotos';
import type { ImageOwner } from '@/domain/Images/imageRecords';
import type { TicketRef } from '@/domain/Tickets/offline/ticketOfflineDBService';
import type { DayPhone } from '../dayPhone';
import { isSure, type ExpressArea, type Journal, type Outcome, type Place, type Replaced } from '../journal';
import type { SharedFields } from '../sharedFields';
import type { OpenForm } from './forms';

/** What only this user works on. */
export interface Desk {
  userAccessId: string;
  tickets: TicketRef[];
  inspectionId: string;
  deletedInspects: Set<string>;
  checklistId: string;
  /** Of a janitorial bid. */
  areaId: string;
  express: ExpressArea[];
}

/** One thing that a user does, with the choices that it needs. */
export interface Task {
  phone: DayPhone;
  journal: Journal;
  fields: SharedFields;
  openForms: Map<string, OpenForm>;
  desk: Desk;
  /** A new text, which names its author. */
  text: string;
  pick<T>(items: readonly T[]): T;
}

type Result = LiveResult | SaveResult | 'killed';

interface Write<R> {
  /** Where the server will have the text. */
  place: Place;
  run(): Promise<R>;
  /** Reads what the screen shows then. */
  show(): Promise<unknown>;
  /** What the new text takes the place of. */
  replaced?: Replaced;
}

export const outcomeOf = (result: Result): Outcome => (result === 'killed' ? result : result.outcome);

/** Notes what the user hears of a write. One who hears of a failure may tap again. */
export async function write<R extends Result>(
  task: Task,
  { place, run, show, replaced }: Write<R>,
): Promise<R | 'killed'> {
  const { phone, journal, text, pick } = task;
  let result: R | 'killed';
  let tapsAgain = pick([true, false]);
  do {
    result = await phone.until(run());
    journal.wrote(text, place, outcomeOf(result), replaced);
  } while (outcomeOf(result) === 'failed' && tapsAgain && !(tapsAgain = false));
  const shown = isSure(outcomeOf(result)) ? await read(task, show()) : undefined;
  if (shown && !JSON.stringify(shown).includes(text)) journal.blame(`${text} was saved, but isn't shown`);
  return result;
}

/** Nothing when it can't be read, as without a signal before the first visit. */
export async function read<T>({ phone }: Task, load: Promise<T>): Promise<T | undefined> {
  const result = await phone.until(load.catch(() => undefined));
  return result === 'killed' ? undefined : result;
}

const photoTables: Record<GalleryTarget['type'], string> = {
  Tickets: 'Tickets_TicketImage',
  Inspections: 'Janitorial_InspectionImage',
  Inspects: 'Janitorial_InspectionInspectImage',
  Checklists: 'Janitorial_ChecklistImagesToChecklistArea',
};

/** A visit to a record's gallery. */
export async function takePhoto(
  { phone, journal, text }: Task,
  type: GalleryTarget['type'],
  { id, localId }: ImageOwner,
): Promise<void> {
  phone.picture = btoa(text);
  const capture = TestBed.inject(PhotoCaptures).start({
    type,
    id: id ? String(id) : null,
    localId,
  } as GalleryTarget);
  if ((await phone.until(capture.takePhoto())) === 'killed') return;
  const outcome = await phone.until(TestBed.inject(PhotoSaving).saveOrAsk(capture));
  const isKept = outcome === 'saved' || outcome === 'queued';
  journal.wrote(text, [photoTables[type], 'picture'], isKept ? outcome : 'killed');
}
