/*
 * Checks where a drop-down's list is placed, then drives the rendered component through its button
 * and options. A small host screen binds the value and logs both pick events into one array, so
 * the tests can check their order as well as their content. Each test changes how the screen
 * answers a pick, because the button follows the bound value and not the click.
 */
import { Component, signal, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { press, shownDialog } from '@/testing/dialogs';
import { FilterSelect } from './filterSelect';
import { placeList } from './placeList';

const phone = { left: 0, top: 0, width: 390, height: 800 };

// The list ends 8 pixels from the right edge: 62 + 320 = 382 of 390. Below the button it starts at
// 100 + 48 = 148. From 600 it would end at 948, past 800, so it starts at 600 - 300. With 280
// pixels of height, 8 stay free above and below, which leaves 264.
it.each([
  ['under its button', 100, phone, { top: 148, height: 300 }],
  ['above it when it only fits there', 600, phone, { top: 300, height: 300 }],
  ['within what a keyboard leaves', 100, { ...phone, height: 280 }, { top: 8, height: 264 }],
])('a list opens %s', (_, top, view, place) => {
  const button = { left: 300, top, width: 80, height: 48 };
  expect(placeList({ button, view, height: 300 })).toEqual({ ...place, left: 62, width: 320 });
});

@Component({
  selector: 'sv-test-screen',
  template: `<sv-filter-select
    label="Frequency"
    useCheckChanges
    [items]="['Daily', 'Weekly', 'Monthly']"
    [value]="frequency()"
    (changeSelected)="events.push($event.oldItem + ' to ' + $event.newItem)"
    (valueChange)="events.push($event); onPick($event)"
  />`,
  imports: [FilterSelect],
})
class TestScreen {
  readonly select = viewChild.required(FilterSelect);
  readonly frequency = signal<string | null>('Daily');
  readonly events: string[] = [];
  /**
   * A field and not a method, so that a test can swap in a screen that clears, ignores or replaces
   * the pick.
   */
  onPick = (row: string) => this.frequency.set(row);
}

describe('a drop-down', () => {
  async function frequencies() {
    const fixture = TestBed.createComponent(TestScreen);
    await fixture.whenStable();
    const button = (fixture.nativeElement as HTMLElement).querySelector('button')!;
    const pick = async (text: string) => {
      button.click();
      await fixture.whenStable();
      // Searched in the whole document, because the list is attached to an overlay outside the
      // fixture's element.
      const options = [...document.querySelectorAll<HTMLElement>('[role=option]')];
      options.find((option) => option.textContent.includes(text))!.click();
      await fixture.whenStable();
    };
    const shown = () => fixture.whenStable().then(() => button.textContent.trim());
    return { screen: fixture.componentInstance, pick, shown };
  }

  it('reports every pick, and a new value after it', async () => {
    const { screen, pick, shown } = await frequencies();
    await pick('Daily');
    await pick('Weekly');
    expect(screen.events).toEqual(['Daily to Daily', 'Daily to Weekly', 'Weekly']);
    expect(await shown()).toBe('Weekly');
  });

  it('shows the placeholder when the screen clears each pick, and takes the same row again', async () => {
    const { screen, pick, shown } = await frequencies();
    screen.frequency.set(null);
    // The value is null before and after each pick, so "Weekly" never becomes the current row and
    // the second pick raises both events again.
    screen.onPick = () => screen.frequency.set(null);
    await pick('Weekly');
    expect(await shown()).toBe('Select...');
    await pick('Weekly');
    expect(screen.events).toEqual(['null to Weekly', 'Weekly', 'null to Weekly', 'Weekly']);
  });

  it('undoes a pick on reset, until the next pick or bound value', async () => {
    const { screen, pick, shown } = await frequencies();
    await pick('Weekly');
    screen.select().reset();
    expect(await shown()).toBe('Daily');
    // The screen still holds "Weekly" after the reset, so binding it again changes no input. The
    // button shows it only because `pick` itself sets the current row back to the bound value.
    await pick('Weekly');
    expect(await shown()).toBe('Weekly');
    screen.select().reset();
    expect(await shown()).toBe('Daily');
    screen.frequency.set('Monthly');
    expect(await shown()).toBe('Monthly');
  });

  // A reset acts only while the last picked row is the one shown. Here there is no last pick, or
  // the screen shows another row: "Daily" after the ignored "Monthly", "Monthly" after the
  // replaced "Weekly".
  it.each([
    ['no pick', [], 'Daily'],
    ['picks that the screen ignored', ['Weekly', 'Monthly'], 'Daily'],
    ['a pick that the screen replaced', ['Weekly'], 'Monthly'],
  ])('shows the bound value on a reset after %s', async (_, picks, bound) => {
    const { screen, pick, shown } = await frequencies();
    screen.onPick = () => screen.frequency.set(bound);
    for (const text of picks) await pick(text);
    screen.select().reset();
    expect(await shown()).toBe(bound);
  });

  it('waits for the question about unsaved changes', async () => {
    const { screen, pick, shown } = await frequencies();
    TestBed.inject(CheckChangesService).setCheckChanges(true);
    // The current row raises its event without a question, even with unsaved changes.
    await pick('Daily');
    for (const [answer, choice] of [
      ['Go Back', 'Daily'],
      ["Don't Save", 'Weekly'],
    ]) {
      await pick('Weekly');
      await shownDialog('Changes NOT Saved');
      await press(answer);
      expect(await shown()).toBe(choice);
    }
    // The pick that ended in "Go Back" left no event at all.
    expect(screen.events).toEqual(['Daily to Daily', 'Daily to Weekly', 'Weekly']);
  });
});

it('keeps what was typed into the search when the rows arrive', async () => {
  const fixture = TestBed.createComponent(FilterSelect<{ name: string }>);
  const set = (name: string, value: unknown) => fixture.componentRef.setInput(name, value);
  set('label', 'Customer');
  // Without a `displayKey` the list has no search field.
  set('displayKey', 'name');
  await fixture.whenStable();
  (fixture.nativeElement as HTMLElement).querySelector('button')!.click();
  await fixture.whenStable();
  const search = document.querySelector<HTMLInputElement>('[role=combobox]')!;
  search.value = 'yoga';
  search.dispatchEvent(new Event('input'));

  set('items', [{ name: 'Harbor Dental' }, { name: 'Tabor Yoga' }]);
  await fixture.whenStable();
  const options = [...document.querySelectorAll('[role=option]')];
  expect(options.map((option) => option.textContent.trim())).toEqual(['Tabor Yoga']);
  // The same input element is still in the page, so the new rows were filtered in the open panel
  // and didn't rebuild it.
  expect(search.isConnected).toBe(true);
});
