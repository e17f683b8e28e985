/*
 * Offers the sections of one bid as choices, with a scope for those that have one. It holds no
 * state of its own: the lists are computed from `member`, and a tick leaves as a partial change
 * that the parent has to merge and pass back in.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { ChoiceBox } from '@/domain/Bids/Proposals/screens/choiceBox';
import { sectionsOf, type Member, type Section } from './member';

/** What of one bid goes into the package. */
@Component({
  selector: 'sv-member-sections',
  templateUrl: './memberSections.html',
  styleUrl: './memberSections.scss',
  imports: [ChoiceBox, FilterSelect],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MemberSections {
  readonly member = input.required<Member>();
  readonly isBase = input(false, { transform: booleanAttribute });
  readonly changed = output<Partial<Member>>();
  /** A tap on what needs measurements, which the bid doesn't have. */
  readonly refused = output();

  /**
   * The member must have a trade: `sectionsOf` reads its key at once and would throw for an empty
   * slot.
   */
  protected readonly sections = computed(() => sectionsOf(this.member().trade!, this.isBase()));
  protected readonly isUnmeasured = computed(() => this.member().hasMeasurements === false);
  protected readonly scopes = computed(() => [
    { label: this.member().isResidential ? 'Total Residence' : 'Total Building', value: 'B' },
    { label: 'By Area', value: 'A' },
  ]);

  protected readonly scope = computed(() =>
    this.scopes().find(({ value }) => value === this.member().taskView?.value),
  );

  /**
   * False keeps the scope as it is, and `refused` tells the parent why. Unanswered measurements,
   * still undefined, don't block.
   */
  protected readonly mayPickScope = () => {
    if (this.isUnmeasured()) this.refused.emit();
    return !this.isUnmeasured();
  };

  protected tick({ key }: Section, checked: boolean): void {
    this.changed.emit({ [key]: checked });
  }
}
