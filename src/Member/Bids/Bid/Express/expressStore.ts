/*
 * Keeps the state of the express screen and turns its entries into rooms to be saved. start reads
 * the bid, then the catalogue and the rows that depend on it, and the scale, percentage and
 * surface totals are computed from the rows and the typed total. saveExpress hands a check and a
 * list of writes to the frame, whose batch also tells which rooms have gone out. Rows are found by
 * their key and replaced rather than altered, so that the signals notice each edit.
 */
import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { NetworkService } from '@/common/Utils/networkService';
import type { LoadState } from '@/common/Widgets/pageState/pageLoad';
import type { Numeric } from '@/domain/Bids/Records/wire';
import { surfaceNames } from '../Measuring/surfaceTotals';
import { figure, injectUnits } from '../Measuring/units';
import { ExpressFrame } from './expressFrame';
import { ExpressRequests, type CatalogueRow, type ExpressBid } from './expressRequests';
import {
  areasProblem,
  layoutsProblem,
  percentOf,
  roomsOf,
  surfaceTotalsOf,
  withChoices,
  type ExpressAreaRow,
} from './expressRows';

export const loadFailedText = 'Failed to load Express, Please try again later';

/**
 * One key for each room, such as "7 carpet" for row 7. isSent looks rooms up by the same key that
 * roomWrites gives them, so both must build it here.
 */
const roomKey = (row: ExpressAreaRow, surface: string) => `${row.key} ${surface}`;

/** The rows of the express screen, what is typed into them, and the rooms that they become. */
@Injectable()
export class ExpressStore {
  private readonly requests = inject(ExpressRequests);
  private readonly frame = inject(ExpressFrame);
  private readonly modals = inject(ModalService);
  private readonly network = inject(NetworkService);
  private readonly screen = inject(DestroyRef);

  readonly units = injectUnits();
  readonly hasLayouts = this.requests.hasLayouts;

  readonly state = signal<LoadState>('loading');
  readonly bid = signal<ExpressBid | undefined>(undefined);
  readonly rows = signal<readonly ExpressAreaRow[]>([]);
  readonly catalogue = signal<readonly CatalogueRow[]>([]);
  /** Of the building, in the user's unit. */
  readonly total = signal<Numeric>('');

  /**
   * A layout's entry is a footage already and is multiplied by 1. Elsewhere an entry of 25 with a
   * total of 2000 comes to 25 * 2000 * 0.01 = 500.
   */
  readonly scale = computed(() =>
    this.hasLayouts ? { total: 1, factor: 1 } : { total: figure(this.total()), factor: 0.01 },
  );
  readonly percent = computed(() => percentOf(this.rows()));
  readonly surfaceTotals = computed(() => surfaceTotalsOf(this.rows(), this.scale()));
  readonly hasSentAny = computed(() => this.frame.batch.hasSentAny());
  readonly hasRest = this.frame.hasRest;

  async start(): Promise<void> {
    this.state.set('loading');
    try {
      const bid = await this.requests.getBid();
      this.bid.set(bid);
      await this.loadExpress(bid);
      this.state.set('filled');
    } catch {
      // A failure of either read ends here, and saveExpress then does nothing, since it requires
      // 'filled'.
      this.state.set('failed');
    }
  }

  /** After a change of the areas. Offline, the cached rows would undo it on the screen. */
  async reload(): Promise<void> {
    if (this.network.isOfflineApp()) return;
    // Needs the bid that start has read. If a request fails, the rows on show remain, and the
    // message appears only while the screen is still there.
    await this.loadExpress(this.bid()!).catch(() => {
      if (!this.screen.destroyed) this.modals.openErrorModal(loadFailedText);
    });
  }

  change({ key }: ExpressAreaRow, fields: Partial<ExpressAreaRow>): void {
    this.rows.update((rows) => rows.map((row) => (row.key === key ? { ...row, ...fields } : row)));
  }

  remove({ key }: ExpressAreaRow): void {
    this.rows.update((rows) => rows.filter((row) => row.key !== key));
  }

  /** Some of its rooms went out with an "Enter" that failed for others, so its figures stand. */
  isSent(row: ExpressAreaRow): boolean {
    // Goes through all surfaces instead of the row's present rooms, so a room sent under an
    // earlier choice of floor still counts.
    return surfaceNames.some(({ code }) => this.frame.batch.isSent(roomKey(row, code)));
  }

  async saveExpress(): Promise<void> {
    if (this.state() !== 'filled') return;
    const recount = {
      // Reads the rows when it is called, not when the object is made, so it sends the list as it
      // stands at that moment.
      send: () => this.requests.calculateItemsCount(this.rows()),
      failureText: 'Failed to Process Express Items, Please try again later',
    };
    await this.frame.enter({
      check: () => this.isValid(),
      writes: () => this.roomWrites(),
      failureText: 'Failed to Process Express, Please try again later',
      lastWrite: this.requests.isJanitorial ? recount : undefined,
    });
  }

  private async loadExpress(bid: ExpressBid): Promise<void> {
    // Neither signal is set until both replies are in, so a failure leaves the catalogue and the
    // rows as they were.
    const [catalogue, rows] = await Promise.all([
      this.requests.getCatalogue(bid),
      this.requests.getRows(bid),
    ]);
    this.catalogue.set(catalogue);
    // The choices come from the rows at the time of the update, so whatever was typed while the
    // requests ran is kept.
    this.rows.update((shown) => withChoices(rows, shown));
  }

  private isValid(): boolean {
    const problem = this.hasLayouts
      ? layoutsProblem(this.rows())
      : areasProblem(this.rows(), this.scale().total);
    if (problem) this.modals.openErrorModal(problem);
    return !problem;
  }

  private roomWrites() {
    const { total, factor } = this.scale();
    // Entries are in the user's unit, rooms in the stored one. Only the total is converted, which
    // is enough: for a layout it is 1, so its stored value becomes the factor for each entry.
    const inFeet = { total: figure(this.units.stored(total)), factor };
    return this.rows().flatMap((row) =>
      roomsOf(row, inFeet).map(({ surface, sqft }) => ({
        key: roomKey(row, surface),
        send: () => this.requests.addRoom(row, surface, sqft),
      })),
    );
  }
}
