/*
 * Scrolls a `LineWindow` over 400 lines in steps of 37 px and checks after each step that the
 * drawn lines cover the view and its margins.
 */
import { ElementRef, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LineWindow } from './lineWindow';

it('draws the lines in view and 500 px around them, and hardly more, though some are lower than others', () => {
  const element = document.createElement('div');
  Object.defineProperty(element, 'clientHeight', { value: 700 });
  const heights = Array.from({ length: 400 }, (_, at) => (at % 20 ? 72 : 44));
  const window = TestBed.runInInjectionContext(
    () => new LineWindow(signal(heights), (height) => height, signal(new ElementRef(element))),
  );
  // Runs the effect that starts following the element; until then the view height is 0.
  TestBed.tick();

  for (let top = 500; top < 20_000; top += 37) {
    window.scrollTo(top);
    const end = window.drawn().reduce((bottom, { height }) => bottom + height, window.top());
    expect(window.top()).toBeLessThanOrEqual(top - 500);
    expect(end).toBeGreaterThanOrEqual(top + 700 + 500);
    // Drawing ends with the line found 1700 px below the end of the first one, so at most 72 +
    // 1700 + 72 = 1844 px, under the limit of 1916.
    expect(end - window.top()).toBeLessThan(700 + 2 * 500 + 3 * 72);
  }
});
