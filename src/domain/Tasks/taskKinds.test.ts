import { TestBed } from '@angular/core/testing';
import { openTestSql } from '@/device/testing/openTestSql';
import { FakeServer, sendQueue, setSignal, startApp } from '@/offline/testing/fakePhone';
import { InspectionOfflineDBService } from '@/domain/Inspections/offline/inspectionOfflineDBService';
import { TaskKinds } from './taskKinds';

it("keeps an inspection's status and its entry without a signal", async () => {
  const server = new FakeServer();
  startApp(await openTestSql(), server);
  const kind = TestBed.inject(TaskKinds).of('Inspection');
  setSignal(server, false);
  expect(await kind.saveStatus('5', 'Skipped', null)).toEqual({ outcome: 'queued' });
  expect(await kind.addStatusEntry('5', 'Skipped')).toMatchObject({
    historyType: 'skipped',
    localHistoryId: 1,
  });
  const waiting = await TestBed.inject(InspectionOfflineDBService).getHistory('5');
  expect(waiting.entries).toMatchObject([{ inspectionId: '5', historyType: 'skipped' }]);

  setSignal(server, true);
  await sendQueue();
  expect(server.made.map((body) => JSON.parse(body))).toMatchObject([
    { id: '5', inspectionStatus: 'Skipped' },
  ]);
});
