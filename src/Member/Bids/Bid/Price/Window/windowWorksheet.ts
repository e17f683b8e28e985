import { computed, inject, Injectable, signal } from '@angular/core';
import { RowEdits } from '@/common/Forms/rowEdits';
import { together, type SaveResult } from '@/common/Requests/saveResult';
import { NetworkService } from '@/common/Utils/networkService';
import { sameText } from '@/common/Utils/sameText';
import { BidService } from '@/domain/Bids/bidService';
import { IncludedTypesDialog } from '@/domain/Bids/includedTypes/includedTypesDialog';
import { PaneLists } from '@/domain/Bids/Panes/paneLists';
import type { Proposal } from '@/domain/Bids/Proposals/proposal';
import type { ProposalSet } from '@/domain/Bids/Proposals/proposalSet';
import type { GutterLine, ProposalFloor } from '@/domain/Bids/Records/priceRows';
import type { CountedFloor, WindowFloor } from '@/domain/Bids/Records/windowRows';
import { firstRow, rowsOf } from '@/domain/Bids/replies';
import { WindowReportService } from '@/domain/Bids/Trades/windowReportService';
import { gutterKey, proposalFloorKey, WindowLists } from '@/domain/Bids/Worksheets/windowLists';
import { amountOf } from '../figures';
import type { TypedPrices } from '../Worksheet/typedPrices';
import { Worksheet } from '../Worksheet/worksheet';
import { settlePrices, wholeOf } from './ownWindowPrices';
import { windowPrice, type WindowContext } from './windowPrice';
import { choicesIn, includedIn, includedToSave, type WindowChoices } from './windowProposal';
import {
  allGutters,
  allProposalFloors,
  asSaved,
  enteredIn,
  hasCounts,
  lengthOf,
  ownPricePairs,
  recordsToSave,
  rowKey,
  rowsOfSheet,
  sizeKey,
  sizesOf,
  totalOf,
  withCounts,
  type Sizes,
  type WindowRecords,
  type WindowRow,
} from './windowSheet';
import { windowWordings } from './windowWordings';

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
  private readonly lists = inject(WindowLists);
  private readonly dialogs = inject(IncludedTypesDialog);
  private readonly network = inject(NetworkService);

  protected override readonly savingTime = 0;

  readonly cleaningTypes = signal<readonly CleaningType[]>([]);
  readonly selectedType = signal<CleaningType>({ id: '1', name: '' });
  /** Ratings of the building and of its glass, from "1" to "5". */
  readonly accessibility = signal('1');
  readonly condition = signal('1');
  private readonly included = signal(includedIn({}));

  readonly records = signal<WindowRecords>({ floors: [], proposalFloors: [], gutters: [] });
  private readonly rows = signal<readonly WindowRow[]>([]);
  private readonly sizes = signal<Sizes>({});
  private context: Pick<WindowContext, 'isCommercial' | 'adjustment'> = {
    isCommercial: false,
    adjustment: 1,
  };
  /** Of the bid's own proposal row. */
  private proposalId?: string;
  /** The server has no counts for a price until one is saved after the panes were counted. */
  private lacksCounts = false;
  private readonly edits = {
    choices: new RowEdits<WindowChoices>([], () => 'bid'),
    floors: new RowEdits<WindowFloor>(ownPricePairs),
    proposalFloors: new RowEdits<ProposalFloor>(ownPricePairs, proposalFloorKey),
    gutters: new RowEdits<GutterLine>(ownPricePairs, gutterKey),
  };

  readonly shownRows = computed(() =>
    this.rows().filter(({ cleaningType }) => !cleaningType || cleaningType === this.selectedType().id),
  );
  readonly total = computed(() => totalOf(this.shownRows().filter(({ kind }) => this.included()[kind])));
  readonly isUnmeasured = computed(() => this.rows().every((row) => !amountOf(this.sizeOf(row))));
  readonly gutterTotal = computed(() => totalOf(this.shownRows().filter(({ kind }) => kind === 'gutters')));

  sizeOf(row: WindowRow): string {
    return this.sizes()[sizeKey(row)];
  }

  setSize(row: WindowRow, size: string): void {
    this.sizes.update((sizes) => ({ ...sizes, [sizeKey(row)]: size }));
    this.tab.highlight(sizeKey(row));
  }

  setOwnPrices(row: WindowRow, own: TypedPrices): void {
    this.rows.update((rows) => rows.map((each) => (rowKey(each) === rowKey(row) ? { ...each, own } : each)));
  }

  setRating(rating: 'accessibility' | 'condition', key: string): void {
    this[rating].set(key);
    this.tab.highlight(rating);
  }

  gutterOn(floor: number): GutterLine | undefined {
    return this.records().gutters.find((gutter) => sameText(gutter.floor, floor));
  }

  setGutterCondition(floor: number, accessibility: string): void {
    this.records.update((records) => ({
      ...records,
      gutters: records.gutters.map((gutter) =>
        sameText(gutter.floor, floor) ? { ...gutter, accessibility } : gutter,
      ),
    }));
    this.tab.highlight(`gutter-condition-${floor}`);
  }

  /** Only the total changes; the choice goes with the next save. */
  async chooseIncluded(): Promise<void> {
    const chosen = await this.dialogs.openIncludedTypesModal(this.included()).result.catch(() => null);
    if (chosen) this.included.set(chosen);
  }

  isTooLow(price: number): boolean {
    return price === 0 || price < this.minPrice();
  }

  protected async read(rows: ProposalSet): Promise<void> {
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
    this.proposalId = idIn(rows.bid);

    const ofKind = sameText(isCommercial, 1);
    const factors = firstRow(adjustments);
    const factor = ofKind ? factors?.priceAdjustmentCommercial : factors?.priceAdjustmentResidential;
    this.context = { isCommercial: ofKind, adjustment: amountOf(factor) || 1 };

    this.cleaningTypes.set(cleaningTypes);
    this.selectedType.update((selected) => cleaningTypes.find((type) => type.id === selected.id) ?? selected);
    this.open(
      this.allRecords({
        floors: counted,
        proposalFloors: rowsOf(proposalFloors),
        gutters: rowsOf(gutters),
      }),
    );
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

  private open(records: WindowRecords): void {
    this.records.set(records);
    this.sizes.set(sizesOf(records, this.tab.isMetric));
    this.rows.set(rowsOfSheet(records));
  }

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
    if (!this.tab.worksheetChanged()) this.takeOver(stored);
  }

  /** Rows that were new at the last save have ids by now: without them, the server would add the rows again. */
  protected override async beforeWrite(): Promise<void> {
    if (!this.network.isOfflineApp() || this.hasNewRows()) this.takeOver(await this.readStored());
  }

  private hasNewRows(): boolean {
    const { proposalFloors, gutters } = this.records();
    return [...proposalFloors, ...gutters].some(({ id }) => !id);
  }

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
    const { floors, proposalFloors, gutters } = this.toSave();
    const { bid } = stored.proposals;
    this.proposalId = idIn(bid) ?? this.proposalId;
    this.lacksCounts = !stored.floors.every(hasCounts);
    const choices = choicesIn(bid, this.wageFrom(stored.proposals));
    this.choose(edits.choices.onto([choices], [this.choices()])[0]);
    const now = asSaved(this.allRecords(stored), this.tab.isMetric);
    this.open({
      floors: edits.floors.onto(now.floors, floors),
      proposalFloors: edits.proposalFloors.onto(now.proposalFloors, proposalFloors),
      gutters: edits.gutters.onto(now.gutters, gutters),
    });
    this.price();
  }

  protected async write(): Promise<SaveResult> {
    const { id: report_id } = this.shell.bid();
    const { floors, proposalFloors, gutters } = this.toSave();
    const { edits } = this;
    const writeFloors = (rows: readonly WindowFloor[]) =>
      this.service.updateFloors({ floors: rows, report_id });
    // Without a signal they may be old by the time that they are sent.
    const sendsAll = this.lacksCounts && !this.network.isOfflineApp();
    const [ofBid, ofFloors] = await Promise.all([
      this.writeChoices(),
      sendsAll ? edits.floors.follow(floors, writeFloors(floors)) : edits.floors.save(floors, writeFloors),
    ]);
    if (ofBid.outcome === 'failed') return ofBid;
    if (ofBid.outcome === 'saved') this.proposalId = ofBid.data?.id ?? this.proposalId;
    const result = await together([
      Promise.resolve(ofBid),
      Promise.resolve(ofFloors),
      this.writeRows(edits.gutters, gutters, (rows) =>
        this.service.updateGutterInfo({ gutters: rows, report_id }),
      ),
      this.writeRows(edits.proposalFloors, proposalFloors, (rows) =>
        this.service.updateProposalFloors({ floors: rows, report_id }),
      ),
    ]);
    // The next save may have no signal to ask for the ids of new rows, and would bring all of them again.
    if (result.outcome === 'saved' && this.hasNewRows()) {
      await this.readStored().then(
        (stored) => this.takeOver(stored),
        () => undefined,
      );
    }
    return result;
  }

  private async writeChoices(): Promise<SaveResult<{ id?: string } | undefined>> {
    const { id: report_id, userAccessId: userAccess_id } = this.shell.bid();
    const [choices, id] = [this.choices(), this.proposalId];
    const changes = this.edits.choices.changesOf(choices);
    if (id && !Object.keys(changes).length) return { outcome: 'saved', data: { id } };
    // The first price is saved whole, unless a colleague may have saved it by the time that this one is sent.
    const isFirst = !id && !this.network.isOfflineApp();
    const data = { ...(isFirst ? choices : changes), id, report_id, userAccess_id };
    const write = this.service.updateProposalForPrice({ data, report_id, userAccess_id });
    return this.edits.choices.follow([choices], write);
  }

  /** Sends the changed rows, with those that the server lacks. */
  private async writeRows<Row extends ProposalFloor | GutterLine>(
    edits: RowEdits<Row>,
    rows: readonly Row[],
    write: (rows: Row[]) => Promise<SaveResult>,
  ): Promise<SaveResult> {
    const isOffline = this.network.isOfflineApp();
    const link = this.proposalId ? { userProposal_id: this.proposalId } : {};
    const toSend = (row: Row) =>
      isOffline && !row.id ? { ...enteredIn(row), ...edits.changesOf(row) } : row;
    const sent = rows.filter((row) => !row.id || edits.isChanged(row));
    if (!sent.length) return { outcome: 'saved', data: undefined };
    return edits.follow(sent, write(sent.map((row) => ({ ...toSend(row), ...link }))));
  }

  private toSave(): WindowRecords {
    return recordsToSave(this.records(), this.rows(), this.sizes(), this.tab.isMetric);
  }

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

const idIn = ({ id }: Proposal) => (id == null ? undefined : String(id));
