import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import type { EmployeeAlertView } from '@/domain/Alerts/employeeAlert';
import { EmployeeAlertStatusService } from '@/domain/Alerts/employeeAlertStatusService';
import type { SessionUser } from '@/wiring/sessionUser';
import { alertFilterConst, userConst } from '@/wiring/storageKeys';
import { AlertGroups } from './alertGroups';

interface Asked {
  start: number;
  end: number;
}

/** The server's days, the latest first, as "2024-03-31" and so on backwards. */
const daysOf = (count: number) =>
  Array.from({ length: count }, (_, at) => ({
    date: new Date(Date.UTC(2024, 2, 31 - at)).toISOString(),
    rowNum: at + 1,
  }));

function start(days: { date: string; rowNum: number }[], saved?: object) {
  const server = {
    days,
    asked: [] as string[],
    delays: [] as Promise<void>[],
    alerts: [{ id: '1' }],
    whileAsked: () => {},
  };
  const getDateHeaders = async ({ start, end }: Asked) => {
    server.asked.push(`${start}-${end}`);
    const answer = server.days.slice(start - 1, end);
    await server.delays.shift();
    return answer;
  };
  const getAlertsForDate = async () => {
    server.whileAsked();
    return server.alerts as EmployeeAlertView[];
  };
  TestBed.configureTestingModule({
    providers: [
      AlertGroups,
      { provide: EmployeeAlertStatusService, useValue: { getDateHeaders, getAlertsForDate } },
    ],
  });
  const storage = TestBed.inject(LocalStorageService);
  storage.set(userConst, { userAccessId: '61', userid: '41' } as SessionUser);
  if (saved) storage.set(alertFilterConst, { filters: {}, ...saved });
  const list = TestBed.inject(AlertGroups);
  const names = () => list.groups().map(({ name }) => name);
  return { list, server, names };
}

/** Holds the next answer back until it is called. */
function holdBack({ delays }: { delays: Promise<void>[] }): () => void {
  let release!: () => void;
  delays.push(new Promise((resolve) => (release = resolve)));
  return release;
}

it.each([
  [25, ['1-10', '11-20', '21-30']],
  [10, ['1-10', '11-20']],
])('asks for %i days a page at a time and then no more', async (count, asked) => {
  const { list, server, names } = start(daysOf(count));
  await list.start('MM/DD/YYYY');
  for (let page = 0; page < 5; page++) await list.nextPage();
  expect(server.asked).toEqual(asked);
  expect(names()).toHaveLength(count);
  expect(names()[0]).toBe('Sun, Mar 31, 2024');
});

it('comes back with the days that it had and one more page', async () => {
  const { list, server } = start(daysOf(40), { headerCount: 20 });
  await list.start('MM/DD/YYYY');
  await list.nextPage();
  expect(server.asked).toEqual(['1-30', '31-40']);
});

it('comes back without a signal to the page that is known, and loads by itself after a failure', async () => {
  const { list, server } = start(daysOf(40), { headerCount: 20 });
  const fail = () => server.delays.push(Promise.reject(new Error('not cached')));
  fail();
  await list.start('MM/DD/YYYY');
  expect(server.asked).toEqual(['1-30', '1-10']);
  expect(list.state()).toBe('filled');

  fail();
  await list.reload();
  expect(list.state()).toBe('failed');
  await list.refresh();
  expect(list.state()).toBe('filled');
});

it('keeps what the user changes during a refresh', async () => {
  const { list, server } = start(daysOf(1));
  await list.start('MM/DD/YYYY');
  const [day] = list.groups();
  day.markLoaded();
  server.whileAsked = () => day.items.set([]);
  await list.refresh();
  expect(day.items()).toEqual([]);
});

it('drops what was asked before a reload, however late it comes', async () => {
  const { list, server, names } = start(daysOf(15));
  await list.start('MM/DD/YYYY');
  const release = holdBack(server);
  const page = list.nextPage();
  server.days = daysOf(2);
  await list.reload();
  release();
  await page;
  expect(names()).toHaveLength(2);
});

it('refreshes the latest days in place', async () => {
  const { list, server, names } = start(daysOf(25));
  await list.start('MM/DD/YYYY');
  await list.nextPage();
  const [first] = list.groups();
  first.markLoaded();
  server.days = [{ date: '2024-04-01T00:00:00.000Z', rowNum: 1 }, ...server.days.toSpliced(3, 1)];
  await list.refresh();

  expect(names().slice(0, 2)).toEqual(['Mon, Apr 1, 2024', 'Sun, Mar 31, 2024']);
  expect(names()).not.toContain('Thu, Mar 28, 2024');
  expect(list.groups()[1]).toBe(first);
  expect(first.items()).toEqual(server.alerts);
  await list.nextPage();
  expect(new Set(names()).size).toBe(25);
});
