/*
 * Plays through saving a new building when the first reply is lost, unclear or a refusal, and
 * checks that no building is made twice and nothing typed is lost. Each test starts with one
 * create request already on its way and decides how it ends. Later requests are compared with that
 * first one by body and key.
 */
import { TestBed } from '@angular/core/testing';
import { UIRouterGlobals } from '@uirouter/angular';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { IS_LIVE } from '@/common/Requests/requestContext';
import { pause } from '@/common/Utils/pause';
import { press, shownDialog } from '@/testing/dialogs';
import { DeleteCustomer } from '../DeleteCustomer/deleteCustomer';
import { RecordLinks } from '../Form/recordLinks';
import { RecordPhoto } from '../Photo/recordPhoto';
import { BuildingEditor } from './buildingEditor';

const address = '/Janitorial/CustomerBuilding';

/**
 * The building must be in the router's params before the editor is injected, because the editor
 * copies them when it is constructed. The save isn't awaited: it can't end before the test has
 * answered the request returned as first.
 */
async function startEditor() {
  TestBed.configureTestingModule({
    providers: [BuildingEditor, DeleteCustomer, RecordLinks, RecordPhoto],
  });
  const { http } = await startApp();
  const goBack = vi.spyOn(TestBed.inject(HistoryService), 'goBack').mockResolvedValue();
  Object.assign(TestBed.inject(UIRouterGlobals).params, { building: { customerId: '12' } });
  const editor = TestBed.inject(BuildingEditor);
  editor.draft.change({ name: 'Annex', city: 'Salem' });
  void editor.save();
  const first = await sent(http, address);
  return { http, goBack, editor, first };
}

async function readFailure(): Promise<void> {
  await shownDialog('could not be saved');
  await press('OK');
}

it('goes on with the building that a try without a reply has made', async () => {
  const { http, goBack, editor, first } = await startEditor();
  // An error event without a status stands for a lost connection: the server may or may not have
  // made the building.
  first.error(new ProgressEvent('error'));
  await readFailure();

  // The city is emptied again, as it was at the beginning.
  editor.draft.change({ name: 'Pavilion', city: '', zip: '97301' });
  const saved = editor.save();
  const again = await sent(http, address);
  const keyOf = ({ request }: typeof first) => request.headers.get('Idempotency-Key');
  // Pavilion must not go out yet. Only the old text under the old key lets the server recognise
  // the building it may have made.
  expect([again.request.body, keyOf(again)]).toEqual([first.request.body, keyOf(first)]);
  again.flush('{"data":{"id":"77","buildingname":"Annex","city":"Salem"}}');
  const completion = await sent(http, `${address}/77`);
  // Only the difference from the building as sent goes to id 77. The empty city belongs to it,
  // although the form began with an empty one, because Salem is what the server holds.
  expect(JSON.parse(completion.request.body as string)).toEqual({
    id: '77',
    buildingname: 'Pavilion',
    city: '',
    zip: '97301',
  });
  completion.flush('{"data":{"id":"77"}}');
  await saved;
  expect(goBack).toHaveBeenCalled();
});

it('may keep an unchanged building on the phone after a try without a reply', async () => {
  const { http, goBack, editor, first } = await startEditor();
  first.error(new ProgressEvent('error'));
  await readFailure();
  // Typed and emptied again.
  editor.draft.change({ zip: '97301' });
  editor.draft.change({ zip: '' });
  const saved = editor.save();
  const again = await sent(http, address);
  // With nothing changed in the end, the same text goes out by the ordinary create rather than the
  // live one, so it may wait for a signal.
  expect([again.request.body, again.request.context.get(IS_LIVE)]).toEqual([first.request.body, false]);
  again.flush('{"data":{"id":"77"}}');
  await saved;
  expect(goBack).toHaveBeenCalled();
});

it('makes no second building when a proxy answers in place of the server', async () => {
  const { http, editor, first } = await startEditor();
  first.error(new ProgressEvent('error'));
  await readFailure();
  editor.draft.change({ name: 'Pavilion' });
  const page = { status: 503, statusText: 'Busy' };
  // The second round shows that an unclear answer to the retry doesn't make the editor forget the
  // building it sent: Pavilion is still held back and the first text goes out again.
  for (const _ of [1, 2]) {
    void editor.save();
    const again = await sent(http, address);
    expect(again.request.body).toBe(first.request.body);
    again.flush('<html>Busy</html>', page);
    await readFailure();
  }
});

it('sends what was corrected when the server refuses the first try again', async () => {
  const { http, goBack, editor, first } = await startEditor();
  const failed = { status: 500, statusText: 'Error' };
  first.flush('{"message":"No such character"}', failed);
  await readFailure();
  editor.draft.change({ name: 'Pavilion' });
  const saved = editor.save();
  // One save sends two requests here. The old text goes first, and once it is refused it is clear
  // that no building exists, so the corrected one follows as a new building without another tap.
  (await sent(http, address)).flush('{"message":"No such character"}', failed);
  const corrected = await sent(http, address);
  expect(JSON.parse(corrected.request.body as string)).toMatchObject({ buildingname: 'Pavilion' });
  corrected.flush('{"data":{"id":"77"}}');
  await saved;
  expect(goBack).toHaveBeenCalled();
});

it('takes an address that is still on its way along to the photo and back', async () => {
  const { first, editor } = await startEditor();
  first.error(new ProgressEvent('error'));
  await readFailure();
  const keep = vi.spyOn(TestBed.inject(HistoryService), 'setCurrentParam');
  vi.spyOn(TestBed.inject(RecordPhoto), 'open').mockResolvedValue();
  // The failed save has to be over before the photo is opened, so that the pending address is all
  // there is to wait for.
  await TestBed.inject(ScreenSave).ended();
  // The city arrives 20 ms later. Had openPhoto stored the draft at once, the edits would still
  // say Salem, and Portland would be missing when the user comes back.
  TestBed.inject(ScreenSave).waitFor(pause(20).then(() => editor.draft.change({ city: 'Portland' })));
  await editor.openPhoto();
  expect(keep).toHaveBeenCalledWith('edits', expect.objectContaining({ city: 'Portland' }));
});
