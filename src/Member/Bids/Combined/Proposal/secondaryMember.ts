/*
 * Shows one place beside the base, filled or empty, and lets the user pick a bid for it by trade.
 * The trade picked here is local and narrows the offer; the choice itself, removal and ticks are
 * emitted for the parent to carry out. Whether the bid is barred is judged by the same functions
 * that `canPrint` uses.
 */
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, output } from '@angular/core';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { moduleLookupConst, type TradeModule } from '@/wiring/tradeTable';
import { isHidden, isOfAnother, type Member } from './member';
import { MemberName } from './memberName';
import { MemberSections } from './memberSections';

/** A bid that goes with the base, or an empty slot for one. */
@Component({
  selector: 'sv-secondary-member',
  templateUrl: './secondaryMember.html',
  styleUrl: './secondaryMember.scss',
  imports: [FilterSelect, MemberName, MemberSections],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SecondaryMember {
  readonly member = input.required<Member>();
  readonly base = input.required<Member>();
  /**
   * Keyed by the `navName` of a trade. A trade without an entry gets an empty list.
   */
  readonly available = input.required<Record<string, { reportid: string; reportname: string }[]>>();
  /**
   * An empty slot at position 2 stays if it is the only one; at position 3 it can be removed even
   * then.
   */
  readonly isOnly = input.required<boolean>();

  readonly opened = output();
  readonly chosen = output<{ trade: TradeModule; reportId: string }>();
  readonly removed = output();
  readonly changed = output<Partial<Member>>();
  readonly refused = output();

  protected readonly trades = Object.values(moduleLookupConst).filter(({ proposal }) => proposal.canCombine);
  /** Only changes which bids are on offer. */
  protected readonly selectedTrade = linkedSignal(() => this.member().trade);
  protected readonly bids = computed(() => this.available()[this.selectedTrade()?.navName ?? ''] ?? []);
  protected readonly isHidden = computed(() => isHidden(this.member()));
  protected readonly isOfAnother = computed(() => isOfAnother(this.base(), this.member()));
  /** A package has at least one place besides the base's. */
  protected readonly canRemove = computed(
    () => !!this.member().reportId || !this.isOnly() || Number(this.member().position) !== 2,
  );
}
