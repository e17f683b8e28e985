/*
 * Sets out the select widgets with different kinds of input: long, grouped, empty, loading and
 * disabled lists, values bound by item or by position, and a select inside a dialog. Picks flow
 * back through two-way bindings into signals, while some handlers also write a line to `told`,
 * which the output shows. The phone type select stands apart at the bottom of the page, where
 * there is little room below it.
 */
import { Component, inject, signal } from '@angular/core';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { Field } from '@/common/Widgets/field/field';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { MultiColumnSelect } from '@/common/Widgets/select/multiColumnSelect';
import { type SampleRow, sampleRows } from '../sampleRows';

/**
 * The content of the dialog that `openDialog` shows, with a select of plain numbers in it.
 */
@Component({
  template: `<sv-filter-select label="Minutes" [items]="[5, 10, 15]" [(value)]="minutes" />`,
  imports: [FilterSelect],
})
class SelectDialog {
  protected readonly minutes = signal<number | null>(null);
}

/**
 * The task select is bound to a constant null and its pick goes to `told` alone, so the page never
 * stores a chosen task. The Customer select names `id` as its match key because its value is a
 * copy of a row.
 */
@Component({
  template: `
    <div class="svPage svForm">
      <sv-filter-select
        label="Customer"
        displayKey="name"
        matchKey="id"
        [items]="customers"
        [searchKeys]="['name', 'city']"
        [(value)]="customer"
        (changeSelected)="told.set(($event.oldItem?.name ?? 'none') + ' to ' + $event.newItem.name)"
      />
      <sv-filter-select
        label="Building"
        displayKey="displayName"
        placeholder="Select a building"
        addNewText="+ New Building"
        [groups]="groups"
        [(value)]="building"
        (addNew)="told.set('add new')"
      />
      <sv-filter-select
        label="Add a task"
        placeholder="Add a task"
        [items]="['Dust', 'Mop', 'Vacuum']"
        [value]="null"
        (valueChange)="told.set('added ' + $event)"
      />
      <sv-filter-select
        #frequencySelect
        label="Frequency"
        [items]="['Daily', 'Weekly', 'Monthly']"
        [(value)]="frequency"
      />
      <button (click)="frequencySelect.reset()">Undo the pick</button>
      <sv-filter-select label="Loading" displayKey="name" [items]="noRows" loading />
      <sv-filter-select label="Locked" [items]="phoneTypes" [position]="1" disabled />
      <sv-field label="Inspection">
        <sv-multi-column-select
          label="Inspection"
          completedKey="statusDate"
          numberKey="number"
          buildingKey="building"
          scoreKey="score"
          [options]="inspections"
          [(selectedItem)]="inspection"
        />
      </sv-field>
      <button (click)="openDialog()">In a dialog</button>
      <output>{{ told() }}</output>
    </div>
    <div class="svPage" style="margin-top: auto">
      <sv-filter-select label="Phone type" [items]="phoneTypes" [(position)]="phoneType" />
    </div>
  `,
  imports: [Field, FilterSelect, MultiColumnSelect],
})
export class SelectPage {
  private readonly dialogs = inject(DialogOpener);
  protected readonly noRows: SampleRow[] = [];
  protected readonly customers = sampleRows(10_000);
  /**
   * A copy, so it is not the same object as any item in `customers` and an identity comparison
   * would not find it. Index 4999 holds id 5000, whose name is "Harbor Dental 5000". The
   * initialiser reads `customers`, which therefore has to be declared first.
   */
  protected readonly customer = signal<SampleRow | null>({ ...this.customers[4999] });
  protected readonly building = signal<{ displayName: string } | null>(null);
  protected readonly frequency = signal('Daily');
  protected readonly phoneTypes = ['Office', 'Mobile', 'Home'];
  protected readonly phoneType = signal<number | null>(null);
  protected readonly told = signal('');
  /**
   * The items differ in which optional fields they carry, but each has the `displayName` that the
   * select shows. The last group has no items, which covers a group with nothing to pick.
   */
  protected readonly groups = [
    {
      name: 'Commercial',
      items: [
        { displayName: 'Acme', customerName: 'Acme' },
        { displayName: 'North Tower(Acme)', customerName: 'Acme', buildingId: '1' },
        { displayName: 'Research and Development Campus, East Wing(Acme)', buildingId: '2' },
      ],
    },
    { name: 'Residential', items: [{ displayName: 'Jane Miller', customerName: 'Jane Miller' }] },
    { name: 'Inactive', items: [] },
  ];
  /**
   * Two entries share a date, the numbers differ in length and one building name is long, so the
   * columns get uneven content.
   */
  protected readonly inspections = [
    { statusDate: '2024-04-02T10:00:00', number: 7, building: 'North Tower', score: '87.6' },
    { statusDate: '2024-05-31T10:00:00', number: 1012, building: 'Research Campus, East Wing', score: '100' },
    { statusDate: '2024-05-31T10:00:00', number: 998, building: 'Annex', score: '92' },
  ];
  protected readonly inspection = signal<(typeof this.inspections)[number] | null>(null);

  protected openDialog(): void {
    // The opener takes an async function that yields the component class, not the class itself.
    this.dialogs.open(async () => SelectDialog, { windowClass: '', escape: true });
  }
}
