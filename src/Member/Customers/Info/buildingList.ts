/*
 * Folds and unfolds a customer's buildings and boils each row down to the labelled lines that have
 * something to show. The parent supplies the rows and is told through outputs when one is opened
 * or added; the list itself keeps only whether it is unfolded.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  Injector,
  input,
  type OnInit,
  output,
  signal,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { isLimitedToBuildings } from '@/common/Account/rights';
import { SignedInUser } from '@/common/Account/signedInUser';
import { Icon } from '@/common/Widgets/icon/icon';
import { formatPhone } from '@/common/Widgets/phone/phoneFilter';
import type { CustomerBuildingEntry } from '@/domain/Customers/customer';
import { alarmAccess } from '../Form/alarmAccess';

/** The buildings of one customer, its own among them, folded away until they are wanted. */
@Component({
  selector: 'sv-building-list',
  templateUrl: './buildingList.html',
  styleUrl: './buildingList.scss',
  imports: [Icon, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BuildingList implements OnInit {
  readonly rows = input.required<readonly CustomerBuildingEntry[]>();
  readonly startsExpanded = input(false);
  readonly opened = output<CustomerBuildingEntry>();
  readonly added = output<void>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly user = inject(SignedInUser).record;
  protected readonly mayAdd = !isLimitedToBuildings(this.user);
  protected readonly isExpanded = signal(false);

  ngOnInit(): void {
    // Inputs aren't set yet in the constructor, hence this hook. Toggling opens the list because
    // it starts out folded.
    if (this.startsExpanded()) this.toggle();
  }

  protected toggle(): void {
    this.isExpanded.update((isExpanded) => !isExpanded);
    // Scrolling waits until the new height is rendered. The injector is passed because this runs
    // outside an injection context. Folding scrolls as well.
    afterNextRender(() => this.element.scrollIntoView({ block: 'start' }), { injector: this.injector });
  }

  /**
   * Lines without text are dropped. A contact with only the last name "Reed" shows "Reed", and one
   * without either name joins to "" and has no line.
   */
  protected linesOf(row: CustomerBuildingEntry): { label: string; text?: string | null }[] {
    // A row without a `buildingId` is the customer's own and goes by the customer's name.
    return [
      { label: 'Building', text: row.buildingId ? row.secondaryName : row.name },
      { label: 'Address', text: row.address },
      { label: 'City', text: row.city },
      { label: 'Contact', text: [row.firstName, row.lastName].filter(Boolean).join(' ') },
      { label: 'Phone 1', text: formatPhone(row.phone1) },
      ...(alarmAccess(this.user) === 'none' ? [] : [{ label: 'Alarm', text: row.alarm }]),
    ].filter(({ text }) => text);
  }
}
