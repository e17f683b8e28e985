import { ChangeDetectionStrategy, Component, input, model, signal, type OnInit } from '@angular/core';
import { ListMenu } from '@/common/Widgets/listMenu/listMenu';
import type { ListMenuOption } from '@/common/Widgets/listMenu/listMenuOption';
import { ListSearch } from '@/common/Widgets/listSearch/listSearch';

export interface FilterMenu {
  label: string;
  /** The label of the entry in force. */
  chosen: string;
  /** Each applies itself with its `action`. The menu can't be opened before there are any. */
  options: readonly ListMenuOption[];
}

/** The menus above a list, two to a row, and its search box: `<sv-filter-menus [menus]="menus()" [(search)]="search" />` */
@Component({
  selector: 'sv-filter-menus',
  templateUrl: './filterMenus.html',
  styleUrl: './filterMenus.scss',
  imports: [ListMenu, ListSearch],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterMenus implements OnInit {
  readonly menus = input.required<readonly FilterMenu[]>();
  readonly hasSearch = input(true);
  readonly search = model('');

  protected readonly isSearching = signal(false);

  /** Before the first drawing, or the menus would flash up. */
  ngOnInit(): void {
    this.isSearching.set(!!this.search());
  }
}
