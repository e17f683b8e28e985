/*
 * Opens each kind of shared record as a form that can be read, changed and saved without a screen.
 * Most kinds load a record through the app's service and wrap it in a draft, whose changes go to
 * the same service. Tickets and wordings keep their own state between saves, and rooms and prices
 * have forms elsewhere. `edit` types and saves through these forms, while `staleForms` only reads
 * what they show.
 */
import { TestBed } from '@angular/core/testing';
import { SignedInUser } from '@/common/Account/signedInUser';
import { RecordDraft } from '@/common/Forms/recordDraft';
import { RowEdits } from '@/common/Forms/rowEdits';
import type { SaveResult } from '@/common/Requests/saveResult';
import { NetworkService } from '@/common/Utils/networkService';
import { BidRecords } from '@/domain/Bids/bidRecords';
import type { Wording } from '@/domain/Bids/Records/bidRows';
import { TradeBids } from '@/domain/Bids/Trades/tradeBids';
import { WorksheetLists } from '@/domain/Bids/Worksheets/worksheetLists';
import { CustomerBuildingService } from '@/domain/Customers/customerBuildingService';
import { CustomerService } from '@/domain/Customers/customerService';
import { InspectionService } from '@/domain/Inspections/inspectionService';
import { TicketStore } from '@/domain/Tickets/offline/ticketStore';
import { EmployeeTimesheetService } from '@/domain/TimeClock/employeeTimesheetService';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { openPrice } from './priceForm';
import { openRoom } from './roomForm';
import type { SharedField, SharedKind } from '../sharedFields';
import type { StoredRow } from '../standIn';

/** A screen's form, which saves as the screen does. */
export interface Form {
  shown(): Record<string, unknown>;
  /** `id` is that of the line, where the form has several. */
  change(fields: object, id: string): void;
  save(): Promise<SaveResult>;
  /** For a screen that goes on listening until it is left. */
  close?(): void;
}

export interface OpenForm extends Form {
  /** What was typed and isn't saved yet, by the ids and names of the fields. */
  unsaved: Map<string, { text: string; field: SharedField }>;
}

/**
 * `stored` is the server's row. It only helps to find the record, such as by its day or its bid,
 * and what is shown comes from the app.
 */
type Open = (id: string, stored: StoredRow) => Promise<Form | undefined>;

/** Undefined when the phone doesn't have the record. */
export const openForm: Record<SharedKind, Open> = {
  customer: async (id) => {
    // Buildings are in the same list, so the id alone could hit the row of a building.
    const row = (await customerRows()).find((each) => each.id === id && !each.buildingId);
    const customers = TestBed.inject(CustomerService);
    return draftOf(row, (changes) => customers.save(id, { id, ...changes }));
  },
  building: async (id) => {
    const row = (await customerRows()).find(({ buildingId }) => buildingId === id);
    const buildings = TestBed.inject(CustomerBuildingService);
    return draftOf(row, (changes) => buildings.save(id, { id, ...changes }));
  },
  bid: async (id) => {
    const records = TestBed.inject(BidRecords);
    // The frame around a bid's screens reads it too.
    await records.read(carpet, id);
    const record = await records.readWhole(carpet, id);
    const bids = TestBed.inject(TradeBids);
    // The id goes under the name that the trade's table has for it, not under `id`.
    return draftOf(record, (changes) => bids.saveBid(carpet, { [carpet.record.idField]: id, ...changes }));
  },
  // This form is there even if the bid has no such line. It then shows nothing, and the missing
  // fields are what a check notices.
  wording: async (id) => {
    const form = new WordingForm(id);
    await form.open();
    return form;
  },
  // Timesheets are read by day, so the stored time is cut to its date: '2024-05-03 07:30:00' asks
  // for '2024/05/03 00:00:00'. `inDate` must be set.
  timesheet: async (id, { inDate }) => {
    const timesheets = TestBed.inject(EmployeeTimesheetService);
    const { userId, userAccessId } = TestBed.inject(SignedInUser);
    const rows = await timesheets.getTimesheetsForDate({
      userId,
      userAccessId,
      inDate: `${inDate!.slice(0, 10).replaceAll('-', '/')} 00:00:00`,
      hasBuildingRestrictions: 0,
      filters: [],
      customerFilter: null,
      buildingFilter: null,
    });
    const row = rows.find((each) => each.id === id);
    return draftOf(row, (changes) => timesheets.save(id, { id, ...changes }));
  },
  ticket: async (id) => {
    const store = TestBed.inject(TicketStore);
    let ticket = await store.load({ id });
    let changes = {};
    return (
      (ticket && {
        shown: () => ({ ...ticket, ...changes }),
        // Changes are kept apart from the ticket and laid over it, so a later value for the same
        // field wins.
        change: (fields) => (changes = { ...changes, ...fields }),
        save: async () => {
          const result = await store.save(ticket!, changes);
          // Only a saved ticket becomes the new base. After any other outcome the changes stay,
          // and the next save sends them again.
          if (result.outcome === 'saved') [ticket, changes] = [result.data, {}];
          return result;
        },
      }) ??
      undefined
    );
  },
  inspection: async (id) => {
    const inspections = TestBed.inject(InspectionService);
    const record = await inspections.getInspectionById(inspections.keyOf(id));
    return draftOf(record, (changes) => inspections.save(id, { id, ...changes }));
  },
  room: (id, { bidAreaId }) => openRoom(id, bidAreaId!),
  // A price is opened by its bid, so its own id isn't needed.
  price: (_, { reportid }) => openPrice(reportid!),
};

/**
 * Can stand below `openForm`, because the functions there read it only when they are called.
 */
const carpet = moduleLookupConst.carpet;

const customerRows = () => TestBed.inject(CustomerService).getCustomerBuildingsByAccessAndFilters({}, 'own');

/**
 * Wraps a record in a draft, which passes the changes on to `write` when it is saved. Without a
 * record there is no form, which is how a kind says that the phone doesn't have it.
 */
function draftOf<T extends object>(
  record: T | null | undefined,
  write: (changes: Partial<T>) => Promise<SaveResult>,
): Form | undefined {
  if (!record) return undefined;
  const draft = new RecordDraft(record);
  return {
    shown: () => Object.fromEntries(Object.entries(draft.values())),
    change: (fields) => draft.change(fields),
    save: () => draft.save(write),
  };
}

/** A line among the others of its bid, as the price worksheet saves them. */
class WordingForm implements Form {
  private readonly lists = TestBed.inject(WorksheetLists);
  private readonly network = TestBed.inject(NetworkService);
  /**
   * Holds the lines as last watched. What counts as changed is measured against them.
   */
  private readonly edits = new RowEdits<Wording>();
  private lines: Wording[] = [];

  constructor(private readonly id: string) {}

  /**
   * Must have ended before anything is changed or saved, as there are no lines until then and
   * nothing to compare them with.
   */
  async open(): Promise<void> {
    this.lines = await this.read();
    this.edits.watch(this.lines);
  }

  shown(): Record<string, unknown> {
    return this.lines.find(({ id }) => id === this.id) ?? {};
  }

  change(fields: object, id: string): void {
    // A changed line is a new object, so the one being watched keeps its old values. An unknown id
    // changes nothing.
    this.lines = this.lines.map((line) => (line.id === id ? { ...line, ...fields } : line));
  }

  async save(): Promise<SaveResult> {
    // Outside the offline app the lines are read again and the edits put onto them, so that what
    // others saved in the meantime isn't sent back in its old state. The offline app goes on with
    // the lines it has.
    if (!this.network.isOfflineApp()) this.lines = this.edits.onto(await this.read(), this.lines);
    const { carpet: service } = this.lists.services;
    const result = await this.edits.save(this.lines, (changed) => {
      // Each changed line is sent with its id and its changed fields only.
      const wording = changed.map((line) => ({ id: line.id, ...this.edits.changesOf(line) }));
      return service.updateWording(
        { wording },
        { shown: { wording: this.lines }, asked: { report_id: '504' } },
      );
    });
    // What was accepted becomes the new base. After a failure the old one stays, so the same
    // changes are found again at the next save.
    if (result.outcome !== 'failed') this.edits.watch(this.lines);
    return result;
  }

  private read(): Promise<Wording[]> {
    return this.lists.getWordings(carpet, '504');
  }
}
