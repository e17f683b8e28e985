import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { countOf } from '@/domain/Bids/Areas/itemCount';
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
  /** Cleared whenever the choices change. */
  protected readonly picked = linkedSignal<NewItem[], NewItem | undefined>({
    source: this.store.newItems,
    computation: () => undefined,
  });

  protected add(): void {
    const item = this.picked();
    if (item) void this.store.addOptionalItem(item);
  }
}
