/*
 * Drives the list through a host component that answers each move with renumbered copies, so the
 * row objects change while their names stay. Both tests focus a row's handle by its label, act,
 * wait for the redraw and look at where the focus is. Tracking by name ties a copy to the row it
 * replaces.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { SortableList } from './sortableList';
import { SortableRow } from './sortableRow';

interface Area {
  name: string;
  order?: number;
}

/** Numbers its rows after each move, as copies. */
@Component({
  template: `
    <sv-sortable-list label="Areas" [nameOf]="nameOf" [rows]="areas()" (rowsChange)="renumber($event)">
      <span *svSortableRow="let area of areas; trackBy: nameOf">{{ area.name }}</span>
    </sv-sortable-list>
  `,
  imports: [SortableList, SortableRow],
})
class AreaList {
  readonly areas = signal<readonly Area[]>(['A', 'B', 'C', 'D'].map((name) => ({ name })));
  readonly nameOf = (area: Area) => area.name;

  renumber(areas: readonly Area[]): void {
    this.areas.set(areas.map((area, order) => ({ ...area, order })));
  }
}

async function focusedOn(name: string) {
  const fixture = TestBed.createComponent(AreaList);
  await fixture.whenStable();
  document.querySelector<HTMLElement>(`[aria-label="Move ${name}"]`)!.focus();
  return { fixture, screen: fixture.componentInstance };
}

const focused = () => document.activeElement?.getAttribute('aria-label');

it('moves the same row with each of two keys that come before the list is drawn again', async () => {
  const { fixture, screen } = await focusedOn('D');
  // There is no wait between the two presses, so both keys reach the handle as it was first drawn.
  const pressUp = () =>
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowUp' }));
  pressUp();
  pressUp();
  await fixture.whenStable();
  // ABCD becomes ABDC and then ADBC; a second step counted from the old index 3 would not give
  // this.
  expect([screen.areas().map(screen.nameOf).join(''), focused()]).toEqual(['ADBC', 'Move D']);
});

it('keeps the focus on a row that the screen replaces with a copy', async () => {
  const { fixture, screen } = await focusedOn('B');
  // The order stays the same here, so only the identity of the row objects changes.
  screen.renumber(screen.areas());
  await fixture.whenStable();
  expect(focused()).toBe('Move B');
});
