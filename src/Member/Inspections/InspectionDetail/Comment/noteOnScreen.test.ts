import { TestBed } from '@angular/core/testing';
import { UIRouterGlobals } from '@uirouter/angular';
import { RequestFailure } from '@/common/Requests/requestFailure';
import { InspectionHistoryService } from '@/domain/Inspections/inspectionHistoryService';
import { InspectStore } from '@/domain/Inspections/offline/inspectStore';
import { InspectionScreenState } from '../inspectionScreenState';
import { NoteOnScreen } from './noteOnScreen';

it.each(['Inspects', 'Inspections'])('sends a note of %s only when it was edited', async (type) => {
  const sent: unknown[] = [];
  let losesReply = true;
  const reply = async (comment: unknown) => {
    sent.push(comment);
    const failure = new RequestFailure('notReached', 0, 'No reply');
    return losesReply ? { outcome: 'failed', failure } : { outcome: 'saved', data: {} };
  };
  const state = {
    selectedItem: () => ({}),
    changeItem: () => undefined,
    entries: { reload: () => undefined },
  };
  const entries = { save: (_id: string, { comment }: { comment: string }) => reply(comment) };
  TestBed.configureTestingModule({
    providers: [
      NoteOnScreen,
      { provide: UIRouterGlobals, useValue: { params: { type, comment: 'Dusty', historyId: '3' } } },
      { provide: InspectionScreenState, useValue: state },
      {
        provide: InspectStore,
        useValue: { saveComment: (_item: object, comment: string) => reply(comment) },
      },
      { provide: InspectionHistoryService, useValue: entries },
    ],
  });
  const note = TestBed.inject(NoteOnScreen);
  expect(await note.save('Dusty')).toMatchObject({ outcome: 'saved' });
  expect(sent).toEqual([]);

  expect(await note.save('Very dusty')).toMatchObject({ outcome: 'failed' });
  losesReply = false;
  // The server may have that edit.
  expect(await note.save('Dusty')).toMatchObject({ outcome: 'saved' });
  expect(sent).toEqual(['Very dusty', 'Dusty']);
});
