/*
 * Offers two select boxes, one for status and one for type, and reports the choice without
 * changing the record itself. The status options are rebuilt whenever the inputs change, with the
 * present state put first, because the template selects by position and that position is fixed at
 * 0. Choosing the other kind leaves by an event of its own, since it is no value of `isActive`.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { sameText } from '@/common/Utils/sameText';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import type { Customer } from '@/domain/Customers/customer';
import type { Flag } from '@/wiring/sessionUser';
import type { CustomerScreens } from '../customerScreens';

export type Status = Pick<Customer, 'isActive' | 'isCommercial'>;

interface Option<V> {
  label: string;
  value: V;
}

/** Stands for "make it one of the other kind". */
const otherKind = '2';
/**
 * Keeping `otherKind` a literal type lets the comparison in `choose` narrow the rest to a `Flag`.
 */
type ActiveOption = Option<Flag | typeof otherKind>;

const commercialOptions: Option<Flag>[] = [
  { label: 'Commercial', value: '1' },
  { label: 'Residential', value: '0' },
];

/** Whether a customer or prospect is active, and whether commercial. */
@Component({
  selector: 'sv-status-fields',
  template: `
    <sv-filter-select
      label="Status"
      displayKey="label"
      hideSearch
      [items]="activeOptions()"
      [position]="0"
      [disabled]="disabled()"
      (changeSelected)="choose($event.newItem)"
    />
    <sv-filter-select
      label="Type"
      displayKey="label"
      hideSearch
      [items]="commercialOptions"
      [value]="commercial()"
      [disabled]="disabled()"
      (changeSelected)="statusChange.emit({ isCommercial: $event.newItem.value })"
    />
  `,
  styles: `
    @use 'width';
    :host {
      display: grid;
      grid-column: 1 / -1;
      grid-template-columns: subgrid;
    }
    @include width.narrow {
      :host {
        row-gap: var(--sv-space-2);
      }
      :host > * {
        grid-column: 1 / -1;
      }
    }
  `,
  imports: [FilterSelect],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StatusFields {
  readonly status = input.required<Status>();
  readonly kind = input.required<CustomerScreens['label']>();
  /**
   * Written as a bare attribute, without a value, it counts as true.
   */
  readonly offersKindChange = input(false, { transform: booleanAttribute });
  readonly disabled = input(false);
  /**
   * Carries only the field that was chosen, so the receiver has to merge it into the record.
   */
  readonly statusChange = output<Partial<Status>>();
  readonly kindChange = output<void>();

  protected readonly commercialOptions = commercialOptions;
  /**
   * Undefined when neither option matches, and then the box gets no value.
   */
  protected readonly commercial = computed(() =>
    commercialOptions.find(({ value }) => sameText(value, this.status().isCommercial)),
  );

  /** The first is how things stand; the others say what they would make of the record. */
  protected readonly activeOptions = computed(() => {
    const kind = this.kind();
    // Only a match with "0" shows as inactive; anything else falls to the active side.
    const options: ActiveOption[] = sameText(this.status().isActive, '0')
      ? [
          { label: 'Inactive', value: '0' },
          { label: `Active ${kind}`, value: '1' },
        ]
      : [
          { label: 'Active', value: '1' },
          { label: `Inactive ${kind}`, value: '0' },
        ];
    const other = kind === 'Customer' ? 'Prospect' : 'Customer';
    // Added last, so the present state keeps its place at the top. An inactive customer gets
    // "Inactive", "Active Customer" and "Active Prospect", in that order.
    if (this.offersKindChange()) options.push({ label: `Active ${other}`, value: otherKind });
    return options;
  });

  protected choose({ value }: ActiveOption): void {
    // Tested first, so that "2" never goes out as an `isActive`.
    if (value === otherKind) this.kindChange.emit();
    else this.statusChange.emit({ isActive: value });
  }
}
