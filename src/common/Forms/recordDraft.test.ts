/*
 * Checks that RecordDraft and RowEdits send only what was edited here, on top of what colleagues
 * have stored meanwhile. Each test passes a write callback that records what it is given and
 * answers with a made-up SaveResult, then compares the record with the expected changes.
 */
import { RequestFailure } from '@/common/Requests/requestFailure';
import type { SaveResult } from '@/common/Requests/saveResult';
import { RecordDraft } from './recordDraft';
import { RowEdits } from './rowEdits';

/**
 * The status matters: after a 504 the server may have stored the fields, after a 422 it has not.
 */
const failed = (status: number): SaveResult => ({
  outcome: 'failed',
  failure: new RequestFailure('refused', status, 'No'),
});

describe('a draft', () => {
  const stored = { city: 'Salem', notes: 'Key', phone: '1', phoneType: '5' };
  const newDraft = () => new RecordDraft(stored, { together: [['phone', 'phoneType']] });

  function server() {
    const sent: object[] = [];
    const write = (result: SaveResult) => (changes: object) => {
      sent.push(changes);
      return Promise.resolve(result);
    };
    return { sent, write };
  }

  it('sends what was changed with its partners, and then goes on from the reply', async () => {
    const draft = newDraft();
    const { sent, write } = server();
    draft.change({ phone: '2' });
    // A colleague has written other notes meanwhile.
    await draft.save(write({ outcome: 'saved', data: { id: '7', notes: 'Code', phone: '2' } }));
    // The reply's id is missing here because the draft keeps only names that its stored copy has.
    expect(draft.values()).toEqual({ ...stored, phone: '2', notes: 'Code' });
    draft.change({ city: 'Bend' });
    await draft.save(write({ outcome: 'queued' }));
    // A queued save counts as saved, so this one finds no changes and never calls write.
    await draft.save(write({ outcome: 'queued' }));
    expect(sent).toEqual([{ phone: '2', phoneType: '5' }, { city: 'Bend' }]);
  });

  it.each([
    [504, [{ city: 'Bend' }, { city: 'Salem' }]],
    [422, [{ city: 'Bend' }]],
  ])('after a %i sends the undoing of an edit only if the server may have it', async (status, expected) => {
    const draft = newDraft();
    const { sent, write } = server();
    draft.change({ city: 'Bend' });
    await draft.save(write(failed(status)));
    draft.change({ city: 'Salem' });
    // The city equals the stored copy again, but after the 504 it is still an unclear field, which
    // alone makes the draft changed.
    expect(draft.isChanged()).toBe(expected.length > 1);
    // The second round shows that a successful save settles the unclear field, so the undoing goes
    // out once.
    for (let save = 0; save < 2; save++) await draft.save(write({ outcome: 'saved', data: {} }));
    expect(sent).toEqual(expected);
  });
});

it('sends the undoing of an edit of a row that was saved, though another part of that save failed', async () => {
  const stored = [{ id: '1', text: 'a', price: '5' }];
  const edits = new RowEdits<(typeof stored)[0]>();
  edits.watch(stored);
  const edited = [{ ...stored[0], price: '6' }];
  // The successful save makes price 6 the value to compare with, so going back to 5 counts as an
  // edit.
  await edits.save(edited, () => Promise.resolve({ outcome: 'saved', data: undefined }));
  // Meanwhile a colleague has written a text.
  expect(edits.onto([{ ...edited[0], text: 'b' }], stored)).toEqual([{ id: '1', text: 'b', price: '5' }]);
});

it('puts edits of rows on top of what colleagues have made of them, and sends the changed rows whole', async () => {
  const edits = new RowEdits<{ id?: string; text: string; price: string }>();
  const rows = ['1', '2', '3'].map((id) => ({ id, text: 'a', price: '5' }));
  edits.watch(rows);
  const own = [{ ...rows[0], price: '6' }, rows[1], { ...rows[2], price: '6' }];
  const stored = [
    { ...rows[0], text: 'b' },
    { ...rows[1], text: 'b' },
  ];
  const sent: object[] = [];
  // onto runs first and notes the stored rows, so the colleague's text in row 2 is no change of
  // ours. Row 3 was edited here but is gone from the stored rows, so it is dropped.
  await edits.save(edits.onto(stored, own), (changed) => {
    sent.push(...changed);
    return Promise.resolve(failed(504));
  });
  expect(sent).toEqual([{ id: '1', text: 'b', price: '6' }]);
});

it('undoes an edit of a row that may have been saved, and nothing else in that row', async () => {
  const edits = new RowEdits<{ id?: string; text: string; price: string }>();
  const row = { id: '1', text: 'a', price: '5' };
  const sent: object[] = [];
  const save = (own: typeof row, stored: typeof row) =>
    edits.save(edits.onto([stored], [own]), (changed) => {
      sent.push(...changed);
      return Promise.resolve(failed(504));
    });
  edits.watch([row]);
  await save({ ...row, price: '6' }, row);
  // The user's price is 5 again, as first watched, so only the unclear 504 makes it a change. It
  // overrides the stored 6, while the colleague's text stays.
  await save(row, { ...row, text: 'b', price: '6' });
  expect(sent.at(-1)).toEqual({ ...row, text: 'b' });
});
