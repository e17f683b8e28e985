/*
 * Opens list menus through the Material harness and checks which entries they offer and who hears
 * of a pick. Both menus share one row and one set of options; they differ in that only the second
 * has a listener for `optionClick`, which decides whether an entry's own `action` runs.
 */
import { TestbedHarnessEnvironment } from '@angular/cdk/testing/testbed';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MatMenuHarness } from '@angular/material/menu/testing';
import { ListMenu } from './listMenu';

@Component({
  selector: 'sv-test-row',
  template: `
    <sv-list-menu (click)="rowTapped()" label="Row" [options]="options" [listItem]="row" />
    <sv-list-menu label="Filter" [options]="options" [listItem]="row" (optionClick)="picked($event)" />
  `,
  imports: [ListMenu],
})
class TestRow {
  readonly row = { isActive: true };
  readonly archive = vi.fn();
  readonly options = [
    { label: 'Change <it>', group: true },
    { label: 'Archive', groupBy: 1, action: this.archive },
    { label: 'Activate', show: (row: { isActive: boolean }) => !row.isActive },
  ];
  readonly picked = vi.fn();
  readonly rowTapped = vi.fn();
}

describe('a list menu', () => {
  async function menus() {
    const fixture = TestBed.createComponent(TestRow);
    const loader = TestbedHarnessEnvironment.loader(fixture);
    // Harnesses come in the order of the template: first the menu without `optionClick`, then the
    // one with it.
    const [menu, withOptionClick] = await loader.getAllHarnesses(MatMenuHarness);
    return { screen: fixture.componentInstance, menu, withOptionClick };
  }

  it('offers what fits its row each time it opens', async () => {
    const { screen, menu } = await menus();
    const entries = async () => Promise.all((await menu.getItems()).map((item) => item.getText()));
    await menu.open();
    // An open menu is drawn in an overlay outside the fixture's element, so the panel is looked up
    // in the whole document. The group label is in its text but not among the items.
    expect(document.querySelector('.mat-mdc-menu-panel')?.textContent).toContain('Change <it>');
    expect(await entries()).toEqual(['Archive']);

    await menu.close();
    // Changes the row in place, so its reference stays the same and `show` has to be asked again
    // at the next opening.
    screen.row.isActive = false;
    await menu.open();
    expect(await entries()).toEqual(['Archive', 'Activate']);
  });

  it('runs the action of the picked entry once, and closes', async () => {
    const { screen, menu } = await menus();
    await menu.clickItem({ text: 'Archive' });
    expect(screen.archive).toHaveBeenCalledExactlyOnceWith(screen.options[1]);
    // `clickItem` opens the menu first, so this also covers the click on the trigger, which lies
    // inside the element that `rowTapped` listens on.
    expect(screen.rowTapped).not.toHaveBeenCalled();
    expect(await menu.isOpen()).toBe(false);
  });

  it('raises optionClick in place of the action when the screen listens to it', async () => {
    const { screen, withOptionClick } = await menus();
    await withOptionClick.clickItem({ text: 'Archive' });
    expect(screen.picked).toHaveBeenCalledExactlyOnceWith(screen.options[1]);
    expect(screen.archive).not.toHaveBeenCalled();
  });
});
