/*
 * Checks the date field from its strict reading of text up to the calendar that it opens. One
 * helper draws the field with a day-first pattern, 5 February 2024 and a limit of 20 February, and
 * returns functions that raise events and read the resulting state. Most cases compare the date
 * and its problem, which change at once, with the message, which waits until typing ends. The last
 * one fixes the clock and loads the user's time zone before the calendar is drawn.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { UserCalendarPreferencesService } from '@/common/Account/Preferences/userCalendarPreferencesService';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { onPhonesAroundTheWorld } from '@/common/Time/testing/deviceZones';
import { readAsWritten } from '@/common/Lists/readAsWritten';
import { asShown } from '@/common/Time/wallClock';
import { DateField } from './dateField';
import { readDate } from './readDate';

// A date is read by position and then written back for comparison. "02/30/2024" rolls over to 1
// March and comes back as "03/01/2024", so it is refused. In "2/9/2024" the month's two characters
// are "2/", which is no number. The "x" row reads as a real day but isn't what the pattern writes.
it.each([
  ['02/29/2024', 'MM/DD/YYYY', '2024-02-29'],
  ['29/02/2024', 'DD/MM/YYYY', '2024-02-29'],
  ['Thu 02/29/2024', 'ddd MM/DD/YYYY', '2024-02-29'],
  ['29/02/2024', 'MM/DD/YYYY', null],
  ['02/30/2024', 'MM/DD/YYYY', null],
  ['2/9/2024', 'MM/DD/YYYY', null],
  ['02/29/2024x', 'MM/DD/YYYY', null],
])('"%s" read as %s is %s', (text, pattern, day) => {
  // The Swedish locale writes a local date as year-month-day, which avoids the shift that a
  // conversion to UTC could bring.
  expect(readDate(text, pattern)?.toLocaleDateString('sv') ?? null).toBe(day);
});

async function showField() {
  const fixture = TestBed.createComponent(DateField);
  const set = async (inputs: object) => {
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
  };
  // The label and the date are required inputs, so they are set before the first drawing is
  // awaited.
  await set({ label: 'Completed', dateFormat: 'DD/MM/YYYY', date: new Date(2024, 1, 5), max: february(20) });
  const host = fixture.nativeElement as HTMLElement;
  const field = host.querySelector('input')!;
  const raise = async (name: string) => {
    field.dispatchEvent(new Event(name));
    await fixture.whenStable();
  };
  const { date, problem } = fixture.componentInstance;
  return {
    field,
    set,
    raise,
    // Reads the signals anew at each call, so one helper serves before and after an event.
    state: () => [date()?.toLocaleDateString('sv') ?? null, problem()],
    error: () => host.querySelector('[role="alert"]')?.textContent,
  };
}

const february = (day: number) => asShown(new Date(2024, 1, day));

// The limit itself is allowed: the 20th passes and the 21st doesn't. A day outside the limits is
// still handed on as the date, whereas unreadable text gives null. An empty field also gives null,
// but without a problem.
it.each([
  ['13/02/2024', '2024-02-13', null, undefined],
  ['20/02/2024', '2024-02-20', null, undefined],
  ['', null, null, undefined],
  ['02/13/2024', null, 'unreadable', 'Enter a valid date as DD/MM/YYYY'],
  ['21/02/2024', '2024-02-21', 'outsideLimits', 'Enter a date up to 20/02/2024'],
])('typing "%s" gives %s and the problem %s, shown on leaving', async (text, day, problem, message) => {
  const { field, raise, state, error } = await showField();
  expect(field.value).toBe('05/02/2024');
  field.value = text;
  await raise('input');
  // The problem is known at the first key, while the message stays away as long as the user is
  // typing.
  expect([...state(), error()]).toEqual([day, problem, undefined]);
  await raise('change');
  await raise('blur');
  // The typed text must survive: for an unreadable entry the date becomes null, and writing that
  // back would empty the field.
  expect([...state(), error(), field.value]).toEqual([day, problem, message, text]);
});

it('checks the date that the screen gave it against limits that arrive later', async () => {
  const { set, state } = await showField();
  // Nothing is typed here. The problem is computed from the date and both limits, so a new minimum
  // alone turns the 5th into a fault.
  await set({ min: february(6) });
  expect(state()).toEqual(['2024-02-05', 'outsideLimits']);
  await set({ date: february(6) });
  expect(state()).toEqual(['2024-02-06', null]);
});

it('takes a day that its screen reads anew each time it is drawn', async () => {
  @Component({
    template: `<sv-date-field label="Due" [date]="dayOf(stored())" />`,
    imports: [DateField],
    changeDetection: ChangeDetectionStrategy.OnPush,
  })
  class Form {
    readonly stored = signal('2024-02-05T00:00:00.000Z');
    /**
     * Makes a new date object at each drawing. The form becomes stable only if the field compares
     * moments rather than objects, and the later change to the 6th must still get through.
     */
    readonly dayOf = (day: string) => readAsWritten(day) ?? null;
  }
  const form = TestBed.createComponent(Form);
  const text = () => (form.nativeElement as HTMLElement).querySelector('input')!.value;
  await form.whenStable();
  expect(text()).toBe('02/05/2024');
  form.componentInstance.stored.set('2024-02-06T00:00:00.000Z');
  await form.whenStable();
  expect(text()).toBe('02/06/2024');
});

onPhonesAroundTheWorld(() => {
  it("rings the day that it is in the user's time zone", async () => {
    // 11:30 UTC on the 20th is 01:30 on the 21st in Kiritimati, 14 hours ahead. Only `Date` is
    // faked, so real timers still run while the test waits.
    vi.useFakeTimers({ toFake: ['Date'], now: Date.parse('2024-02-20T11:30:00Z') });
    const { http } = await startApp();
    const reading = TestBed.inject(UserCalendarPreferencesService).getUserPrefs({ userAccess_id: '61' });
    (await sent(http, '/getUserPrefs')).flush('{"data":{"phpTimeZone":"Pacific/Kiritimati"}}');
    await reading;
    const { field } = await showField();
    field.closest('sv-field')!.querySelector('button')!.click();
    // The calendar lies in an overlay outside the field's element, so it is looked for in the
    // whole document.
    await vi.waitFor(() => expect(document.querySelector('.mat-calendar-body-today')).not.toBeNull());
    expect(document.querySelector('.mat-calendar-body-today')!.textContent.trim()).toBe('21');
    vi.useRealTimers();
  });
});
