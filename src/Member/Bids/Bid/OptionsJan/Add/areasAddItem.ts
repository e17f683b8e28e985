/*
 * Loads the items on offer for the open area, keeps the chosen item and quantity in two signals,
 * and sends both as one new record. AddToArea supplies the area and runs the request, and the
 * header is given the same add method to call.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Field } from '@/common/Widgets/field/field';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { AreaTaskService } from '@/domain/Bids/Areas/areaTaskService';
import { ItemLists } from '@/domain/Bids/Areas/itemLists';
import type { NewItem } from '@/domain/Bids/Records/bidWork';
import { rowsOf } from '@/domain/Bids/replies';
import { oneTo } from '../taskRules';
import { AddToArea } from './addToArea';

/** Adds a fixture to a janitorial area. */
@Component({
  selector: 'sv-areas-add-item',
  templateUrl: './areasAddItem.html',
  styleUrl: './_addScreen.scss',
  imports: [Field, FilterSelect, MatButton, PageState],
  providers: [AddToArea],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AreasAddItemController {
  private readonly adding = inject(AddToArea);
  private readonly service = inject(AreaTaskService);
  private readonly lists = inject(ItemLists);

  private readonly area = this.adding.area;
  protected readonly offers = new PageLoad(async () => {
    // The two ids differ: catalogueId names the kind of area, id the user's own area.
    const { catalogueId: areaid, id: userAreaId } = this.area;
    return rowsOf(await this.lists.getNewItems({ areaid, userAreaId }));
  });
  protected readonly quantities = oneTo(50);
  protected readonly item = signal<NewItem | undefined>(undefined);
  protected readonly quantity = signal<number | undefined>(undefined);

  constructor() {
    // The arrow puts off reading the signals until the header calls it, so add sees the latest
    // choices.
    this.adding.showBackHeader(() => this.add());
  }

  protected add(): Promise<void> {
    const [item, quantity] = [this.item(), this.quantity()];
    // Built before run sees the choices, so itemid and userqty may still be undefined here. The
    // request sits in a callback, so it goes out only when run calls it.
    const data = {
      user_itemstoarea__reportid: this.area.bidId,
      user_itemstoarea__areaid: this.area.catalogueId,
      user_itemstoarea__itemid: item?.itemid,
      user_itemstoarea__userqty: quantity,
      user_itemstoarea__user_areaid: this.area.id,
    };
    return this.adding.run({ 'Select Item': item, 'Select Quantity': quantity }, () =>
      this.service.addItemAngular({ data }),
    );
  }
}
