/*
 * Checks which requests `WorkEdits` sends for an edited worktype or task. The HTTP backend is
 * replaced by one that notes each request in `sent` and, while `losesReply` is set, fails after
 * noting it. The first test goes through single changes, the second through a save whose outcome
 * stayed unclear.
 */
import { HttpBackend, HttpErrorResponse, HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { defer } from 'rxjs';
import { startApp } from '@/common/Account/testing/signedInApp';
import type { BidWorktype } from '@/domain/Bids/Records/bidWork';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { TotalStore } from './totalStore';
import { WorkEdits, type EditedRow } from './workEdits';

let sent: string[];
let losesReply: boolean;

async function openWork(): Promise<WorkEdits> {
  [sent, losesReply] = [[], false];
  const handle = ({ url, body }: HttpRequest<unknown>) =>
    defer(async () => {
      const { description, frequency_id } = JSON.parse(String(body)) as Record<string, string>;
      // Notes the last part of the URL and the value written, such as "updateFrequency 4". A body
      // without a description shows its frequency.
      sent.push(`${url.split('/').at(-1)} ${description ?? frequency_id}`);
      // Thrown after the request was noted, as when the server has done the work but its answer is
      // lost.
      if (losesReply) throw new HttpErrorResponse({ status: 504 });
      return new HttpResponse({ body: '{"data":1}' });
    });
  TestBed.overrideProvider(HttpBackend, { useValue: { handle } });
  const place = { trade: moduleLookupConst.tile, view: 'building' };
  TestBed.configureTestingModule({ providers: [WorkEdits, { provide: TotalStore, useValue: { place } }] });
  await startApp();
  return TestBed.inject(WorkEdits);
}

/**
 * The two frequencies differ on purpose: the row's frequency "2" equals `report_frequency_id`, not
 * `frequency_id`.
 */
const worktype = { id: '3', description: 'Wax', frequency_id: '1', report_frequency_id: '2' } as BidWorktype;
const work: EditedRow = { worktype, text: 'Wax', frequency: { id: '2' } };
const task: EditedRow = { worktype, taskId: '8', text: 'Move the chairs' };

it.each<[string, EditedRow, Partial<EditedRow>, string[]]>([
  ['the name of a worktype', work, { text: 'Strip and wax' }, ['setDescriptionById Strip and wax']],
  ['its frequency', work, { frequency: { id: '4' } }, ['updateFrequency 4']],
  ['nothing of it', work, {}, []],
  ['the text of a task', task, { text: 'Move all chairs' }, ['updateTaskDescription Move all chairs']],
  ['nothing of a task', task, {}, []],
])('leaves a colleague’s changes alone when the user changes %s', async (_, row, edit, writes) => {
  const edits = await openWork();
  expect(await edits.save(row, { ...row, ...edit })).toMatchObject({ outcome: 'saved' });
  expect(sent).toEqual(writes);
});

it('takes back what the server may have taken', async () => {
  const edits = await openWork();
  losesReply = true;
  expect(await edits.save(work, { ...work, text: 'Strip' })).toMatchObject({ outcome: 'failed' });
  losesReply = false;
  // Before and after are equal here, so a plain comparison would send nothing. "Wax" must still go
  // out, because the server may have kept "Strip" from the failed save.
  await edits.save(work, work);
  expect(sent).toEqual(['setDescriptionById Strip', 'setDescriptionById Wax']);
});
