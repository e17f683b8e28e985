import { TestBed } from '@angular/core/testing';
import { openTestSql } from '@/device/testing/openTestSql';
import { FakeServer, sendQueue, setSignal, startApp } from '@/offline/testing/fakePhone';
import { TaskKinds } from './taskKinds';

it("keeps an inspection's status and its entry without a signal, and sends each once", async () => {
  const server = new FakeServer();
  startApp(await openTestSql(), server);
  const kind = TestBed.inject(TaskKinds).of('Inspection');
  setSignal(server, false);
  expect(await kind.saveStatus('5', 'Skipped', null)).toEqual({ outcome: 'queued' });
  const { date } = await kind.addStatusEntry('5', 'Skipped');

  setSignal(server, true);
  await sendQueue();
  expect(server.made.map((body) => JSON.parse(body))).toMatchObject([
    { id: '5', inspectionStatus: 'Skipped' },
    { inspectionId: '5', historyType: 'skipped', date: new Date(date).toISOString() },
  ]);
});
