/*
 * Tests how follow-up schedules are written and how the lists of a bid behave without a signal.
 * The first tests turn a stored row into a screen's schedule and back, looking at the dates above
 * all. The last one runs schedules and templates together against a fake server, first with a
 * signal and then without.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { onPhonesAroundTheWorld } from '@/common/Time/testing/deviceZones';
import { asShown } from '@/common/Time/wallClock';
import { openTestSql } from '@/device/testing/openTestSql';
import { FakeServer, setSignal, startApp as startPhone } from '@/offline/testing/fakePhone';
import { newSchedule, toSchedule, type FollowUp } from './followUp';
import { FollowUpPrefsService } from './followUpPrefsService';
import { FollowUpsService } from './followUpsService';

const row: FollowUp = {
  id: '5',
  reportId: '501',
  followUpType: 'first',
  selected: '1',
  sendDate: '2024-05-20T00:00:00.000Z',
  autoSend: '0',
  remind: '1',
  // A clock in New York skips this hour.
  remindDate: '2024-03-10T02:30:00.000Z',
  remindEmail: null,
  remindText: '5035550142',
  remindByText: '1',
  remindByEmail: '1',
  useSecondaryBuilding: '1',
};

onPhonesAroundTheWorld(() => {
  it('saves a schedule as it was read, with the same day and the same moment', async () => {
    const { http } = await startApp();
    const service = TestBed.inject(FollowUpsService);
    void service.save('5', service.prepInfoForSave(toSchedule(row)));
    const request = await sent(http, '/Janitorial/FollowUps/5');
    // `remindByEmail` is "1" in the row but absent here, because another call stores it. The null
    // `remindEmail` has become an empty text.
    expect(JSON.parse(request.request.body as string)).toEqual({
      id: '5',
      selected: '1',
      sendDate: '2024/05/20 00:00:00',
      autoSend: '0',
      remind: '1',
      remindDate: '2024/03/10 02:30:00',
      remindEmail: '',
      remindText: '5035550142',
      remindByText: '1',
      useSecondaryBuilding: '1',
    });
  });
});

it('writes an empty text for a date that was cleared, and the day that was picked', async () => {
  await startApp();
  const service = TestBed.inject(FollowUpsService);
  expect(service.prepInfoForSave(newSchedule)).toMatchObject({ sendDate: '', remindDate: '' });
  // Month 4 is May. The time of 23:59 is dropped, so a late hour can't push the day to the 21st.
  const sendDate = asShown(new Date(2024, 4, 20, 23, 59));
  expect(service.prepInfoForSave({ ...newSchedule, sendDate }).sendDate).toBe('2024/05/20 00:00:00');
  expect([service.mapTitle('first'), service.mapTitle('fourth')]).toEqual(['1st Follow-up', undefined]);
});

it('shows without a signal what was made and removed since a bid was opened', async () => {
  const server = new FakeServer();
  startPhone(openTestSql(), server);
  const [schedules, templates] = [TestBed.inject(FollowUpsService), TestBed.inject(FollowUpPrefsService)];
  const read = async (reportId: string) => {
    const rows = [
      ...(await schedules.getFollowUps({ reportId })),
      ...(await templates.getBidPrefs({ userAccessId: '61', reportId })),
    ];
    return rows.map(({ id, followUpType }) => `${id} ${followUpType}`);
  };
  const empty = { reply: '{"data":[]}' };
  // Requests that mention `followUpType`, such as the two creations, reach the server; the others
  // get an empty list. What shows up later therefore can't come from these reads.
  server.trouble = (_, body) => (body.includes('followUpType') ? undefined : empty);
  // Both bids are read while there is a signal, so that the phone has a list of each to fall back
  // on.
  for (const bid of ['501', '502']) expect(await read(bid)).toEqual([]);
  const first = { reportId: '501', followUpType: 'first' } as const;
  await schedules.liveOnly.create({ ...first, selected: '0' });
  await templates.liveOnly.create({ ...first, userAccessId: '61' });

  setSignal(server, false);
  // The schedule has id 1 and the template id 2, in the order `read` joins them. Bid 502 stays
  // empty: a new row must show up under its own bid alone.
  expect([await read('501'), await read('502')]).toEqual([['1 first', '2 first'], []]);
  // Removed while the signal is still off, so the lists have to empty without an answer from the
  // server.
  await templates.removeAllFollowUpPrefsByReportId({ reportId: '501' });
  await schedules.removeAllFollowUpsByReportId({ reportId: '501' });
  expect(await read('501')).toEqual([]);
});
