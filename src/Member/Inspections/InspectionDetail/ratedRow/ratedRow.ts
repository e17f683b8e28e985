import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { Icon } from '@/common/Widgets/icon/icon';
import { hasComments, hasImages, isUnsent, type ShownInspect } from '@/domain/Inspections/rating';

/** An area or an inspect in a list, which has the role "list": its score, and marks for notes and photos. */
@Component({
  selector: 'sv-rated-row',
  templateUrl: './ratedRow.html',
  styleUrl: './ratedRow.scss',
  imports: [Icon],
  host: { role: 'listitem' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RatedRow {
  readonly text = input.required<string | null>();
  readonly figure = input.required<string>();
  /** Whose notes and photos are marked. */
  readonly inspects = input.required<readonly ShownInspect[]>();
  readonly isDeficient = input(false);
  /** Whether it was rated without "Save". */
  readonly isUnsaved = input(false);
  readonly disabled = input(false);
  readonly open = output<void>();

  protected readonly isUnsent = computed(() => this.inspects().some(isUnsent));
  protected readonly hasComments = computed(() => this.inspects().some(hasComments));
  protected readonly hasImages = computed(() => this.inspects().some(hasImages));
}
