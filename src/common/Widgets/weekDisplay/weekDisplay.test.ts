/*
 * Checks the week calculation alone, then the rendered strip, where a tap must either move the
 * mark and send the event or, when refused, do neither. Every strip test builds its own component
 * through one helper. Days are found by their accessible label, so the labels are part of what is
 * tested.
 */
import { TestBed } from '@angular/core/testing';
import { asShown } from '@/common/Time/wallClock';
import { AppEvents } from '@/common/Utils/appEvents';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { shownDialog } from '@/testing/dialogs';
import { mobileAppConst } from '@/wiring/storageKeys';
import { WeekDisplay } from './weekDisplay';
import { weekOf } from './weekOf';

// Months count from zero: the last case is Thursday 29 February 2024, so four days back gives the
// 25th and two days on gives 2 March.
it.each([
  ['a Sunday', new Date(2024, 2, 10, 9, 30), 10, 16],
  ['a Saturday', new Date(2024, 2, 16, 9, 30), 10, 16],
  ['the end of a month', new Date(2024, 1, 29, 23, 59), 25, 2],
])('the week of %s runs from Sunday to Saturday at the same time of day', (_name, date, first, last) => {
  const week = weekOf(asShown(date));
  expect([week[0].getDate(), week[6].getDate()]).toEqual([first, last]);
  // The first eight characters are the clock time without the zone, whose offset may change within
  // a week. Seven equal times collapse to one entry in the set.
  expect(new Set(week.map((day) => day.toTimeString().slice(0, 8)))).toEqual(
    new Set([date.toTimeString().slice(0, 8)]),
  );
});

describe('week strip', () => {
  async function strip() {
    const fixture = TestBed.createComponent(WeekDisplay);
    fixture.componentRef.setInput('selectedDate', new Date(2024, 4, 15, 7, 45));
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    const pick = async (label: string) => {
      element.querySelector<HTMLButtonElement>(`[aria-label="${label}"]`)!.click();
      await fixture.whenStable();
    };
    const marked = () => element.querySelector('[aria-current]')?.getAttribute('aria-label');
    const heard = vi.fn();
    TestBed.inject(AppEvents).on('selectedDate', heard);
    return { pick, marked, heard };
  }

  it('sends the day tapped with the time of day of the old date', async () => {
    const { pick, marked, heard } = await strip();
    await pick('Thu May 16 2024');
    expect(heard).toHaveBeenCalledWith(new Date(2024, 4, 16, 7, 45));
    expect(marked()).toBe('Thu May 16 2024');
  });

  it('changes nothing in the phone app without a connection', async () => {
    TestBed.inject(LocalStorageService).set(mobileAppConst, 'Y');
    const { pick, marked, heard } = await strip();
    await pick('Thu May 16 2024');
    // The dialog shows that the tap was refused, so the missing event is not merely a late one.
    await shownDialog('Need internet connection');
    expect(heard).not.toHaveBeenCalled();
    expect(marked()).toBe('Wed May 15 2024');
  });
});
