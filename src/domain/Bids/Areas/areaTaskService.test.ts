/*
 * Checks that writes which set the same values reach the server in the order in which the user
 * made them. Each case takes an older and a newer write, queues one or both without a signal, and
 * lets a fake server refuse or accept them. What counts is `server.addresses`, the requests that
 * were tried, and `server.made`, those that were carried out. The server, the database and the
 * services are new for every test, so no queue is left over from another.
 */
import { HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import type { SaveResult } from '@/common/Requests/saveResult';
import { openTestSql } from '@/device/testing/openTestSql';
import { FakeServer, sendQueue, setSignal, startApp } from '@/offline/testing/fakePhone';
import { AreaService } from './areaService';
import { AreaTaskService } from './areaTaskService';

interface Services {
  tasks: AreaTaskService;
  areas: AreaService;
}
/**
 * A function of the services rather than a call, since the tables of cases are built before
 * `beforeEach` has made any services.
 */
type Write = (services: Services) => Promise<SaveResult<unknown>>;

const ofTasks = { db: 'Janitorial', table: 'Users_taskstoarea' };
const ofRooms = { db: 'Janitorial', table: 'Users_areaRoom' };
const taskFrequency: Write = ({ tasks }) =>
  tasks.updateFrequency({ ...ofTasks, id: '77', userfrequencyid: '2', reportId: '501' });
const resetTasks: Write = ({ tasks }) => tasks.resetUserFreq({ table: ofTasks.table, user_areaid: '5' });
const difficulty: Write = ({ tasks }) => tasks.updateAreaDifficulty({ areaid: '5', density: 'heavy' });
/**
 * `item(3)` and `item(7)` name the same item in the same area and differ only in the quantity, so
 * the later one has to win.
 */
const item =
  (quantity: number): Write =>
  ({ tasks }) =>
    tasks.addItemAngular({
      data: {
        user_itemstoarea__itemid: '9',
        user_itemstoarea__userqty: quantity,
        user_itemstoarea__user_areaid: '5',
      },
    });

class RoomServer extends FakeServer {
  /**
   * Saving stored room 3 makes `saveRoom` read the rooms of its area, so that read needs a row
   * with this key. It is answered here without reaching `FakeServer.answer`.
   */
  override async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    const isRead = request.url.endsWith('/getRooms_byArea');
    return isRead ? new HttpResponse({ body: '{"data":[{"roomid":"3"}]}' }) : super.answer(request);
  }
}

let server: FakeServer;
let services: Services;
beforeEach(() => {
  server = new RoomServer();
  startApp(openTestSql(), server);
  services = { tasks: TestBed.inject(AreaTaskService), areas: TestBed.inject(AreaService) };
});

/**
 * Awaits the writes one by one, so their order in the queue is the order of the arguments.
 */
async function queue(...writes: Write[]): Promise<void> {
  setSignal(server, false);
  for (const write of writes) expect(await write(services)).toEqual({ outcome: 'queued' });
  setSignal(server, true);
}

it.each<[string, Write, Write]>([
  ['the reset of its area’s frequencies', resetTasks, taskFrequency],
  ['the frequency of a task', taskFrequency, resetTasks],
  [
    'the reset of the items’ frequencies',
    ({ tasks }) => tasks.resetUserFreq({ table: 'Users_taskstoitems', userAreaId: '5' }),
    ({ tasks }) =>
      tasks.updateTaskItemFrequency({
        db: 'Janitorial',
        table: 'Users_tasks',
        type: 'item',
        data: { id: '7', userfrequencyid: '2', reportid: '501' },
      }),
  ],
  [
    'the wording for all areas',
    ({ tasks }) =>
      tasks.setAllTaskDesc({ table: ofTasks.table, reportId: '501', userTaskId: '4', taskDesc: 'All' }),
    ({ tasks }) => tasks.setTaskDesc({ table: ofTasks.table, id: '77', taskDesc: 'This' }),
  ],
  [
    'the difficulty of its area',
    difficulty,
    ({ areas }) =>
      areas.saveRoom(
        { ...ofRooms, roomInfo: { roomid: '3', density: 'light' } },
        { shown: {}, asked: { areaId: '5' } },
      ),
  ],
  [
    'the difficulty of an area that gets a room',
    difficulty,
    ({ areas }) => areas.addMeasurementToRoom({ ...ofRooms, measurementInfo: { density: 'light' } }),
  ],
  ['the first number of an item', item(3), item(7)],
])('sends what sets the same values after %s', async (_, older, newer) => {
  await queue(older, newer);
  server.trouble = () => 502;
  await sendQueue();
  const [first] = server.addresses;
  // Comparing the whole list with its own first entry proves that exactly one request was tried:
  // the newer write didn't overtake the older one that failed.
  expect(server.addresses).toEqual([first]);
  server.trouble = () => undefined;
  await sendQueue('quiet');
  expect(server.made.length).toBe(2);
  // Entry 0 is the failed attempt, so entry 1 is the first one after the trouble ended. It must be
  // the older write again, with the newer one behind it.
  expect(server.addresses[1]).toBe(first);
});

it.each([
  [resetTasks, taskFrequency],
  [taskFrequency, resetTasks],
])('with a signal sends ahead what waits and sets the same values', async (older, newer) => {
  await queue(older);
  expect(await newer(services)).toMatchObject({ outcome: 'saved' });
  // Two requests carried out means that the queued write was sent too, although only the newer one
  // was called with a signal.
  expect(server.made.length).toBe(2);
});

it('keeps the last number of an item whose first one was set aside', async () => {
  await queue(item(3));
  server.trouble = () => 500;
  // Three syncs that end in a 500 are what sets the write aside.
  for (let sync = 0; sync < 3; sync++) await sendQueue();
  server.trouble = () => undefined;
  await item(7)(services);
  await sendQueue();
  expect(server.made.join()).toContain('"user_itemstoarea__userqty":7');
  // Just one request got through, the one with 7. The quantity 3 must not follow later, as it
  // would replace the newer number.
  expect(server.made.length).toBe(1);
});
