import { computed, inject, Injectable, signal, type Signal } from '@angular/core';
import type { SaveResult } from '@/common/Requests/saveResult';
import { withoutMeasured } from '@/domain/Bids/Proposals/tradeProposal';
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

  private readonly chosen = signal<Data | undefined>(undefined);
  private readonly isMeasured = signal(true);

  /** For a template that shows only once the tab is loaded. */
  readonly data = computed(() => {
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

  async load(isMeasured: Promise<boolean>): Promise<void> {
    const [data, measured] = await Promise.all([this.read(), isMeasured]);
    this.isMeasured.set(measured);
    this.chosen.set(measured ? data : this.unmeasured(data));
  }

  change(choices: Partial<Data>): void {
    this.chosen.set({ ...this.data(), ...choices });
  }

  abstract lacksPrice(): Promise<boolean>;
  /** Tells the user what is missing when it gives false. */
  abstract isComplete(): Promise<boolean>;
  abstract save(purpose?: 'email'): Promise<SaveResult>;

  /** The web site's preview of what was saved, and what the way there leaves behind. */
  abstract previewPath(): string;
  abstract markPreview(): void;
  abstract markOptions(): void;

  protected abstract read(): Promise<Data>;

  protected unmeasured(data: Data): Data {
    return withoutMeasured(this.trade, data);
  }
}
