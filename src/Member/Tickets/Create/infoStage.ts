/*
 * Holds the ticket's fields in one writable signal, seeded from the three inputs and changed only
 * through `change()`. The list of buildings and the work day line are derived from it and follow
 * each edit. `create()` is called from outside, by the page that renders this stage. It asks the
 * date and time fields whether their text could be read, then leaves checking, saving and leaving
 * to the creator.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { SignedInUser } from '@/common/Account/signedInUser';
import { CityStateZip } from '@/common/Filters/cityStateZip';
import { formatDate } from '@/common/Time/dateLibrary';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import { dateShowing, shownClock } from '@/common/Time/wallClock';
import { DateField } from '@/common/Widgets/dateField/dateField';
import { Field } from '@/common/Widgets/field/field';
import { GrowTextArea } from '@/common/Widgets/growTextArea/growTextArea';
import { IntInput } from '@/common/Widgets/numberInput/intInput';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { TimeField } from '@/common/Widgets/timeField/timeField';
import { ChangeCustomerDialog } from '@/domain/Customers/changeCustomer/changeCustomerDialog';
import type { CustomerBuildingEntry } from '@/domain/Customers/customer';
import { EmployeeTimePrefsService } from '@/domain/TimeClock/employeeTimePrefsService';
import type { FormSettings } from './formSettings';
import { rowsOfCustomer } from './placeChoice';
import type { Selection } from './selectionStage';
import { TicketCreator } from './ticketCreator';
import type { TicketForm } from './ticketForm';

/** The second stage of a new ticket: its form, filled in with the defaults. */
@Component({
  selector: 'sv-info-stage',
  templateUrl: './infoStage.html',
  styleUrl: './stage.scss',
  imports: [
    CityStateZip,
    DateField,
    Field,
    FilterSelect,
    FormsModule,
    GrowTextArea,
    IntInput,
    MatButton,
    MatCheckbox,
    TimeField,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InfoStage {
  readonly selection = input.required<Selection>();
  readonly places = input.required<CustomerBuildingEntry[]>();
  readonly settings = input.required<FormSettings>();

  /**
   * Provided by the page, not by this component, so what it remembers of a half-finished save
   * outlives a second tap on "Create".
   */
  private readonly creator = inject(TicketCreator);
  private readonly customerDialog = inject(ChangeCustomerDialog);
  private readonly timeZones = inject(TimeZoneService);
  private readonly timePrefs = inject(EmployeeTimePrefsService);
  /**
   * Required queries throw when nothing matches, so all three fields must be in the view when
   * `create()` runs, with `start` and `end` as the template's reference names.
   */
  private readonly dateField = viewChild.required(DateField);
  private readonly startField = viewChild.required<TimeField>('start');
  private readonly endField = viewChild.required<TimeField>('end');

  /**
   * A new selection or new settings rebuild the whole form and drop everything typed so far.
   */
  protected readonly form = linkedSignal<TicketForm>(() => ({
    ...this.selection(),
    category: this.settings().defaultCategory,
    date: this.timeZones.getTodayTZ(this.settings().timezonePref),
    start: null,
    end: null,
    timeHrs: '',
    timeMin: '',
    description: '',
  }));
  protected readonly isAnyTime = signal(true);
  protected readonly buildings = computed(() => rowsOfCustomer(this.places(), this.form().place.id));

  /**
   * Stays null until the request answers, and for good if it fails.
   */
  private readonly workdayPref = signal<string | null>(null);
  /** Only when the start belongs to the work day before the chosen date. */
  protected readonly workday = computed(() => {
    // For a chosen 18th whose start counts to the day before, the 17th is shown. Taking noon keeps
    // the moment away from midnight, where a clock change could push it onto a neighbouring day.
    const { date, start } = this.form();
    if (!date || !this.timePrefs.detectPrevWorkday(date, start, this.workdayPref())) return '';
    return formatDate(
      dateShowing({ ...shownClock(date), day: date.getDate() - 1, hour: 12 }),
      this.settings().datePref,
    );
  });

  constructor() {
    const { userId, userAccessId } = inject(SignedInUser);
    // The form is useful without that line.
    this.timePrefs.getWorkday({ userId, userAccessId }).then(
      (begin) => this.workdayPref.set(begin),
      () => undefined,
    );
  }

  create(): Promise<void> {
    // Read at the moment of the tap, because the form's null can't tell an empty field from a
    // misspelt one.
    const unreadable = {
      date: !!this.dateField().problem(),
      start: this.startField().isInvalid(),
      end: this.endField().isInvalid(),
    };
    return this.creator.create(this.form(), unreadable, this.settings().timezonePref);
  }

  protected change(fields: Partial<TicketForm>): void {
    // A new object each time: a signal that gets the same reference back tells nobody of the
    // change.
    this.form.update((form) => ({ ...form, ...fields }));
  }

  protected toggleAnyTime(): void {
    this.isAnyTime.update((isAnyTime) => !isAnyTime);
    // Both times go in either direction. No hidden start is saved with the ticket, and the check
    // that wants both times or neither still passes.
    this.change({ start: null, end: null });
  }

  protected async changeCustomer(): Promise<void> {
    const dialog = this.customerDialog.open({
      showProspect: false,
      isCustomer: true,
      linkId: null,
      fromModule: 'ticket',
    });
    // Closing the dialog without a choice rejects, which counts here as no customer.
    const customer = await dialog.result.catch(() => undefined);
    // A customer with several rows gets the first one, and the user can then pick another from
    // `buildings`. Without a matching row the present place stays.
    const [place] = rowsOfCustomer(this.places(), customer?.id);
    if (place) this.change({ place });
  }
}
