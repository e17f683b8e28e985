/*
 * Tests that NoteOnScreen sends a note only when needed, and that the list of history entries
 * follows what was saved. Each test hands openNote plain objects for the route's parameters, the
 * screen state and the stores, and gets a fresh NoteOnScreen from the injector. One test records
 * what is sent across a lost reply, the other watches the list while its load is still open.
 */
import { TestBed } from '@angular/core/testing';
import { UIRouterGlobals } from '@uirouter/angular';
import { RequestFailure } from '@/common/Requests/requestFailure';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { InspectionHistoryService } from '@/domain/Inspections/inspectionHistoryService';
import { InspectStore } from '@/domain/Inspections/offline/inspectStore';
import { InspectionScreenState } from '../inspectionScreenState';
import { NoteOnScreen } from './noteOnScreen';

const historyNote = { type: 'Inspections', comment: 'Dusty', historyId: '3' };

function openNote(params: object, state: object, entries: object, inspects: object = {}): NoteOnScreen {
  TestBed.configureTestingModule({
    providers: [
      NoteOnScreen,
      { provide: UIRouterGlobals, useValue: { params } },
      { provide: InspectionScreenState, useValue: state },
      { provide: InspectStore, useValue: inspects },
      { provide: InspectionHistoryService, useValue: entries },
    ],
  });
  // The parameters must be provided before this, as NoteOnScreen builds its draft from them while
  // it is constructed.
  return TestBed.inject(NoteOnScreen);
}

it.each(['Inspects', 'Inspections'])('sends a note of %s only when it was edited', async (type) => {
  const sent: unknown[] = [];
  let losesReply = true;
  const reply = async (comment: unknown) => {
    // Recorded before the answer is chosen, so a call that fails counts as sent too.
    sent.push(comment);
    const failure = new RequestFailure('notReached', 0, 'No reply');
    return losesReply ? { outcome: 'failed', failure } : { outcome: 'saved', data: {} };
  };
  const state = {
    selectedItem: () => ({}),
    changeItem: () => undefined,
    entries: new PageLoad(async () => []),
  };
  const entries = { save: (_id: string, { comment }: { comment: string }) => reply(comment) };
  const inspects = { saveComment: (_item: object, comment: string) => reply(comment) };
  const note = openNote({ ...historyNote, type }, state, entries, inspects);
  expect(await note.save('Dusty')).toMatchObject({ outcome: 'saved' });
  expect(sent).toEqual([]);

  expect(await note.save('Very dusty')).toMatchObject({ outcome: 'failed' });
  losesReply = false;
  // The server may have that edit.
  expect(await note.save('Dusty')).toMatchObject({ outcome: 'saved' });
  // Three edits after the first save would be one too many: the two listed are all, and "Dusty"
  // goes out although the note was opened with it.
  expect(sent).toEqual(['Very dusty', 'Dusty']);
});

it.each([
  ['Very dusty', [{ id: '3', comment: 'Very dusty' }, { id: '4' }]],
  [null, [{ id: '4' }]],
])('saves "%s" in the history while its photos are still loading', async (comment, shown) => {
  const entries = new PageLoad<object[]>((showFirst) => {
    showFirst([{ id: '3', comment: 'Dusty' }, { id: '4' }]);
    // Never settles, so a save that waited for the whole load would hang here.
    return new Promise(() => undefined);
  });
  const saved = async () => ({ outcome: 'saved' });
  const note = openNote(historyNote, { entries }, { save: saved, remove: saved });
  await vi.waitFor(() => expect(entries.value()).toHaveLength(2));
  expect(await note.save(comment)).toMatchObject({ outcome: 'saved' });
  // New text replaces that of entry 3 in its place, null drops the entry, and entry 4 stays either
  // way.
  expect(entries.value()).toEqual(shown);
});
