/*
 * Holds the draft of one customer or prospect for its screen and feeds it from two readings of the
 * same list. Rows left from an earlier reading go on show first; the newer ones are then merged
 * into that same draft, so that what was typed meanwhile survives. The draft, the buildings and
 * the up-to-date flag derive from the page's value and state, so setting that value early is
 * enough to show the record. Saving hands the checks, the write and the updates after it to
 * `ScreenSave`.
 */
import { computed, effect, inject, Injectable, signal, untracked } from '@angular/core';
import { BuildingAccessService } from '@/common/Account/buildingAccessService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { HistoryService } from '@/common/Navigation/historyService';
import { afterPaint } from '@/common/Utils/afterPaint';
import { sameText } from '@/common/Utils/sameText';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { ActiveCustomer } from '@/domain/Customers/activeCustomer';
import type { CustomerBuildingEntry } from '@/domain/Customers/customer';
import { CustomerService } from '@/domain/Customers/customerService';
import type { CustomerInHand } from '@/wiring/storageKeys';
import { screensOf } from '../customerScreens';
import { customerLayout } from '../Form/formLayout';
import { PlaceDraft } from '../Form/placeDraft';
import { RecordChecks } from '../Form/recordChecks';
import { RecordLinks } from '../Form/recordLinks';
import { RecordPhoto } from '../Photo/recordPhoto';
import { ShownCustomer } from './shownCustomer';

export type CustomerDraft = PlaceDraft<CustomerBuildingEntry>;

interface OpenRecord {
  rows: CustomerBuildingEntry[];
  draft: CustomerDraft;
  hasPhoto: boolean;
}

/** Loads and saves the active customer or prospect. For the `providers` of its screen. */
@Injectable()
export class CustomerEditor {
  private readonly customers = inject(CustomerService);
  private readonly access = inject(BuildingAccessService);
  private readonly active = inject(ActiveCustomer);
  private readonly shown = inject(ShownCustomer);
  private readonly checks = inject(RecordChecks);
  private readonly links = inject(RecordLinks);
  private readonly photo = inject(RecordPhoto);
  private readonly saving = inject(ScreenSave);
  private readonly history = inject(HistoryService);

  readonly screens = screensOf(inject(CurrentScreen).name());
  readonly page = new PageLoad(() => this.load());
  readonly draft = computed(() => this.page.value()?.draft);
  /**
   * The record's own row, the one without a building id, is taken from the draft's stored values,
   * since `save` leaves the loaded rows as they were.
   */
  readonly buildings = computed(() => {
    const { rows = [], draft } = this.page.value() ?? {};
    return rows.map((row) => (row.buildingId || !draft ? row : draft.stored()));
  });

  /** False while the record is shown from an older list, from which an edit could undo a newer one. */
  readonly isUpToDate = computed(() => !!this.draft() && !this.page.busy() && this.page.state() === 'filled');

  /** Id and name are known before the record is; null when no record is active. */
  private readonly activeRecord = signal<CustomerInHand | null | undefined>(undefined);
  readonly name = computed(() => this.draft()?.stored().name ?? this.activeRecord()?.name ?? '');

  constructor() {
    // An effect ends with its screen, so a late answer can't lead back from another one.
    effect(() => {
      // Undefined means that the lookup hasn't ended yet. Only null, set by `load` when no record
      // is active, leads back.
      if (this.activeRecord() !== null) return;
      console.error('Error: Customer not found');
      void untracked(() => this.history.goBack());
    });
  }

  async save(): Promise<void> {
    const draft = this.draft();
    if (!draft) return;
    const { id, name } = draft.stored();
    let isClosing = false;
    await this.saving.run({
      check: async () =>
        (await this.links.maySave(draft)) && this.checks.passesAsCustomer(draft.values(), this.screens),
      write: () =>
        draft.save((changes) => {
          // The changes are at hand only during the write, so this keeps for `afterWrite` whether
          // the save sets `isActive` to 0.
          isClosing = sameText(changes.isActive, '0');
          return this.customers.save(id, { id, ...changes }, name);
        }),
      afterWrite: (saved) => {
        if (saved && isClosing) void this.access.removeCustomerBuildings({ customerId: id });
      },
      update: (saved) => {
        // Without a saved row the draft's record stands in, its `name` put back under
        // `buildingName`, which reverses what `toRecord` does.
        const record = draft.stored();
        return this.active.remember(saved ?? { ...record, buildingName: record.name });
      },
    });
  }

  /** Null when the list has no such record. */
  private async load(): Promise<OpenRecord | null> {
    const { kind } = this.screens;
    const active = await this.active.find(kind);
    // Has to come before the return below, as a null here is what makes the constructor's effect
    // go back.
    this.activeRecord.set(active);
    if (!active) return null;
    const place = { type: 'Customers', id: active.id } as const;
    this.links.lookUpFollowUps(place);
    // A large account's list takes a second to be read anew.
    const known = this.page.value() ?? this.toRecord(this.shown.lastRowsOf(active.id, kind));
    if (known) {
      // Puts the older record on show while this load is still running. `isUpToDate` stays false
      // until the load has ended.
      this.page.value.set(known);
      await afterPaint();
    }

    const reading = this.shown.rowsOf(active.id, kind).then((rows) => this.toRecord(rows));
    // A failed reading counts as no photo here, so the photo's load doesn't fail with it. The
    // error itself still comes out of `await reading`.
    const hasPhoto = reading.then((record) => !!record?.hasPhoto).catch(() => false);
    void this.photo.load(place, hasPhoto);
    const record = await reading;
    if (!record || !known) return record;
    // The draft on show is renewed and returned, not replaced: with 'Pier 2' typed as the address
    // and 'Portland' as the newer city, it holds both afterwards. The rows and the photo flag come
    // from the new reading.
    known.draft.renew(record.draft.stored());
    return { ...record, draft: known.draft };
  }

  private toRecord(rows: CustomerBuildingEntry[]): OpenRecord | null {
    // An empty list has no own row and gives null, so `load` then skips the early showing and
    // waits for the new reading.
    const own = rows.find((row) => !row.buildingId);
    if (!own) return null;
    const draft = new PlaceDraft(customerLayout(this.screens.label), { ...own, name: own.buildingName });
    return { rows, draft, hasPhoto: Number(own.hasPhoto) === 1 };
  }
}
