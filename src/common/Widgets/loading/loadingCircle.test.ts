/*
 * Takes one spinner through a save on a fake clock, from idle to circle to check mark and back to
 * nothing, reading each state from the rendered element.
 */
import { TestBed } from '@angular/core/testing';
import { AppEvents } from '@/common/Utils/appEvents';
import { LoadingCircle } from './loadingCircle';

afterEach(() => vi.useRealTimers());

it('a quick save turns for half a second, and its check mark stays until it is reset', () => {
  vi.useFakeTimers();
  const fixture = TestBed.createComponent(LoadingCircle);
  const element = fixture.nativeElement as HTMLElement;
  // Time passes before the inputs change, and the rendering comes last, so the result is what
  // shows after both.
  const shownAfter = (time: number, inputs: Record<string, boolean> = {}) => {
    vi.advanceTimersByTime(time);
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    fixture.detectChanges();
    return element.querySelector('.circle') ? 'circle' : element.querySelector('sv-icon') && 'check';
  };
  expect(shownAfter(0, { hasTimer: true, hasCheckmark: true })).toBeNull();
  expect(shownAfter(0, { loading: true })).toBe('circle');
  expect(shownAfter(100, { loading: false })).toBe('circle');
  // 100 and 400 ms make up the 500 that the timer runs from the start of loading.
  expect(shownAfter(400)).toBe('check');
  TestBed.inject(AppEvents).emit('svLoadingCircleReset');
  expect(shownAfter(0)).toBeNull();
});
