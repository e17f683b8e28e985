/*
 * Checks the calls that `Resource` builds and how they end, through a small table service and
 * Angular's fake HTTP backend, so no real server is asked. A typical test starts a call without
 * awaiting it, takes the pending request from the backend, answers it, and only then awaits the
 * result. Later groups cover how a new record is found when the reply doesn't name it, and when a
 * repeated write goes out under the same request key.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { api } from '@/wiring/settings';
import { RequestFailure } from './requestFailure';
import { REQUEST_KEY_HEADER } from './requestKey';
import { Resource } from './resource';

interface TicketCategory {
  id: string;
  userId: string;
  name: string;
}

@Injectable({ providedIn: 'root' })
class TicketCategoryService extends Resource<TicketCategory> {
  constructor() {
    super('Tickets/TicketCategory', ['id', 'userId', 'name']);
  }

  readonly getCategories = this.read<{ userId: string | number; active?: boolean }, TicketCategory[]>(
    'getCategories',
  );
  readonly findCategory = this.record<{ name: string }, TicketCategory>('findCategory');
  readonly renameCategory = this.write<{ id: string; name: string }>('renameCategory', ['id']);
  readonly getNewNumber = this.live<{ userId: string }, number>('getNewNumber');
  /**
   * Declared just like `createCopy`, yet the key tests expect the two to differ: a lost copy keeps
   * its key past a correction, this one doesn't.
   */
  readonly hideAll = this.live<{ userId: string }>('hideAll');
  readonly createCopy = this.live<{ id: string }>('createCopy');
  readonly deleteUnused = this.write<{ userId: string }>('deleteUnused', ['userId']);
}

describe('a table of the server', () => {
  let categories: TicketCategoryService;
  let server: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    categories = TestBed.inject(TicketCategoryService);
    server = TestBed.inject(HttpTestingController);
  });
  // Fails a test that leaves a request unclaimed, so a call that goes out by mistake is noticed.
  afterEach(() => server.verify());

  it('asks with one and the same body, whoever builds it', async () => {
    const answer = categories.getCategories({ userId: 7, active: true });
    const request = server.expectOne(`${api}/Tickets/TicketCategory/getCategories`);
    // Members are sorted, so `active` comes before `userId`, and 7 becomes "7" because the name
    // ends in `Id`.
    expect(request.request.body).toBe('{"active":true,"userId":"7"}');
    // `call` only builds the request; had it sent one, `verify` would find it left over.
    expect(categories.getCategories.call({ active: true, userId: '7' }).body).toBe(request.request.body);
    request.flush('{"data":[{"id":"1"}]}');
    expect(await answer).toEqual([{ id: '1' }]);
  });

  it.each(['null', '[]', '{}'])('has no record where the answer is %s', async (data) => {
    const find = categories.findCategory;
    for (const read of [() => find({ name: 'Misc.' }), () => find.liveOnly({ name: 'Misc.' })]) {
      const record = read();
      server.expectOne(() => true).flush(`{"data":${data}}`);
      expect(await record).toBeNull();
    }
  });

  it("repeats an action's id in the query", () => {
    void categories.renameCategory({ id: '3', name: 'New' });
    // A string is matched against the URL with its query, whereas `request.url` leaves the query
    // out. Together the two checks show that the id travels as a parameter.
    const { request } = server.expectOne(`${api}/Tickets/TicketCategory/renameCategory?id=3`);
    expect(request.url).toBe(`${api}/Tickets/TicketCategory/renameCategory`);
  });

  it('saves the known fields that were given, and the id by which the server leaves the others alone', () => {
    const changes = { name: 'Misc.', colour: 'red' } as Partial<TicketCategory>;
    void categories.save('3', changes);
    void categories.liveOnly.save('3', { ...changes, id: '3' });
    // Both saves go to the same URL, where `expectOne` would fail on finding two.
    const requests = server.match(`${api}/Tickets/TicketCategory/3`);
    expect(requests.map(({ request }) => request.body)).toEqual(Array(2).fill('{"id":"3","name":"Misc."}'));
  });

  // A 2xx counts as saved unless its text starts like JSON or a web page and can't be parsed: `[]`
  // parses and `true` isn't looked into, but `{"data":{"i` breaks off. The heading with status 500
  // holds no JSON message, so the default words are expected.
  it.each([
    ['saved', 200, '{"data":{"id":"3"}}', { outcome: 'saved', data: { id: '3' } }],
    ['answered without content', 204, null, { outcome: 'saved' }],
    ['answered with a list', 200, '[]', { outcome: 'saved' }],
    ['answered with a word', 200, 'true', { outcome: 'saved' }],
    ['cut off', 200, '{"data":{"i', { kind: 'notAnAnswer' }],
    ['cut off in a list', 200, '[{"i', { kind: 'notAnAnswer' }],
    ['refused with words', 422, '{"message":"Name is taken"}', { kind: 'refused', message: 'Name is taken' }],
    ['refused without', 500, '<h1>Oops</h1>', { kind: 'refused', message: 'The server refused the request' }],
    ['a Wi-Fi sign-in page', 200, '<html>Welcome</html>', { kind: 'notAnAnswer' }],
  ])('ends a save that is %s', async (_case, status, body, expected) => {
    const save = categories.renameCategory({ id: '3', name: 'New' });
    server.expectOne(() => true).flush(body, { status, statusText: 'x' });
    const result = await save;
    // A failed write resolves with its failure instead of rejecting, so one table can hold both
    // endings.
    expect(result.outcome === 'failed' ? result.failure : result).toMatchObject(expected);
  });

  describe('whose reply need not name a new record', () => {
    const spills = { userId: '7', name: 'Spills' };
    // Rows 8 and 9 hold the added values, 10 has another name. The search must give '9', which is
    // neither the first match nor simply the last row.
    const rows = [
      { ...spills, id: 8 },
      { ...spills, id: '9' },
      { ...spills, id: 10, name: 'Leaks' },
    ];
    const reply = (body: string | null, status = 200) =>
      server.expectOne(() => true).flush(body, { status, statusText: 'x' });

    it('has made it whatever comes back', async () => {
      const added = categories.liveOnly.add(spills);
      reply('{"data":true}');
      expect((await added).outcome).toBe('saved');
    });

    // The addition itself gets a 200 each time; only the reply of the list varies. A 404 there
    // leaves it saved without data, a 503 makes it failed.
    it.each([
      ['the last with its values', 200, JSON.stringify({ data: rows }), { data: rows[1] }],
      ['nothing where it is not listed', 200, '{"data":null}', { outcome: 'saved', data: undefined }],
      ['nothing in a list that is refused', 404, '{}', { outcome: 'saved', data: undefined }],
      ['an unclear ending when the list can’t be read', 503, '', { outcome: 'failed' }],
    ])('looks for it in its list, and gives %s', async (_, status, list, expected) => {
      const added = categories.liveOnly.addTo(() => categories.getCategories({ userId: 7 }), spills);
      reply('{"data":1}');
      // The list is asked for only after the reply to the addition was handled. Until then
      // `expectOne` throws, and `waitFor` tries again.
      await vi.waitFor(() => reply(list, status));
      expect(await added).toMatchObject(expected);
    });
  });

  describe('and a write that the user tries again', () => {
    const add = () => categories.create({ name: 'Spills' });
    afterEach(() => vi.useRealTimers());

    /** Gives the key that it went out with. */
    async function keyOf(write: Promise<unknown>, status = 200, body = '{"data":{"id":"3"}}') {
      const request = server.expectOne(() => true);
      if (status) request.flush(body, { status, statusText: 'x' });
      else request.error(new ProgressEvent('error'));
      // The ending decides whether the key is kept, so it has to be in before the next attempt
      // starts.
      await write;
      return request.request.headers.get(REQUEST_KEY_HEADER);
    }

    // The key is kept where the record may exist unknown to the client: no reply, a 504, a broken
    // text, or a reply without an id. A 422 and a reply with an id are clear endings. The second
    // attempt succeeds in each row, so the third has a new key.
    it.each([
      [0, '', true],
      [504, '', true],
      [200, '{"data":{"i', true],
      [200, '{"data":{}}', true],
      [422, '{}', false],
      [200, '{"data":{"id":"3"}}', false],
    ])('after status %i %s keeps its key: %s', async (status, body, isKept) => {
      const [first, second, third] = [
        await keyOf(add(), status, body),
        await keyOf(add()),
        await keyOf(add()),
      ];
      expect([first === second, second === third]).toEqual([isKept, false]);
    });

    const hide = () => categories.hideAll({ userId: '7' });
    const copy = () => categories.createCopy({ id: '3' });
    const remove = () => categories.remove('3');
    const clear = () => categories.deleteUnused({ userId: '7' });
    const rename = (name = 'New') => categories.renameCategory({ id: '3', name });
    const sendQueued = () => categories.liveOnly.save('3', { name: 'Old' }, { key: 'queued' });

    // A known key is answered as before, without making the change again. Had a lost addition
    // arrived and been deleted since, repeating it under its old key would add nothing; likewise,
    // values set again after a correction would not be applied. Changes that don't touch each
    // other in this way leave the key alone.
    it.each([
      ['an addition', 'another one', true, add, () => categories.create({ name: 'Leaks' })],
      ['an addition', 'a correction', true, add, () => rename()],
      ['an addition', 'a deletion', false, add, remove],
      ['an addition', 'an action that deletes', false, add, clear],
      ['a copy', 'a correction', true, copy, () => rename()],
      ['a deletion', 'another one', true, remove, () => categories.remove('4')],
      ['an action that deletes', 'nothing else', true, clear, undefined],
      ['an action that deletes', 'an addition', false, clear, add],
      ['what may set values', 'a correction', false, hide, () => rename()],
      ['what may set values', 'a correction from the queue', false, hide, sendQueued],
      ['what may set values', 'an addition', true, hide, add],
      ['what sets values', 'nothing else', false, rename, undefined],
    ])('keeps the key of %s past %s: %s', async (_kept, _newer, isKept, write, newer) => {
      const lost = await keyOf(write(), 0);
      if (newer) await keyOf(newer());
      expect((await keyOf(write())) === lost).toBe(isKept);
    });

    it('keeps no key for long', async () => {
      const number = () => categories.getNewNumber({ userId: '1' });
      const yesterday = await keyOf(number(), 0);
      // Lost once more, so the key is still held when the clock moves on; a success here would end
      // it and prove nothing about its age.
      expect(await keyOf(number(), 0)).toBe(yesterday);
      vi.setSystemTime(Date.now() + 86_400_000);
      expect(await keyOf(number())).not.toBe(yesterday);
    });
  });

  it('tells a lost connection from a refusal', async () => {
    const read = categories.get('3');
    server.expectOne(`${api}/Tickets/TicketCategory/3`).error(new ProgressEvent('error'));
    await expect(read).rejects.toMatchObject({ kind: 'notReached' });
  });

  it('never deletes without an id', () => {
    // Throws at once instead of giving a rejected promise, and `verify` shows that nothing was
    // sent.
    expect(() => categories.remove('')).toThrow(RequestFailure);
  });
});
