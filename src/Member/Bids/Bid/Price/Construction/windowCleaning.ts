import { computed, inject, Injectable, signal } from '@angular/core';
import { dataOrThrow, together, type SaveResult } from '@/common/Requests/saveResult';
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

  /** Without its id, a row would be stored once more at each save. */
  async createRows(): Promise<void> {
    if (!this.isInUse()) return;
    const id = this.block().id ?? (await this.createBlock());
    if (this.floors().every((floor) => floor.id)) return;
    await this.takeFloorIds(id);
    const missing = this.floors().filter((floor) => !floor.id);
    if (!missing.length) return;
    const floors = missing.map((floor) => ({ ...floor, window_cleaning_id: id }));
    dataOrThrow(await this.service.addCleaningFloors({ floors }));
    await this.takeFloorIds(id);
  }

  write(): Promise<SaveResult> {
    if (!this.isInUse()) return together([]);
    const data = { ...this.block(), ...this.totals(), totals: this.prices() };
    return together([
      this.service.updateCleaningFloorPanes({ floors: this.floors() }),
      this.service.updateWindowCleaningData({ data }),
    ]);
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
