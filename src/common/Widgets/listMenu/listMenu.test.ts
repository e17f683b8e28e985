import { TestbedHarnessEnvironment } from '@angular/cdk/testing/testbed';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MatMenuHarness } from '@angular/material/menu/testing';
import { ListMenu } from './listMenu';

const archive = vi.fn();

@Component({
  selector: 'sv-test-row',
  template: `<sv-list-menu
    (click)="rowTapped()"
    label="Row"
    [options]="options"
    [listItem]="row"
    (optionClick)="picked($event)"
  />`,
  imports: [ListMenu],
})
class TestRow {
  readonly row = { isActive: true };
  readonly options = [
    { label: 'Change <it>', group: true },
    { label: 'Archive', groupBy: 1, action: archive },
    { label: 'Activate', show: (row: { isActive: boolean }) => !row.isActive },
  ];
  readonly picked = vi.fn();
  readonly rowTapped = vi.fn();
}

it('a list menu offers what fits its row and runs what is picked, once', async () => {
  const fixture = TestBed.createComponent(TestRow);
  const menu = await TestbedHarnessEnvironment.loader(fixture).getHarness(MatMenuHarness);
  await menu.open();
  expect(document.querySelector('.mat-mdc-menu-panel')?.textContent).toContain('Change <it>');
  const items = await menu.getItems();
  expect(await Promise.all(items.map((item) => item.getText()))).toEqual(['Archive']);

  await items[0].click();
  expect(archive).toHaveBeenCalledTimes(1);
  expect(fixture.componentInstance.picked).toHaveBeenCalledTimes(1);
  expect(fixture.componentInstance.rowTapped).not.toHaveBeenCalled();
  expect(await menu.isOpen()).toBe(false);
});
