/*
 * Shows the item counts of the area chosen on the form and lets another item be added. The area
 * comes from AreasFormStore, while FormItemsStore reads, counts and adds the items; the component
 * itself keeps only the choice in `picked`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { countOf } from '@/domain/Bids/Areas/itemCount';
import type { BidArea } from '@/domain/Bids/Records/bidArea';
import type { NewItem } from '@/domain/Bids/Records/bidWork';
import { firstNameOf } from '../Measuring/roomFigures';
import { AreasFormStore } from './areasFormStore';
import { FormItemsStore } from './formItemsStore';

/** Counts the items of a janitorial area, below the add form. */
@Component({
  selector: 'sv-form-items',
  templateUrl: './formItems.html',
  styleUrl: './formItems.scss',
  imports: [FilterSelect, Icon, MatButton, MatIconButton, PageState],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormItems {
  protected readonly form = inject(AreasFormStore);
  protected readonly store = inject(FormItemsStore);

  protected readonly countOf = countOf;
  protected readonly heading = computed(
    () => `Total Count ${firstNameOf(this.form.selectedArea() ?? {}).toUpperCase()}`,
  );
  /** Stays while the choices are read again, until its area has it. */
  protected readonly picked = linkedSignal<{ area?: BidArea; choices: NewItem[] }, NewItem | undefined>({
    source: () => ({ area: this.form.selectedArea(), choices: this.store.newItems() }),
    // Ids are compared because a new read brings new objects. With item 7 picked, a read that
    // still offers 7 keeps it, and one without 7 leaves nothing picked. Another area drops the
    // choice even if it offers 7 too.
    computation: ({ area, choices }, before) =>
      choices.find(({ itemid }) => before?.source.area === area && before?.value?.itemid === itemid),
  });

  protected add(): void {
    const item = this.picked();
    if (item) void this.store.addOptionalItem(item);
  }
}
