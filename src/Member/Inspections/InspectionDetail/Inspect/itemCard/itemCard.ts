import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { Icon } from '@/common/Widgets/icon/icon';
import { colorOf, isDeficientLevel, levelOf, type ShownItem } from '@/domain/Inspections/rating';
import { nullRatingConst } from '@/wiring/nullRatingConst';

/** A rated item: its levels to choose from while the inspection is open, else the chosen one. */
@Component({
  selector: 'sv-item-card',
  templateUrl: './itemCard.html',
  styleUrl: './itemCard.scss',
  imports: [Icon, MatIconButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ItemCard {
  readonly item = input.required<ShownItem>();
  /** Of the chosen level, which may not be saved yet; null for N/A. */
  readonly levelId = input.required<string | null>();
  readonly isOpen = input.required<boolean>();
  readonly mayWriteNotes = input.required<boolean>();
  readonly mayTakePhotos = input.required<boolean>();
  /** The id of the chosen level; null for N/A. */
  readonly rate = output<string | null>();
  readonly note = output<void>();
  readonly photos = output<void>();

  protected readonly colorOf = colorOf;
  protected readonly level = computed(() =>
    levelOf({ ratingLevelsId: this.levelId(), ratingLevels: this.item().ratingLevels }),
  );
  protected readonly choices = computed(() => [...this.item().ratingLevels, nullRatingConst]);
  protected readonly isDeficient = computed(() => !this.isOpen() && isDeficientLevel(this.level()));
}
