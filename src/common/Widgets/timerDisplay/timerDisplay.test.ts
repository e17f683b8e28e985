/*
 * Checks how elapsed milliseconds become text, then drives the component under fake timers from
 * start, through a screen change, to `stop`. The router's transition service is a stub that only
 * captures the hook, so the test itself plays the screen change. Both helpers run change detection
 * before they read the text.
 */
import { TestBed } from '@angular/core/testing';
import { TransitionService } from '@uirouter/angular';
import { TimerDisplay } from './timerDisplay';
import { timerText } from './timerText';

const minutes = (count: number) => count * 60_000;

it.each([
  [0, '0 min...'],
  [minutes(60) - 1000, '59 min...'],
  [minutes(60), '1 hr 0 min...'],
  [minutes(125), '2 hrs 5 min...'],
  [minutes(60 * 26), '26 hrs 0 min...'],
])('%s ms are "%s"', (time, text) => expect(timerText(time)).toBe(text));

it('the timer counts from the time elapsed until it is stopped or the screen changes', () => {
  vi.useFakeTimers();
  let changeScreen = () => undefined as void;
  const onSuccess = (_: object, hook: () => void) => {
    changeScreen = hook;
    return () => undefined;
  };
  TestBed.configureTestingModule({ providers: [{ provide: TransitionService, useValue: { onSuccess } }] });
  const fixture = TestBed.createComponent(TimerDisplay);
  const set = (name: string, value: unknown) => {
    fixture.componentRef.setInput(name, value);
    fixture.detectChanges();
    return text();
  };
  const text = () => {
    fixture.detectChanges();
    return fixture.nativeElement.textContent;
  };

  // 58 minutes plus two one-minute ticks make 60, which crosses into the hour form.
  set('startTime', minutes(58));
  set('start', true);
  vi.advanceTimersByTime(minutes(2));
  expect(text()).toBe('1 hr 0 min...');

  // The hook ends the interval but leaves the text as it was.
  changeScreen();
  vi.advanceTimersByTime(minutes(2));
  expect(text()).toBe('1 hr 0 min...');

  expect(set('stop', true)).toBe('0 min...');
  vi.useRealTimers();
});
