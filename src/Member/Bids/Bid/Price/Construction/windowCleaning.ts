import { computed, inject, Injectable, signal } from '@angular/core';
import { dataOrThrow, together, type SaveResult } from '@/common/Requests/saveResult';
import { RowEdits } from '@/common/Forms/rowEdits';
import { NetworkService } from '@/common/Utils/networkService';
import { sameText } from '@/common/Utils/sameText';
import type { WindowCleaningBlock, WindowCleaningFloor } from '@/domain/Bids/Records/priceRows';
import type { Numeric } from '@/domain/Bids/Records/wire';
import { firstRow, rowsOf } from '@/domain/Bids/replies';
import { ConstructionReportService } from '@/domain/Bids/Trades/constructionReportService';
import { WorksheetLists } from '@/domain/Bids/Worksheets/worksheetLists';
import { BidShell } from '../../bidShell';
import { amountOf } from '../figures';
import { PriceTab } from '../priceTab';
import { windowCleaningPrice, type WindowPrices } from './windowCleaningPrice';

const newBlock: WindowCleaningBlock = { condition: 1, accessibility: 1 };
const newFloors = Array.from({ length: 20 }, (_, at): WindowCleaningFloor => ({
  floorNumber: String(at + 1),
  panes: 0,
}));

/** The windows of a construction bid, counted by floor. They are priced and saved apart from the worktypes. */
@Injectable()
export class WindowCleaning {
  private readonly service = inject(ConstructionReportService);
  private readonly lists = inject(WorksheetLists);
  private readonly tab = inject(PriceTab);
  private readonly ofBid = { report_id: inject(BidShell).bid().id };

  private readonly network = inject(NetworkService);
  // A colleague may enter the first windows meanwhile. Those entered here are changes of them.
  private readonly floorEdits = new RowEdits<WindowCleaningFloor>([], ({ floorNumber }) => floorNumber);
  private readonly blockEdits = new RowEdits<WindowCleaningBlock>([], () => 'block');
  /** The windows as stored. Empty once a save has failed, undefined until they are loaded. */
  private saved?: string;

  readonly block = signal(newBlock);
  readonly floors = signal<readonly WindowCleaningFloor[]>(newFloors);
  readonly prices = signal<WindowPrices | undefined>(undefined);

  /** Most bids have no window cleaning, and no record of it. */
  private readonly isInUse = computed(() => {
    const { id, condition, accessibility } = this.block();
    return !!id || condition !== 1 || accessibility !== 1 || this.floors().some(({ panes }) => panes !== 0);
  });

  /** The panes and square feet that the server keeps with the record. */
  private readonly totals = computed(() => {
    const sum = (amounts: unknown[]) => amounts.reduce<number>((all, each) => all + (amountOf(each) ?? 0), 0);
    const [first] = this.floors();
    return {
      paneTotal: sum(this.floors().map(({ panes }) => panes)),
      sqftTotal: sum(this.floors().map(({ sqft }) => sqft)),
      firstFloorPanes: sum([first.panes]),
      firstFloorSqft: sum([first.sqft]),
    };
  });

  async read(): Promise<void> {
    const block = firstRow(await this.lists.getWindowCleaning(this.ofBid));
    if (!block?.id) return;
    this.block.set(block);
    const stored = await this.readFloors(block.id);
    this.floors.set(newFloors.map((floor) => ({ ...floor, ...storedAt(stored, floor) })));
  }

  setPanes(floorNumber: string, typed: unknown): void {
    const panes = amountOf(typed) ?? 0;
    this.floors.update((floors) =>
      floors.map((floor) => (floor.floorNumber === floorNumber ? { ...floor, panes } : floor)),
    );
    this.tab.highlight('window-panes');
  }

  choose(field: 'condition' | 'accessibility', key: string): void {
    this.block.update((block) => ({ ...block, [field]: key }));
    this.tab.highlight(`window-${field}`);
  }

  price(wage: number): void {
    const { condition, accessibility } = this.block();
    const { paneTotal, firstFloorPanes } = this.totals();
    const panes = { firstFloorPanes, upperPanes: paneTotal - firstFloorPanes };
    this.prices.set(windowCleaningPrice({ condition, accessibility, ...panes }, wage));
  }

  /** Without a signal the first windows can't be saved: each of their rows needs the id of another. */
  mustWait(): boolean {
    return this.network.isOfflineApp() && this.lackRows() && this.isChanged();
  }

  /** From now on, changes are those against the windows as they are. */
  watch(): void {
    if (this.mustWait()) return;
    this.floorEdits.watch(this.floors());
    this.blockEdits.watch([this.block()]);
    this.saved = this.asText();
  }

  /** Takes over what colleagues have changed since: the totals are of all floors. */
  async renew(): Promise<void> {
    const { id } = this.block();
    if (!id || this.network.isOfflineApp()) return;
    const [block, floors] = await Promise.all([
      this.lists.getWindowCleaning(this.ofBid),
      this.readFloors(id),
    ]);
    const stored = newFloors.map((floor) => ({ ...floor, ...storedAt(floors, floor) }));
    this.floors.set(this.floorEdits.onto(stored, this.floors()));
    this.block.set(this.blockEdits.onto(rowsOf(block), [this.block()])[0] ?? this.block());
  }

  /** Without its id, a row would be stored once more at each save. */
  async createRows(): Promise<void> {
    if (!this.lackRows() || this.network.isOfflineApp()) return;
    if (!this.block().id) await this.findBlock();
    const id = this.block().id ?? (await this.createBlock());
    if (this.floors().every((floor) => floor.id)) return;
    await this.takeFloorIds(id);
    const missing = this.floors().filter((floor) => !floor.id);
    if (!missing.length) return;
    const floors = missing.map((floor) => ({ ...floor, window_cleaning_id: id }));
    dataOrThrow(await this.floorEdits.follow(missing, this.service.addCleaningFloors({ floors })));
    await this.takeFloorIds(id);
  }

  write(): Promise<SaveResult> {
    if (!this.isInUse() || this.lackRows() || !this.isChanged()) return together([]);
    // What only a sync or another wage has changed may be old by the time that it is sent.
    if (this.network.isOfflineApp() && !this.isEdited()) return together([]);
    this.saved = '';
    return together([
      this.floorEdits.save(this.floors(), (floors) => this.service.updateCleaningFloorPanes({ floors })),
      this.writeBlock(),
    ]);
  }

  private writeBlock(): Promise<SaveResult> {
    const shown = this.dataToSave();
    const { id, condition: _c, accessibility: _a, ...totals } = shown;
    const data = { ...totals, ...this.blockEdits.changesOf(this.block()), id };
    return this.service.updateWindowCleaningData({ data }, { shown: { data: shown }, asked: this.ofBid });
  }

  private lackRows(): boolean {
    return this.isInUse() && (!this.block().id || this.floors().some((floor) => !floor.id));
  }

  private isChanged(): boolean {
    return this.saved !== undefined && this.asText() !== this.saved;
  }

  /** Whether the user has changed them, or a save of theirs has failed. */
  private isEdited(): boolean {
    const { floorEdits, blockEdits } = this;
    return !this.saved || blockEdits.isChanged(this.block()) || this.floors().some(floorEdits.isChanged);
  }

  private asText(): string {
    return JSON.stringify([this.dataToSave(), this.floors().map(({ panes }) => panes)]);
  }

  private dataToSave() {
    return { ...this.block(), ...this.totals(), totals: this.prices() };
  }

  private async findBlock(): Promise<void> {
    const id = firstRow(await this.lists.getWindowCleaning(this.ofBid))?.id;
    if (id) this.block.update((block) => ({ ...block, id }));
  }

  private async createBlock(): Promise<Numeric> {
    const id = dataOrThrow(await this.service.addWindowCleaningData(this.ofBid));
    this.block.update((block) => ({ ...block, id }));
    // So that the phone has it without a signal too.
    await this.lists.getWindowCleaning(this.ofBid).catch(() => undefined);
    return id;
  }

  private async readFloors(id: Numeric): Promise<WindowCleaningFloor[]> {
    return rowsOf(await this.lists.getCleaningFloors({ window_cleaning_id: String(id) }));
  }

  private async takeFloorIds(id: Numeric): Promise<void> {
    const stored = await this.readFloors(id);
    this.floors.update((floors) => floors.map((floor) => ({ ...storedAt(stored, floor), ...floor })));
  }
}

const storedAt = (stored: WindowCleaningFloor[], { floorNumber }: WindowCleaningFloor) =>
  stored.find((floor) => sameText(floor.floorNumber, floorNumber));
