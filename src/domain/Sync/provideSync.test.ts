/*
 * Compares two lists of paths: those that a text search finds in the app's sources, and those
 * declared to `WholeBodies` by the time the replay is prepared. The search also finds services
 * that nothing has created yet, which is the case that has to fail here.
 */
import { TestBed } from '@angular/core/testing';
import { WholeBodies } from '@/common/Requests/wholeBodies';
import { openTestSql } from '@/device/testing/openTestSql';
import { PREPARE_REPLAY } from '@/offline/prepareReplay';
import { FakeServer, startApp } from '@/offline/testing/fakePhone';
import { api } from '@/wiring/settings';
import { provideSync } from './provideSync';

const { readdirSync, readFileSync } = process.getBuiltinModule('node:fs');

/** The paths of the actions in the app's code that are declared with `writeWhole`, or with `writeRows`, which uses it. */
function wholeActions(): string[] {
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' });
  const code = files.filter((file) => /(?<!\.test)\.ts$/.test(file));
  return code.flatMap((file) => {
    // `[^(]*` skips type arguments before the bracket. Only a path in single quotes as the first
    // argument is found.
    const declared = readFileSync(`src/${file}`, 'utf8').matchAll(
      /this\.write(?:Whole|Rows)\b[^(]*\(\s*'([^']+)'/g,
    );
    return [...declared].map(([, path]) => path);
  });
}

it('has every action declared whose body is made whole, before the queue goes out after a restart', async () => {
  // Spied on before the app starts, so that declarations made while services are constructed are
  // counted.
  const declare = vi.spyOn(WholeBodies.prototype, 'declare');
  startApp(openTestSql(), new FakeServer(), { providers: [provideSync()] });
  await TestBed.inject(PREPARE_REPLAY)(`${api}/Any/action`, '{}');
  const declared = declare.mock.calls.map(([path]) => path);
  const missing = wholeActions().filter((path) => !declared.includes(path));
  expect(missing, 'provideSync.ts has to make the services that declare these').toEqual([]);
});
