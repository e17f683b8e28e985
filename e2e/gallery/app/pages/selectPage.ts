import { Component, signal } from '@angular/core';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { type SampleRow, sampleRows } from '../sampleRows';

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
        (addNew)="told.set('add new')"
      />
      <sv-filter-select label="Loading" displayKey="name" [items]="[customer()!].slice(1)" loading />
      <sv-filter-select label="Locked" [items]="phoneTypes" [position]="1" disabled />
      <input class="svInput" aria-label="Next field" />
      <output>{{ told() }}</output>
    </div>
    <div class="svPage" style="margin-top: auto">
      <sv-filter-select label="Phone type" [items]="phoneTypes" [(position)]="phoneType" />
    </div>
  `,
  imports: [FilterSelect],
})
export class SelectPage {
  protected readonly customers = sampleRows(10_000);
  protected readonly customer = signal<SampleRow | null | undefined>({ ...this.customers[4999] });
  protected readonly phoneTypes = ['Office', 'Mobile', 'Home'];
  protected readonly phoneType = signal<number | string | null | undefined>(null);
  protected readonly told = signal('');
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
}
