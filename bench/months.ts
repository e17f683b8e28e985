// What months of work leave on the phone, and how much that slows it down. README.md says what the figures mean.
import '@angular/compiler';
import { report } from './support/figures.ts';
import { runs, slowDown } from './support/startBench.ts';

const lengths = (process.env['DAYS'] ?? '20,60,200').split(',').map(Number);

interface Sql {
  execute(sql: string): Promise<{ rows: Record<string, number>[] }>;
}

// The app's services and the real SQL run in Node: a browser would take hours for as many requests.
const { JSDOM } = (await import(String('jsdom'))) as {
  JSDOM: new (html: string, options: { url: string }) => { window: typeof globalThis };
};
const { window } = new JSDOM('', { url: 'http://localhost/' });
for (const name of ['window', 'document', 'location', 'localStorage', 'sessionStorage'] as const)
  Object.defineProperty(globalThis, name, { value: window[name] });
globalThis.addEventListener = window.addEventListener.bind(window);
const { TestBed } = await import('@angular/core/testing');
const { BrowserTestingModule, platformBrowserTesting } = await import('@angular/platform-browser/testing');
TestBed.initTestEnvironment(BrowserTestingModule, platformBrowserTesting());

// By variables: this folder's compiler doesn't know the import paths of the app.
const [sqlPath, workPath] = ['device/testing/openTestSql', 'domain/Sync/testing/workDays'].map(
  (file) => `../src/${file}.ts`,
);
const { openTestSql } = (await import(sqlPath)) as { openTestSql: () => Sql };
const { startWork, workOneDay, openTicketOf } = (await import(workPath)) as {
  startWork: (sql: Sql) => void;
  workOneDay: (day: number) => Promise<void>;
  openTicketOf: (day: number, nth: number, hasSignal: boolean) => Promise<unknown>;
};

const sql = openTestSql();
startWork(sql);
let day = 0;
for (const [nth, length] of lengths.entries()) {
  while (day < length) await workOneDay(++day);
  const left = {
    notes: await figure('SELECT count(*) FROM TakenChanges'),
    'file (MB)':
      (await figure('SELECT page_count * page_size FROM pragma_page_count, pragma_page_size')) / 1e6,
  };
  const results: Record<string, number>[] = [];
  while (results.length < runs) {
    const open = (hasSignal: boolean) => openTicketOf(results.length + 1, nth, hasSignal);
    results.push({
      ...left,
      // Four reads each. Node isn't slowed down.
      'a read without a signal (ms)': (slowDown * (await time(() => open(false)))) / 4,
      'a read with one, until the database rests (ms)': (slowDown * (await time(() => open(true)))) / 4,
    });
  }
  report(`${length} working days`, results);
}

async function figure(query: string): Promise<number> {
  return Object.values((await sql.execute(query)).rows[0])[0];
}

/** Processor time, which depends little on what else the machine does. */
async function time(work: () => Promise<unknown>): Promise<number> {
  const start = process.cpuUsage();
  await work();
  await new Promise((resolve) => setImmediate(resolve));
  await sql.execute('SELECT 1');
  const { user, system } = process.cpuUsage(start);
  return (user + system) / 1000;
}
