/*
 * Keeps a janitorial price as two worksheets, the one on the screen and a copy as last loaded or
 * saved; what differs between them counts as typed. A load reads the price and sets both from it.
 * Typing replaces single fields, and the derived figures follow at a recalculation or a save.
 * Before a save with a connection, and after a sync, the price is read anew and the typed fields
 * are laid over it, so that figures changed elsewhere aren't overwritten. Whatever depends on the
 * price throws until the first load has filled it.
 */
import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { UnclearFields } from '@/common/Forms/unclearFields';
import type { SaveResult } from '@/common/Requests/saveResult';
import { NetworkService } from '@/common/Utils/networkService';
import { pause } from '@/common/Utils/pause';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { JanitorialProposals } from '@/domain/Bids/Proposals/janitorialProposals';
import { UserProposalService } from '@/domain/Bids/Proposals/userProposalService';
import { BidShell } from '../../bidShell';
import type { AverageWageResult } from '../../modals/averageWageModal/averageWageModal';
import { afterSync } from '../../Measuring/afterSync';
import { calculatingTime, PriceTab } from '../priceTab';
import { hoursPerMonth } from './buildingFigures';
import { formatCurrency } from './formatCurrency';
import { minProfitOf, type PriceRates } from './monthlyPrice';
import { fixed, numberOf } from './numbers';
import { PriceLoader, type LoadedPrice } from './priceLoader';
import { calculateRecommendation } from './recommendation';
import { hasUnsavedChanges, hoursProblem, priceRecord, typedFields, typedMembers } from './saveRules';
import { calculateWorksheet, type JanitorialWorksheet } from './worksheet';

/** What the user types. */
export type PriceField = keyof PriceRates | 'finalPrice';

/**
 * These three can also be filled by a suggestion or a choice of the account. The flag records that
 * the user typed them, without which a recalculation couldn't tell them apart.
 */
const changeFlags: Partial<Record<PriceField, Partial<JanitorialWorksheet>>> = {
  overhead: { overheadChange: true },
  otherExpenses: { otherChange: true },
  profit: { profitChange: true },
};

/** The price of one janitorial bid: loaded, calculated and saved. Provided by its screen. */
@Injectable()
export class JanitorialStore {
  private readonly shell = inject(BidShell);
  private readonly tab = inject(PriceTab);
  private readonly loader = inject(PriceLoader);
  private readonly proposals = inject(JanitorialProposals);
  private readonly service = inject(UserProposalService);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly network = inject(NetworkService);

  readonly load = new PageLoad(() => this.start());
  /**
   * Everything below that builds on this throws before the load is done, so the template and the
   * methods have to check the state of `load` first.
   */
  private readonly price = computed(() => loaded(this.load.value()));
  readonly isOneTime = computed(() => this.price().isOneTime);
  readonly currencySymbol = computed(() => this.price().currencySymbol);
  /**
   * A one-time bid has no days or months to repeat in, so its amounts go without a unit.
   */
  readonly per = computed(() =>
    this.isOneTime() ? { day: '', month: '', hour: '' } : { day: '/day', month: '/mo', hour: '/hr' },
  );
  readonly useFinalPrice = computed(() => this.price().inputs.useFinalPrice);
  /**
   * Undefined where no minimum is set, which is not the same as a minimum of 0.
   */
  readonly minProfit = computed(() => minProfitOf(this.price().inputs.proposals));
  readonly storedRow = computed(() => this.price().inputs.proposals.bid);
  /**
   * Depends on the loaded price alone. Typing doesn't run it again, only a new read or a save
   * does.
   */
  readonly recommendation = computed(() => calculateRecommendation(this.price().inputs));

  /** Its derived figures belong to the fields as they were when last calculated. */
  private readonly edited = signal<JanitorialWorksheet | undefined>(undefined);
  /**
   * Must be replaced together with `edited` whenever a stored price is shown, or figures that came
   * from the server would count as typed.
   */
  private readonly copy = signal<JanitorialWorksheet | undefined>(undefined);
  readonly worksheet = computed(() => loaded(this.edited()));
  /**
   * Fields of a save whose outcome stayed unknown. They go on counting as typed even when they
   * equal the copy, since the server may hold something else.
   */
  private readonly unclear = new UnclearFields();
  readonly calculating = signal(false);
  private isGone = false;

  constructor() {
    this.tab.setMenu(() => this.save());
    this.tab.navigateFromModal.set(!!inject(UIRouterGlobals).params['navigateFromModal']);
    // Asks the signals directly, as `worksheet` would throw while nothing is loaded. An unclear
    // field is an unsaved change even if the two worksheets are the same.
    inject(CheckChangesService).follow(() => {
      const [edited, copy] = [this.edited(), this.copy()];
      if (!edited || !copy) return false;
      return this.unclear.of('').length > 0 || hasUnsavedChanges(edited, copy);
    });
    // A recalculation may still be waiting out its pause when the screen is left.
    inject(DestroyRef).onDestroy(() => (this.isGone = true));
    afterSync(() => void this.catchUp());
  }

  money(amount = ''): string {
    return this.currencySymbol() + formatCurrency(amount);
  }

  change(field: PriceField, value: string): void {
    // Only the field itself changes. After typing hours of 10, for example, the hours per month
    // stay at their last value until the next calculation.
    this.edited.set({ ...this.worksheet(), [field]: value, ...changeFlags[field] });
    this.tab.highlight(field);
  }

  /** From the average of several cleaners, which counts as typed. Otherwise the wage stays: a sync may have renewed it. */
  setWage({ result, use }: AverageWageResult): void {
    const worksheet = this.worksheet();
    if (use) this.change('wages', result);
    else this.edited.set({ ...worksheet, wages: fixed(numberOf(worksheet.wages), 2) });
  }

  async recalculate(): Promise<void> {
    this.calculating.set(true);
    // Typing during the pause still counts, because the worksheet is read only after it.
    await pause(calculatingTime);
    if (!this.isGone) this.calculate();
    this.calculating.set(false);
  }

  async save(): Promise<void> {
    // Without a loaded price, the check of the hours below would throw.
    if (this.load.state() !== 'filled') return;
    await this.saving.run({
      failureText: 'And Error Occured, Please Try Again',
      check: () => {
        const problem = hoursProblem(this.worksheet().hours, this.price().inputs.building);
        if (problem) this.modals.openErrorModal(problem);
        return !problem;
      },
      write: () => this.write(),
      update: () => {
        this.tab.removeHighlight(true);
        this.tab.worksheetChanged.set(false);
      },
    });
  }

  /**
   * What was typed without "Recalculate" counts too, and so does what colleagues have changed since. The price that the
   * server has now is shown after it.
   */
  private async write(): Promise<SaveResult> {
    // Has to come first: everything after it works with the price as the server has it now. If the
    // read fails, nothing is written. An offline app goes on with the price it has.
    if (!this.network.isOfflineApp()) this.renew(await this.read());
    // Taken only after the renewal, which replaces the loaded price.
    const { inputs, bid } = this.price();
    const worksheet = this.calculate();
    const proposals = await this.proposals.withBidRow(bid, inputs.proposals);
    const record = priceRecord(worksheet, loaded(this.copy()), { ...inputs, proposals });
    const { buildingFrequency, hoursPerDay } = inputs.building;
    // Worked out before the copy is replaced below. Afterwards the two worksheets are equal and
    // nothing would seem typed.
    const typed = this.typed();
    // Only the members behind typed fields are handed over as the change itself. The full record
    // and the stored values of its members go along beside it.
    const write = this.service.savePrice(typedMembers(record, typed), {
      shown: {},
      asked: {
        ofBid: this.proposals.namesOf(bid),
        isOneTime: this.isOneTime(),
        record,
        row: Object.fromEntries(Object.keys(record).map((name) => [name, proposals.bid[name]])),
        visitsPerMonth: hoursPerMonth('1', buildingFrequency),
        recommendedHours: Number(hoursPerDay),
      },
    });
    const result = await this.unclear.follow('', typed, write);
    // The copy stays as it was, so the typed fields still count as unsaved and the next attempt
    // includes them.
    if (result.outcome === 'failed') return result;
    // Should the next read fail, taking back an edit is a change of what was saved.
    this.copy.set(worksheet);
    const saved = { ...inputs, proposals: await this.proposals.readSet(bid) };
    // Through `show`, so that both worksheets start again from what is stored now.
    this.load.value.set(this.show({ ...this.price(), inputs: saved }));
    return result;
  }

  /** A sync may have sent rooms that the hours lacked. What was typed stays. */
  private async catchUp(): Promise<void> {
    // A save reads the price itself, so there is nothing to catch up on while one is running.
    if (this.load.state() !== 'filled' || this.saving.busy()) return;
    const price = await this.read().catch(() => undefined);
    // Asked again, as a save may have begun during the read, and its worksheet mustn't change
    // underneath it. After a failed read the screen simply keeps its price.
    if (price && !this.saving.busy()) this.renew(price);
  }

  private renew(price: LoadedPrice): void {
    // Must be gathered before `show`, which makes both worksheets equal and so wipes out the
    // difference that marks a field as typed.
    const typed = this.typed();
    this.load.value.set(this.show(price));
    // Puts the typed fields in before calculating, so that the derived figures follow from them:
    // with hours of "6" and 5 visits a week, 130.0 hours a month. The calculation would also turn
    // the field into "6.0", so the typed text is laid on top once more.
    this.edited.set({ ...this.worksheet(), ...typed });
    // The fields stay as typed, since the user may be in one of them.
    this.edited.set({ ...this.calculated(), ...typed });
  }

  private typed(): Partial<JanitorialWorksheet> {
    return typedFields(this.worksheet(), loaded(this.copy()), this.unclear.of(''));
  }

  /**
   * Changes nothing itself, which lets `renew` put the typed text back before the result is shown.
   */
  private calculated(): JanitorialWorksheet {
    return calculateWorksheet(this.price().inputs, this.recommendation(), this.worksheet());
  }

  /**
   * Unlike a renewal, this also replaces the typed text by its rounded form, as the user has
   * finished typing.
   */
  private calculate(): JanitorialWorksheet {
    const worksheet = this.calculated();
    this.edited.set(worksheet);
    this.tab.removeHighlight();
    return worksheet;
  }

  private read(): Promise<LoadedPrice> {
    return this.tab.follow(this.loader.read(this.shell.bid().id));
  }

  private async start(): Promise<LoadedPrice> {
    const price = await this.read();
    // Not awaited, so that the price appears without waiting for the other kind.
    void this.loader.fetchOtherKind(price);
    return this.show(price);
  }

  private show(price: LoadedPrice): LoadedPrice {
    // The stored figures replace all fields, but the marks of typing survive. On the first load
    // there is no worksheet yet, and they stay undefined.
    const { overheadChange, otherChange, profitChange } = this.edited() ?? {};
    // Calculated from the given price and not taken from `recommendation`, because `load` still
    // holds the previous price here, or none at all. The callers store the price only after this
    // returns.
    const stored = calculateWorksheet(price.inputs, calculateRecommendation(price.inputs));
    const worksheet = { ...stored, overheadChange, otherChange, profitChange };
    this.edited.set(worksheet);
    this.copy.set(worksheet);
    return price;
  }
}

/**
 * Only undefined counts as not loaded. Zero, null or an empty text pass through.
 */
function loaded<T>(value: T | undefined): T {
  if (value === undefined) throw new Error('The price is not loaded yet');
  return value;
}
