/*
 * Holds the price sheet of a window bid in signals, and reads, prices and saves it. Stored records
 * become rows and sizes in `open`, `price` works out each row from these and the ratings, and
 * `toSave` joins them into records again. `watch` notes those records as the starting point,
 * against which `write` finds what was changed. Reading anew goes through `takeOver`, which lays
 * the changes made here over what the server has by then. What the server lacks is kept apart from
 * the changes, since it has to be sent even if nobody touched it.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { changedFields } from '@/common/Forms/changedFields';
import { RowEdits } from '@/common/Forms/rowEdits';
import { together, type SaveResult } from '@/common/Requests/saveResult';
import { NetworkService } from '@/common/Utils/networkService';
import { sameText } from '@/common/Utils/sameText';
import { BidService } from '@/domain/Bids/bidService';
import { IncludedTypesDialog } from '@/domain/Bids/includedTypes/includedTypesDialog';
import { PaneLists } from '@/domain/Bids/Panes/paneLists';
import type { ProposalSet } from '@/domain/Bids/Proposals/proposalSet';
import type { GutterLine, ProposalFloor } from '@/domain/Bids/Records/priceRows';
import type { CountedFloor, WindowFloor } from '@/domain/Bids/Records/windowRows';
import { firstRow, rowsOf } from '@/domain/Bids/replies';
import { WindowReportService } from '@/domain/Bids/Trades/windowReportService';
import { hasAllCounts, withCounts } from '@/domain/Bids/Worksheets/floorCounts';
import { gutterKey, proposalFloorKey } from '@/domain/Bids/Worksheets/newWindowRows';
import {
  choicesIn,
  includedIn,
  includedToSave,
  type WindowChoices,
} from '@/domain/Bids/Worksheets/windowChoices';
import { WindowLists } from '@/domain/Bids/Worksheets/windowLists';
import { CountSaves } from '../../Measuring/countSaves';
import { amountOf } from '../figures';
import type { TypedPrices } from '../Worksheet/typedPrices';
import { Worksheet } from '../Worksheet/worksheet';
import { settlePrices, wholeOf } from './ownWindowPrices';
import { windowPrice, type WindowContext } from './windowPrice';
import {
  allGutters,
  allProposalFloors,
  asSaved,
  lengthOf,
  ownPricePairs,
  recordsToSave,
  rowKey,
  rowsOfSheet,
  sizeKey,
  sizesOf,
  totalOf,
  type Sizes,
  type WindowRecords,
  type WindowRow,
} from './windowSheet';
import { windowWordings } from './windowWordings';

/**
 * The id is compared strictly with the cleaning type of a row, so both have to be text.
 */
export interface CleaningType {
  id: string;
  name: string;
}

/** The price of a window bid: by floor, kind of window and cleaning type, with screens, grids and gutters. */
@Injectable()
export class WindowWorksheet extends Worksheet {
  private readonly service = inject(WindowReportService);
  private readonly bids = inject(BidService);
  private readonly panes = inject(PaneLists);
  private readonly countSaves = inject(CountSaves);
  private readonly lists = inject(WindowLists);
  private readonly dialogs = inject(IncludedTypesDialog);
  private readonly network = inject(NetworkService);

  protected override readonly savingTime = 0;

  readonly cleaningTypes = signal<readonly CleaningType[]>([]);
  /**
   * Stands until `read` finds the type with the same id in the list, which brings its name.
   */
  readonly selectedType = signal<CleaningType>({ id: '1', name: '' });
  /** Ratings of the building and of its glass, from "1" to "5". */
  readonly accessibility = signal('1');
  readonly condition = signal('1');
  private readonly included = signal(includedIn({}));

  /**
   * Sizes and own prices are edited in `sizes` and `rows`, not here. These records lag behind
   * until `toSave` joins the three, whereas the condition of a gutter is changed here directly.
   */
  readonly records = signal<WindowRecords>({ floors: [], proposalFloors: [], gutters: [] });
  private readonly rows = signal<readonly WindowRow[]>([]);
  private readonly sizes = signal<Sizes>({});
  private context: Pick<WindowContext, 'isCommercial' | 'adjustment'> = {
    isCommercial: false,
    adjustment: 1,
  };
  /** What the server lacks, and a save sends though nobody changed it. */
  private lacks = nothingMissing;
  /**
   * Finds changes by comparing rows with those last watched. The choices are a single row, so they
   * have a fixed key. Proposal floors and gutters may have no id yet and get keys of their own.
   */
  private readonly edits = {
    choices: new RowEdits<WindowChoices>([], () => 'bid'),
    floors: new RowEdits<WindowFloor>(ownPricePairs),
    proposalFloors: new RowEdits<ProposalFloor>(ownPricePairs, proposalFloorKey),
    gutters: new RowEdits<GutterLine>(ownPricePairs, gutterKey),
  };

  /**
   * A row without a cleaning type is shown under every type, the others just under their own.
   */
  readonly shownRows = computed(() =>
    this.rows().filter(({ cleaningType }) => !cleaningType || cleaningType === this.selectedType().id),
  );
  /**
   * Counts the rows of the selected cleaning type whose kind is ticked. The total of the gutters
   * below doesn't look at the ticks.
   */
  readonly total = computed(() => totalOf(this.shownRows().filter(({ kind }) => this.included()[kind])));
  /**
   * Looks at the rows of all cleaning types, not just the shown ones. A sheet without rows counts
   * as unmeasured.
   */
  readonly isUnmeasured = computed(() => this.rows().every((row) => !amountOf(this.sizeOf(row))));
  readonly gutterTotal = computed(() => totalOf(this.shownRows().filter(({ kind }) => kind === 'gutters')));

  /**
   * Rows with the same size key share one size, so setting it for one sets it for the others too.
   */
  sizeOf(row: WindowRow): string {
    return this.sizes()[sizeKey(row)];
  }

  /**
   * Leaves the prices as they are; they follow when `price` runs.
   */
  setSize(row: WindowRow, size: string): void {
    this.sizes.update((sizes) => ({ ...sizes, [sizeKey(row)]: size }));
    this.tab.highlight(sizeKey(row));
  }

  /**
   * Matched by key, because `open` and `price` replace the row objects and a caller may still hold
   * an older one.
   */
  setOwnPrices(row: WindowRow, own: TypedPrices): void {
    this.rows.update((rows) => rows.map((each) => (rowKey(each) === rowKey(row) ? { ...each, own } : each)));
  }

  setRating(rating: 'accessibility' | 'condition', key: string): void {
    this[rating].set(key);
    this.tab.highlight(rating);
  }

  /**
   * Compared as text, as a floor can be 1 in a new row and "1" in a stored one.
   */
  gutterOn(floor: number): GutterLine | undefined {
    return this.records().gutters.find((gutter) => sameText(gutter.floor, floor));
  }

  /**
   * Puts new objects in place of the old, since a signal doesn't notice a change within the array
   * it holds.
   */
  setGutterCondition(floor: number, accessibility: string): void {
    this.records.update((records) => ({
      ...records,
      gutters: records.gutters.map((gutter) =>
        sameText(gutter.floor, floor) ? { ...gutter, accessibility } : gutter,
      ),
    }));
    this.tab.highlight(`gutter-condition-${floor}`);
  }

  /** Only the total changes; the choice goes with the next save. A sync may have renewed the other kinds meanwhile. */
  async chooseIncluded(): Promise<void> {
    // Kept from before the dialog opens, as a sync can change the signal while it is open. If it
    // drops the gutters meanwhile and the user unticks the screens, just the screens differ from
    // `before`, and the gutters stay as the sync left them.
    const before = this.included();
    // A dialog that ends in a rejection counts as no choice, and nothing is changed or marked.
    const chosen = await this.dialogs.openIncludedTypesModal(before).result.catch(() => null);
    const changed = changedFields(chosen ?? {}, before);
    if (!Object.keys(changed).length) return;
    this.included.update((now) => ({ ...now, ...changed }));
    this.tab.worksheetChanged.set(true);
  }

  /**
   * Zero is too low even without a minimum, where the comparison alone would let it pass. With a
   * minimum of 50, a price of 49 is too low and 50 is not.
   */
  isTooLow(price: number): boolean {
    return price === 0 || price < this.minPrice();
  }

  /**
   * Count saves still under way are awaited first, or the floors could be read without them. The
   * signals are set after all lists have come, so a failed request leaves the sheet as it was.
   */
  protected async read(rows: ProposalSet): Promise<void> {
    await this.countSaves.settled();
    const { id, isCommercial } = this.shell.bid();
    const [counted, proposalFloors, gutters, cleaningTypes, adjustments, frequencies] = await Promise.all([
      this.panes.getPricedFloors(id),
      this.lists.getProposalFloors({ bidId: id }),
      this.lists.getGutters({ reportId: id }),
      this.bids.viewList<CleaningType>({ db: 'Window', table: 'CleaningType' }),
      this.service.getPriceAdjustmentForWorktype({ reportId: id }),
      this.readFrequencies(),
    ]);
    this.wordings.setup.set({ options: windowWordings, frequencies, hidesAreaUnit: true });
    this.minPrice.set(this.ownMinimum(rows.custom, ['useMinPrice', 'minPrice']) ?? 0);
    this.choose(choicesIn(rows.bid, this.wageFrom(rows)));

    const ofKind = sameText(isCommercial, 1);
    const factors = firstRow(adjustments);
    const factor = ofKind ? factors?.priceAdjustmentCommercial : factors?.priceAdjustmentResidential;
    // A factor that is missing or zero becomes 1.
    this.context = { isCommercial: ofKind, adjustment: amountOf(factor) || 1 };

    // Set before the records are made, because `allRecords` takes the cleaning types from this
    // signal.
    this.cleaningTypes.set(cleaningTypes);
    // Keeps the user's selection over a new read. If its id is no longer in the list, the old
    // object stays.
    this.selectedType.update((selected) => cleaningTypes.find((type) => type.id === selected.id) ?? selected);
    const stored = { floors: counted, proposalFloors: rowsOf(proposalFloors), gutters: rowsOf(gutters) };
    const records = this.allRecords(stored);
    this.noteMissing(rows, counted, records);
    this.open(records);
  }

  /**
   * Takes the floors as they were read, not those in `records`, where missing counts are already
   * filled in. A floor stored without a count, but with 24 panes, thus still makes the counts due.
   * Rows are due as soon as one proposal floor or gutter has no id.
   */
  private noteMissing({ bid }: ProposalSet, counted: readonly CountedFloor[], records: WindowRecords): void {
    const isNew = ({ id }: { id?: string }) => !id;
    this.lacks = {
      choices: !bid['id'],
      counts: !counted.every(hasAllCounts),
      rows: records.proposalFloors.some(isNew) || records.gutters.some(isNew),
    };
  }

  /** With new rows where the server has none. */
  private allRecords(stored: WindowRecords & { floors: readonly CountedFloor[] }): WindowRecords {
    const floors = stored.floors.map(withCounts);
    return {
      floors,
      proposalFloors: allProposalFloors(stored.proposalFloors, floors, this.cleaningTypes()),
      gutters: allGutters(stored.gutters, this.shell.bid().id),
    };
  }

  /**
   * Shows the given records in place of the present ones, and works out no prices.
   */
  private open(records: WindowRecords): void {
    this.records.set(records);
    this.sizes.update((shown) => sizesOf(records, this.tab.isMetric, shown));
    // Collected before the rows are replaced, as the stored prices alone don't tell which of the
    // two was typed. If both 2.5 each and 25 in total are unchanged, the shown pair stays with its
    // lead; if the stored total is now 30, the stored pair is taken.
    const shown = new Map(this.rows().map((row) => [rowKey(row), row.own]));
    const rows = rowsOfSheet(records).map((row) => {
      const own = shown.get(rowKey(row));
      // The one typed last still leads, unless a colleague has set another.
      return own?.each === row.own.each && own.total === row.own.total ? { ...row, own } : row;
    });
    this.rows.set(rows);
  }

  /**
   * Works out each row from its size, the ratings and the context that `read` has set. Own prices
   * are settled with the size: 2.5 each comes to 25 for ten screens and to 75 for thirty.
   */
  protected price(): void {
    const { isMetric } = this.tab;
    const context = {
      ...this.context,
      isMetric,
      wage: amountOf(this.wage()) ?? 0,
      accessibility: this.accessibility(),
      condition: this.condition(),
    };
    this.rows.update((rows) =>
      rows.map((row) => {
        // Is false for other kinds and undefined for a gutter without a record. Both then take the
        // whole number that was typed and the condition of the building, while a gutter with a
        // record uses its length and its own condition.
        const gutter = row.kind === 'gutters' && this.gutterOn(row.floor);
        const typed = this.sizeOf(row);
        const size = gutter ? lengthOf(gutter, typed, isMetric) : wholeOf(typed);
        const condition = gutter ? String(gutter.accessibility) : context.condition;
        return {
          ...row,
          own: settlePrices(row.kind, row.own, size),
          price: windowPrice(row, size, { ...context, condition }),
        };
      }),
    );
  }

  /**
   * Without this, the next save would again send rows and counts as due.
   */
  protected override markSaved(): void {
    this.lacks = nothingMissing;
    super.markSaved();
  }

  /**
   * Uses the same form as `write` does, so that a number written differently by the server isn't
   * taken for a change.
   */
  protected override watch(): void {
    const { floors, proposalFloors, gutters } = this.toSave();
    this.edits.floors.watch(floors);
    this.edits.proposalFloors.watch(proposalFloors);
    this.edits.gutters.watch(gutters);
    this.edits.choices.watch([this.choices()]);
  }

  /** Inputs that are changed already stay as they are until their save, which reads all anew. */
  protected override async renew(): Promise<void> {
    const stored = await this.readStored();
    // Asked after the read and not before it, since an input may be changed while the read is
    // under way.
    if (!this.tab.worksheetChanged()) this.takeOver(stored);
  }

  /**
   * Brings the ids of rows stored since the last read, so that the write changes those rows and
   * doesn't add them again.
   */
  protected override async beforeWrite(): Promise<void> {
    if (!this.network.isOfflineApp()) this.takeOver(await this.readStored());
  }

  /**
   * Sets no signal, so `renew` can still drop the result. Cleaning types, adjustments and
   * frequencies aren't read again and stay as `read` left them.
   */
  private async readStored() {
    const { id } = this.shell.bid();
    const [floors, proposalFloors, gutters, proposals] = await Promise.all([
      this.panes.getPricedFloors(id),
      this.lists.getProposalFloors({ bidId: id }),
      this.lists.getGutters({ reportId: id }),
      this.proposals.readForWorksheet(this.shell.trade, this.shell.bid()),
    ]);
    return { floors, proposalFloors: rowsOf(proposalFloors), gutters: rowsOf(gutters), proposals };
  }

  /** What colleagues have changed. The changes made here stay. */
  private takeOver(stored: Awaited<ReturnType<WindowWorksheet['readStored']>>): void {
    const { edits } = this;
    // Taken before `choose` and `open` replace the signals, which would lose the changes made
    // here. If a colleague set the wage to 21 and the condition was changed here, the sheet ends
    // up with both.
    const { floors, proposalFloors, gutters } = this.toSave();
    const { bid } = stored.proposals;
    const choices = choicesIn(bid, this.wageFrom(stored.proposals));
    this.choose(edits.choices.onto([choices], [this.choices()])[0]);
    const records = this.allRecords(stored);
    this.noteMissing(stored.proposals, stored.floors, records);
    // Brings the stored records into the form of `toSave`, so that the two can be compared field
    // by field.
    const now = asSaved(records, this.tab.isMetric);
    this.open({
      floors: edits.floors.onto(now.floors, floors),
      proposalFloors: edits.proposalFloors.onto(now.proposalFloors, proposalFloors),
      gutters: edits.gutters.onto(now.gutters, gutters),
    });
    this.price();
  }

  /**
   * Sends the choices and the counts together, as neither needs the other, and the gutters and
   * proposal floors after them. If the choices fail, these last two aren't sent.
   */
  protected async write(): Promise<SaveResult> {
    const { edits, service } = this;
    const { id: report_id, userAccessId: userAccess_id } = this.shell.bid();
    const { floors, proposalFloors, gutters } = this.toSave();
    const [ofBid, ofFloors] = await Promise.all([
      this.writeChoices(),
      this.writeRows(edits.floors, floors, ['id'], this.lacks.counts, (changed) =>
        service.updateFloors({ report_id, floors: changed }, { shown: { floors } }),
      ),
    ]);
    if (ofBid.outcome === 'failed') return ofBid;
    // The others name the row of the choices, which a first price makes.
    const asked = { userAccess_id };
    return together([
      Promise.resolve(ofBid),
      Promise.resolve(ofFloors),
      this.writeRows(edits.gutters, gutters, ['id', 'floor'], this.lacks.rows, (changed) =>
        service.updateGutterInfo({ report_id, gutters: changed }, { shown: { gutters }, asked }),
      ),
      this.writeRows(
        edits.proposalFloors,
        proposalFloors,
        ['id', 'floor', 'cleaningtype_id'],
        this.lacks.rows,
        (changed) =>
          service.updateProposalFloors(
            { report_id, floors: changed },
            { shown: { floors: proposalFloors }, asked },
          ),
      ),
    ]);
  }

  private async writeChoices(): Promise<SaveResult> {
    const { id: report_id, userAccessId: userAccess_id } = this.shell.bid();
    // Read once, so that the comparison, the request and `follow` deal with the same values even
    // if an input changes meanwhile.
    const choices = this.choices();
    const changes = this.edits.choices.changesOf(choices);
    // A first price is sent even if nothing was changed.
    if (!this.lacks.choices && !Object.keys(changes).length) return together([]);
    const ofBid = { report_id, userAccess_id };
    const write = this.service.updateProposalForPrice(
      { ...ofBid, data: { ...changes, ...ofBid } },
      { shown: { data: { ...choices, ...ofBid } } },
    );
    return this.edits.choices.follow([choices], write);
  }

  /** Sends what was changed of the rows, with the names by which the server's are found. */
  private async writeRows<Row extends object>(
    edits: RowEdits<Row>,
    rows: readonly Row[],
    names: readonly (keyof Row)[],
    isDue: boolean,
    write: (changed: Partial<Row>[]) => Promise<SaveResult>,
  ): Promise<SaveResult> {
    // Handed over as a bare function, so `isChanged` has to work without being called on `edits`.
    const changed = rows.filter(edits.isChanged);
    // When rows are due the request goes out even with an empty list of changes; the callers pass
    // the full rows along as `shown`.
    if (!changed.length && !isDue) return together([]);
    const named = (row: Row) => Object.fromEntries(names.map((name) => [name, row[name]])) as Partial<Row>;
    // A gutter whose length alone became 50 goes as that length with its id and floor. The names
    // are added last, since unchanged fields are left out of the changes.
    return edits.follow(changed, write(changed.map((row) => ({ ...edits.changesOf(row), ...named(row) }))));
  }

  /**
   * The one place where sizes and own prices go back into records. `watch`, `takeOver` and `write`
   * all rely on it giving the same form.
   */
  private toSave(): WindowRecords {
    return recordsToSave(this.records(), this.rows(), this.sizes(), this.tab.isMetric);
  }

  /**
   * The counterpart of `choose`: a field added to one has to be added to the other, or it would be
   * lost when the stored choices are taken over.
   */
  private choices(): WindowChoices {
    return {
      ...includedToSave(this.included()),
      wages: this.wage(),
      pricegen_accessibility: this.accessibility(),
      pricegen_condition: this.condition(),
    };
  }

  private choose(choices: WindowChoices): void {
    this.included.set(includedIn(choices));
    this.wage.set(choices.wages);
    this.accessibility.set(choices.pricegen_accessibility);
    this.condition.set(choices.pricegen_condition);
  }
}

/**
 * May stand below the class, because its fields are set when an instance is made, after the module
 * has run. The object is shared, so `lacks` is always replaced and never changed in place.
 */
const nothingMissing = { choices: false, counts: false, rows: false };
