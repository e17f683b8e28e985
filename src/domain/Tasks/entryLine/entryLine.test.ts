/*
 * Renders a time line entry and checks the dates in its text, for a user in Los Angeles whose
 * phone may be set to another zone. Both the schedule's day and the entry's moment must follow the
 * user's preference.
 */
import { TestBed } from '@angular/core/testing';
import { onPhonesAroundTheWorld } from '@/common/Time/testing/deviceZones';
import { EntryLine, type LineEntry } from './entryLine';

async function lineOf(entry: Partial<LineEntry>, timezonePref: string): Promise<string> {
  const fixture = TestBed.createComponent(EntryLine);
  fixture.componentRef.setInput('entry', { date: '2026-12-20T18:00:00.000Z', comment: null, ...entry });
  fixture.componentRef.setInput('type', 'created');
  fixture.componentRef.setInput('prefs', { datePref: 'MM/DD/YYYY', timezonePref });
  await fixture.whenStable();
  return (fixture.nativeElement as HTMLElement).textContent;
}

const losAngeles = 'America/Los_Angeles';

onPhonesAroundTheWorld(() => {
  // 05:00 UTC on the 28th is 21:00 on the 27th in Los Angeles. Without a start time the day is
  // taken as written and isn't shifted.
  it.each([
    ['the evening of its start', '2026-12-28T00:00:00.000Z', '2026-12-28T05:00:00.000Z', '12/27/2026'],
    ['a start that its day tells too', '2026-12-28T05:00:00.000Z', '2026-12-28T05:00:00.000Z', '12/27/2026'],
    ['any time of a day', '2026-12-28T00:00:00.000Z', null, '12/28/2026'],
  ])('shows the day of a schedule for %s', async (_, scheduledDate, startTime, day) => {
    expect(await lineOf({ scheduledDate, startTime }, losAngeles)).toContain(`(schedule ${day})`);
  });

  // 02:30 on 31 March 2024 doesn't exist in Central Europe, so a detour through the device's local
  // time would move it by an hour.
  it.each([
    ['2024-03-31T09:30:00.000Z', '03/31/2024 02:30 AM'],
    ['2024-09-29T09:30:00.000Z', '09/29/2024 02:30 AM'],
    ['2024-03-31T06:20:00.000Z', '03/30/2024 11:20 PM'],
  ])('shows %s as %s, which one of the phones skips', async (date, text) => {
    expect(await lineOf({ date }, losAngeles)).toContain(text);
  });
});
