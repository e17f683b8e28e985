import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { CurrencyService, type Currency } from '@/common/Account/Preferences/currencyService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { endTyping } from '@/common/Forms/endTyping';
import { ScreenSave } from '@/common/Forms/screenSave';
import { toFailure } from '@/common/Requests/requestFailure';
import { together, type SaveResult } from '@/common/Requests/saveResult';
import { pause } from '@/common/Utils/pause';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { AreaTaskService } from '@/domain/Bids/Areas/areaTaskService';
import type { Proposal } from '@/domain/Bids/Proposals/proposal';
import type { ProposalSet } from '@/domain/Bids/Proposals/proposalSet';
import { ProposalRows } from '@/domain/Bids/Proposals/proposalRows';
import type { Frequency } from '@/domain/Bids/Records/bidWork';
import type { Numeric } from '@/domain/Bids/Records/wire';
import { rowsOf } from '@/domain/Bids/replies';
import { BidShell } from '../../bidShell';
import { afterSync } from '../../Measuring/afterSync';
import { WordingLines } from '../Decision/wordingLines';
import { amountOf } from '../figures';
import { calculatingTime, PriceTab } from '../priceTab';

/**
 * The price worksheet of one bid: it loads, calculates and saves. A trade adds what it reads, its prices and its
 * writes. Provided by the trade's screen, below the Price tab.
 */
@Injectable()
export abstract class Worksheet {
  protected readonly shell = inject(BidShell);
  protected readonly tab = inject(PriceTab);
  readonly wordings = inject(WordingLines);
  private readonly areaTasks = inject(AreaTaskService);
  protected readonly proposals = inject(ProposalRows);
  private readonly currencies = inject(CurrencyService);
  private readonly user = inject(SignedInUser);
  private readonly saving = inject(ScreenSave);
  private readonly online = inject(OnlineGuard);
  private readonly modals = inject(ModalService);
  private readonly unsaved = inject(CheckChangesService);

  /** How long the calculation before a save takes. */
  protected readonly savingTime: number = calculatingTime;

  readonly load = new PageLoad(() => this.start());
  readonly currency = signal<Currency>({ xml1: '' });
  /** Per hour, as chosen from the Price tab's list. */
  readonly wage = signal<Numeric>(0);
  /** The least that a visit should cost. */
  readonly minPrice = signal<number>(0);
  readonly calculating = signal(false);

  private calculation?: Promise<boolean>;
  private isGone = false;

  constructor() {
    this.tab.setMenu(() => this.save());
    inject(DestroyRef).onDestroy(() => (this.isGone = true));
    afterSync(() => void this.catchUp());
  }

  /** Reads the trade's part of the bid. The wage and the currency are there by then. */
  protected abstract read(rows: ProposalSet): Promise<void>;
  /** Works out every price. The inputs can't change meanwhile. */
  protected abstract price(): Promise<void> | void;
  /** Takes over how the bid is stored by now. The changes made here stay. */
  protected renew(): Promise<void> | void {}
  /** Takes over what colleagues have changed, and creates what the other writes need the ids of. May reject. */
  protected beforeWrite(): Promise<void> | void {}
  /** Markup about what a save can't take now. It takes the rest. */
  protected leftOut(): string | undefined {
    return undefined;
  }
  /** Sends the trade's part of the bid, with the wage. */
  protected abstract write(): Promise<SaveResult>;

  /** The trade's frequencies, for the paragraphs that name one. */
  protected async readFrequencies(): Promise<Frequency[]> {
    return rowsOf(await this.areaTasks.getFrequencies({ db: this.shell.trade.bidDB }));
  }

  protected wageFrom({ bid, custom, default: standard }: ProposalSet): Numeric {
    const found = [bid, custom, standard].map((row) => amountOf(row['wages'])).find((wage) => wage);
    return found ?? 0;
  }

  /** The least that a visit should cost by the account's own rule, if it has one. */
  protected ownMinimum(custom: Proposal, [use, amount] = ['useminprice', 'minprice']): number | undefined {
    return custom[use] === 'u' ? amountOf(custom[amount]) : undefined;
  }

  updateWage(wage: string): void {
    this.wage.set(wage);
    this.tab.highlight('wage');
  }

  /** All lines anew. Gives whether it succeeded; the user has been told if not. */
  calculateAll(time = calculatingTime): Promise<boolean> {
    return (this.calculation ??= this.calculate(time).finally(() => (this.calculation = undefined)));
  }

  /** Changed inputs are calculated first, so that the prices saved belong to them. */
  async save(): Promise<void> {
    if (this.load.state() !== 'filled') return;
    const leftOut = this.leftOut();
    await this.saving.run({
      check: () => (this.calculation || this.isOutdated() ? this.calculateAll(this.savingTime) : true),
      write: async () => {
        await this.beforeWrite();
        return together([this.write(), this.wordings.save()]);
      },
      update: () => {
        this.markSaved();
        this.unsaved.setCheckChanges(!!leftOut);
      },
      ...(leftOut && { leave: () => this.modals.openErrorModal(leftOut).result }),
    });
  }

  /** Whether a save has to calculate first. */
  protected isOutdated(): boolean {
    return this.tab.worksheetChanged();
  }

  /** Runs also when a save was only queued. */
  protected markSaved(): void {
    this.tab.removeHighlight(true);
    this.tab.worksheetChanged.set(false);
    this.wordings.watch();
    this.watch();
  }

  /** From now on, a save sends what differs from the sheet as it is. */
  protected watch(): void {}

  /** A sync may have sent rooms that the price lacked, and texts whose line a colleague has deleted. */
  private async catchUp(): Promise<void> {
    if (this.load.state() !== 'filled' || this.saving.busy()) return;
    try {
      await Promise.all([this.renew(), this.wordings.renew()]);
    } catch {
      // The prices on show hold until the next sync, or until a save reads the lines again.
    }
  }

  private async start(): Promise<true> {
    const [rows, currency] = await Promise.all([
      this.proposals.readForWorksheet(this.shell.trade, this.shell.bid()),
      this.currencies.getCurrency({ user_id: this.user.userId }),
      this.wordings.read(),
    ]);
    this.currency.set(currency);
    this.wage.set(this.wageFrom(rows));
    await this.read(rows);
    await this.price();
    this.watch();
    return true;
  }

  private async calculate(time: number): Promise<boolean> {
    // A price of the user's own is rounded when its input is left.
    endTyping();
    // A save covers the screen by itself.
    this.calculating.set(!this.saving.busy());
    try {
      await pause(time);
      await this.price();
      this.tab.removeHighlight();
      return true;
    } catch (error) {
      const failureText = 'The price could not be calculated. Please try again.';
      if (!this.isGone) this.online.showFailure(toFailure(error), failureText);
      return false;
    } finally {
      this.calculating.set(false);
    }
  }
}
