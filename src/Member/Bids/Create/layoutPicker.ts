/*
 * Collects layouts for the chosen building type into a list that the parent owns through the
 * two-way `added` model. A loader for each building type is set up at the start, and `offered`
 * switches between them as `buildingType` changes. Adding appends the row selected in the
 * drop-down; deleting asks first and then takes out a single entry.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  model,
  type OnInit,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ModalService } from '@/common/Dialogs/modalService';
import { Field } from '@/common/Widgets/field/field';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import type { Choice } from '../NewBid/choice';
import { NewBidLists } from '../NewBid/newBidLists';

/** The layouts of a new move in/out bid. The same one may be added more than once. */
@Component({
  selector: 'sv-layout-picker',
  templateUrl: './layoutPicker.html',
  styleUrl: './layoutPicker.scss',
  imports: [Field, FilterSelect, Icon, MatButton, PageState],
  host: { '[hidden]': '!buildingType()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LayoutPicker implements OnInit {
  readonly buildingTypes = input.required<readonly Choice[]>();
  readonly buildingType = input.required<Choice | undefined>();
  readonly added = model.required<readonly Choice[]>();

  private readonly lists = inject(NewBidLists);
  private readonly modals = inject(ModalService);

  /**
   * Keyed by the row object, not its id, so `buildingType` must be the very object from
   * `buildingTypes`; an equal copy finds no loader.
   */
  private readonly layoutsByType = new Map<Choice | undefined, PageLoad<Choice[]>>();
  protected readonly offered = computed(() => this.layoutsByType.get(this.buildingType()));
  /** In the drop-down, not yet added. */
  protected readonly selectedLayout = linkedSignal<unknown, Choice | undefined>({
    source: this.buildingType,
    // A selected layout belongs to the former type, so a change of type clears it.
    computation: () => undefined,
  });

  /**
   * Required inputs can't be read in the constructor yet. The map is no signal, so it has to be
   * filled here, before the template first reads `offered`.
   */
  ngOnInit(): void {
    for (const type of this.buildingTypes())
      this.layoutsByType.set(type, new PageLoad(() => this.lists.layouts(type.id)));
  }

  protected addMovingLayout(): void {
    const layout = this.selectedLayout();
    if (layout) this.added.update((added) => [...added, layout]);
    this.selectedLayout.set(undefined);
  }

  protected async deleteLayout({ id }: Choice): Promise<void> {
    const question = this.modals.openOkCancelModal(
      'Are you sure you want to delete this layout?',
      'deleteLayout',
    );
    if (!(await question.result.catch(() => false))) return;
    // Filtering by id would drop every copy of the layout. With ids 4, 7, 4, deleting 4 leaves 7,
    // 4.
    const first = this.added().findIndex((layout) => layout.id === id);
    this.added.update((added) => added.filter((_, at) => at !== first));
  }
}
