import { computed, effect, inject, Injectable, signal } from '@angular/core';
import { SessionService } from '@/common/Account/sessionService';
import { HistoryService } from '@/common/Navigation/historyService';
import { toFailure } from '@/common/Requests/requestFailure';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { BidRecords } from '@/domain/Bids/bidRecords';
import { BidHistoryService } from '@/domain/Bids/Combined/bidHistoryService';
import { ActiveBids } from '@/domain/Bids/Opening/activeBids';
import { toLoadedBid, type LoadedBid } from '@/domain/Bids/Records/loadedBid';
import { bidOfWageConst, bidWageConst } from '@/wiring/storageKeys';
import { tradeNamed, type TradeModule } from '@/wiring/tradeTable';

interface OpenBid {
  trade: TradeModule;
  id: string;
  /** Taken from the bid history: the user returns to where the jumps between a combined bid's members began. */
  fromSecondaryBid: boolean;
}

/**
 * The open bid, for the screens inside the shell. They are created only once it is loaded, so they can read
 * `bid()` and `trade` from the start. Provided by the shell's screen.
 */
@Injectable()
export class BidShell {
  private readonly records = inject(BidRecords);
  private readonly active = inject(ActiveBids);
  private readonly session = inject(SessionService);
  private readonly history = inject(HistoryService);
  private readonly bidHistory = inject(BidHistoryService);
  private readonly storage = inject(LocalStorageService);

  private readonly found = signal<OpenBid | null | undefined>(undefined);
  private hasReturned = false;

  /** Undefined until it is known which bid to open; null when there is none. */
  readonly open = this.found.asReadonly();
  readonly load = new PageLoad(() => this.start());

  readonly bid = computed(() => loaded(this.load.value()));
  readonly isGone = computed(() => toFailure(this.load.failure()).isGone);
  private checking?: Promise<void>;
  readonly fromCombined = !!this.history.getHistory().at(-1)?.name.includes('combined');

  constructor() {
    effect(() => {
      const bid = this.load.value();
      if (!bid) return;
      this.storage.set(bidOfWageConst, nameOf(this.trade, bid));
      if (bid.wages) this.storage.set(bidWageConst, bid.wages);
      else this.storage.remove(bidWageConst);
    });
  }

  /** Never take the trade from storage inside the shell: it may name another one. */
  get trade(): TradeModule {
    return loaded(this.open()).trade;
  }

  /** Rejects when the record can't be read; the bid then stays as it was. */
  async reloadBidData(): Promise<void> {
    this.load.value.set(await this.read(loaded(this.open())));
  }

  /** A colleague may delete the bid while it is open. Its screens then give way to a message. */
  checkExists(): Promise<void> {
    const { trade, id } = loaded(this.open());
    this.checking ??= this.records
      .read(trade, id)
      .then(
        () => undefined,
        (error: unknown) => {
          if (toFailure(error).isGone) this.load.failure.set(error);
        },
      )
      .finally(() => (this.checking = undefined));
    return this.checking;
  }

  /** For what a screen has saved or learned about the bid, and the other screens need. */
  update(fields: Partial<LoadedBid>): void {
    this.load.value.set({ ...this.bid(), ...fields });
  }

  /** The back action of a tab: to the bid that was left for this one, or else to the last screen. */
  readonly goBack = (): Promise<void> =>
    this.bidHistory.getBidHistory().length ? this.bidHistory.goBack() : this.history.goBack();

  /** For the Info tab: ends the return from a combined bid's members, if this is one. */
  finishReturn(): void {
    if (!this.open()?.fromSecondaryBid || this.hasReturned) return;
    this.hasReturned = true;
    this.history.popHistory();
    this.bidHistory.popHistory();
    void this.session.unsetSessionKey('fromSecondaryBid');
  }

  private async start(): Promise<LoadedBid | undefined> {
    const open = this.open() ?? (await this.findFirstOfJumps()) ?? this.findActive();
    this.found.set(open);
    if (!open) return undefined;
    void this.session.unsetSessionKey('optionsFromPrice');
    return this.read(open);
  }

  private async findFirstOfJumps(): Promise<OpenBid | null> {
    const first = this.bidHistory.getBidHistory().at(0);
    const trade = tradeNamed(first?.module);
    if (!first || !trade || !(await this.session.hasSessionKey('fromSecondaryBid'))) return null;
    return { trade, id: first.id, fromSecondaryBid: true };
  }

  private findActive(): OpenBid | null {
    const trade = this.active.selectedTrade();
    const id = trade && this.active.bidIdOf(trade);
    return trade && id ? { trade, id, fromSecondaryBid: false } : null;
  }

  private async read({ trade, id }: OpenBid): Promise<LoadedBid> {
    const bid = toLoadedBid(trade, await this.records.read(trade, id));
    // A server may leave the wage out. The one kept holds then, unless it is another bid's.
    const isKept = this.storage.get(bidOfWageConst) === nameOf(trade, bid);
    return { ...bid, wages: bid.wages || (isKept ? this.storage.get(bidWageConst) : null) };
  }
}

const nameOf = ({ key }: TradeModule, { id }: LoadedBid) => `${key} ${id}`;

function loaded<T>(value: T | null | undefined): T {
  if (!value) throw new Error('The bid is not loaded yet');
  return value;
}
