import { TestBed } from '@angular/core/testing';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { press, shownDialog } from '@/testing/dialogs';
import { FilterSelect } from './filterSelect';
import { placeList } from './placeList';

const phone = { left: 0, top: 0, width: 390, height: 800 };

it.each([
  ['under its button', 100, phone, { top: 148, height: 300 }],
  ['above it when it only fits there', 600, phone, { top: 300, height: 300 }],
  ['within what a keyboard leaves', 100, { ...phone, height: 280 }, { top: 8, height: 264 }],
])('a list opens %s', (_, top, view, place) => {
  const button = { left: 300, top, width: 80, height: 48 };
  expect(placeList({ button, view, height: 300 })).toEqual({ ...place, left: 62, width: 320 });
});

describe('a pick', () => {
  async function frequencies(inputs: Record<string, unknown> = {}) {
    const fixture = TestBed.createComponent(FilterSelect<string>);
    const all = { label: 'Frequency', items: ['Daily', 'Weekly'], value: 'Daily', ...inputs };
    for (const [name, value] of Object.entries(all)) fixture.componentRef.setInput(name, value);
    const select = fixture.componentInstance;
    const told: string[] = [];
    select.changeSelected.subscribe(({ oldItem, newItem }) => told.push(`${oldItem} to ${newItem}`));
    select.valueChange.subscribe((value) => told.push(value));
    await fixture.whenStable();
    const button = (fixture.nativeElement as HTMLElement).querySelector('button')!;
    const pick = async (index: number) => {
      button.click();
      await fixture.whenStable();
      document.querySelectorAll<HTMLElement>('[role=option]')[index].click();
      await fixture.whenStable();
    };
    const shown = () => fixture.whenStable().then(() => button.textContent?.trim());
    return { select, told, pick, shown };
  }

  it('is told before the value changes, and can be taken back', async () => {
    const { select, told, pick, shown } = await frequencies();
    await pick(0);
    await pick(1);
    expect(told).toEqual(['Daily to Daily', 'Daily to Weekly', 'Weekly']);
    expect(await shown()).toBe('Weekly');
    select.reset();
    expect(await shown()).toBe('Daily');
  });

  it('waits for the question about unsaved changes', async () => {
    const { told, pick, shown } = await frequencies({ useCheckChanges: true });
    TestBed.inject(CheckChangesService).setCheckChanges(true);
    for (const [answer, choice] of [
      ['Go Back', 'Daily'],
      ["Don't Save", 'Weekly'],
    ]) {
      await pick(1);
      await shownDialog('Changes NOT Saved');
      await press(answer);
      expect(await shown()).toBe(choice);
    }
    expect(told).toEqual(['Daily to Weekly', 'Weekly']);
  });
});
