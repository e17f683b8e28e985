/*
 * Replays taps and key presses with made-up times on small pages and records which of them still
 * reach a listener on the body. A press that the guard holds back never gets that far, so the
 * recorded ids are the presses that counted.
 */
import { guardDoubleTaps } from './guardDoubleTaps';

/** Taps the buttons with these ids, the second one `delay` ms later and `x` px aside; gives those that were pressed. */
function pressed(ids: string[], { delay = 200, x = 0, pointerType = 'touch', detail = 1 }): string[] {
  // A new document for each case keeps one case's listeners and remembered taps out of the next.
  const page = document.implementation.createHTMLDocument();
  page.body.innerHTML = `<header id="mainMenuMobile"><button id="save"></button></header>
    <button id="ok"></button><button id="plus"></button>`;
  guardDoubleTaps(page);
  const clicks: string[] = [];
  page.body.addEventListener('click', ({ target }) => clicks.push((target as Element).id));
  ids.forEach((id, at) => {
    for (const type of ['pointerdown', 'mousedown', 'click']) {
      // The first tap has a detail of 1 at position 0, so the options describe just the later
      // ones.
      const event = new MouseEvent(type, { bubbles: true, clientX: at * x, detail: at ? detail : 1 });
      // An event's own time can't be assigned, and a MouseEvent has no pointer type, so both are
      // defined on the object itself.
      Object.defineProperties(event, {
        timeStamp: { value: at * delay },
        pointerType: { value: pointerType },
      });
      page.getElementById(id)?.dispatchEvent(event);
    }
  });
  return clicks;
}

// In the last row the taps come at 0, 300 and 600 ms and two clicks remain: a dropped tap must not
// start the wait anew, or the third would be lost as well.
it.each([
  ['a tap on what has just appeared is dropped', ['ok', 'plus'], {}, ['ok']],
  ['so is a second one in the header', ['save', 'save'], {}, ['save']],
  ['and that of a double click', ['ok', 'plus'], { pointerType: 'mouse', detail: 2 }, ['ok']],
  ['quick taps on one control count', ['plus', 'plus'], {}, ['plus', 'plus']],
  ['a tap elsewhere counts', ['ok', 'plus'], { x: 48 }, ['ok', 'plus']],
  ['steady tapping gets through', ['save', 'save', 'save'], { delay: 300 }, ['save', 'save']],
])('%s', (_, ids, second, expected) => expect(pressed(ids, second)).toEqual(expected));

// A second Enter is dropped on another button after 300 ms but counts after 600. A held key is
// different: its repeat on `save` is dropped although 600 ms have passed since the one before. Tab
// lifts the wait, so the space on `ok` counts just 200 ms after the last one on `plus`.
it.each<[string, [id: string, key: string, time: number, repeat?: boolean][], string[]]>([
  [
    'an Enter that is pressed twice',
    [
      ['ok', 'Enter', 0],
      ['save', 'Enter', 300],
      ['save', 'Enter', 600],
    ],
    ['ok', 'save'],
  ],
  [
    'an Enter that is held',
    [
      ['ok', 'Enter', 0],
      ['ok', 'Enter', 500, true],
      ['save', 'Enter', 1100, true],
    ],
    ['ok', 'ok'],
  ],
  [
    'no quick presses on one button, nor one after the Tab key',
    [
      ['plus', ' ', 0],
      ['plus', ' ', 100],
      ['plus', 'Tab', 200],
      ['ok', ' ', 300],
    ],
    ['plus', 'plus', 'ok'],
  ],
])('keeps from the next button %s', (_, presses, expected) => {
  const page = document.implementation.createHTMLDocument();
  page.body.innerHTML = '<button id="save"></button><button id="ok"></button><button id="plus"></button>';
  guardDoubleTaps(page);
  const pressed: string[] = [];
  page.body.addEventListener('keydown', ({ key, target }) => {
    // Tab moves the focus and presses nothing, so it is left out of the record.
    if (key !== 'Tab') pressed.push((target as Element).id);
  });
  for (const [id, key, time, repeat = false] of presses) {
    const event = new KeyboardEvent('keydown', { key, repeat, bubbles: true, cancelable: true });
    Object.defineProperty(event, 'timeStamp', { value: time });
    page.getElementById(id)!.dispatchEvent(event);
  }
  expect(pressed).toEqual(expected);
});
