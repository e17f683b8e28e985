import { computed, inject, Injectable, signal, type Signal } from '@angular/core';
import type { SaveResult } from '@/common/Requests/saveResult';
import { withoutMeasured } from '@/domain/Bids/Proposals/tradeProposal';
import { TradeBids } from '@/domain/Bids/Trades/tradeBids';
import { KeptChoices, unsavedOf } from '../../keptChoices';
import { BidShell } from '../bidShell';

/**
 * What a bid's proposal shall hold, as the Proposal tab shows it; it is stored only when the tab saves it. Each of
 * the two kinds of proposal provides its own.
 */
@Injectable()
export abstract class ProposalStore<Data extends object = object> {
  protected readonly shell = inject(BidShell);
  protected readonly trade = this.shell.trade;
  protected readonly bidId = this.shell.bid().id;

  private readonly tradeBids = inject(TradeBids);
  private readonly keptChoices = inject(KeptChoices);
  private readonly keptAs = `${this.trade.key} ${this.bidId}`;
  private stored?: Data;
  private readonly chosen = signal<Data | undefined>(undefined);
  private readonly isMeasured = signal(true);

  /** For a template that shows only once the tab is loaded. */
  readonly data = computed(() => (this.isMeasured() ? this.choices() : this.unmeasured(this.choices())));
  /** With those that show only once the bid is measured. */
  private readonly choices = computed(() => {
    const chosen = this.chosen();
    if (!chosen) throw new Error('The proposal is not loaded yet');
    return chosen;
  });
  /** The choices that make no sense without measurements, while there are none. */
  readonly locked = computed((): readonly string[] =>
    this.isMeasured() ? [] : this.trade.proposal.measuredChoices,
  );
  /** Whether there is anything to print. */
  abstract readonly enableButton: Signal<boolean>;

  async load(): Promise<void> {
    const [data] = await Promise.all([this.read(), this.measure()]);
    this.stored = data;
    this.choose({ ...data, ...this.keptChoices.of(this.keptAs), ...this.suggested() });
  }

  async measure(): Promise<void> {
    this.isMeasured.set(await this.tradeBids.mayBeMeasured(this.trade, this.bidId));
  }

  change(choices: Partial<Data>): void {
    this.choose({ ...this.choices(), ...choices });
  }

  async save(purpose?: 'email'): Promise<SaveResult> {
    // What can't be chosen yet is stored as left out.
    if (!this.isMeasured()) await this.measure();
    const data = this.data();
    const result = await this.write(purpose);
    if (result.outcome !== 'failed') {
      this.stored = data;
      this.choose(data);
    }
    return result;
  }

  abstract lacksPrice(): Promise<boolean>;
  /** Tells the user what is missing when it gives false. */
  abstract isComplete(): Promise<boolean>;

  /** The web site's preview of what was saved, and what the way there leaves behind. */
  abstract previewPath(): string;
  abstract markPreview(): void;
  abstract markOptions(): void;

  protected abstract read(): Promise<Data>;
  protected abstract write(purpose?: 'email'): Promise<SaveResult>;

  /** Choices that come with the way to the tab. They aren't saved yet. */
  protected suggested(): Partial<Data> {
    return {};
  }

  protected unmeasured(data: Data): Data {
    return withoutMeasured(this.trade, data);
  }

  /** Only what isn't saved is kept: colleagues may change the rest. */
  private choose(data: Data): void {
    this.chosen.set(data);
    this.keptChoices.keep(this.keptAs, unsavedOf(data, this.stored));
  }
}
