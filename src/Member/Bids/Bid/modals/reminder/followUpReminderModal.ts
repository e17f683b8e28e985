/*
 * Lets the user set when and by which means a follow-up reminds them, and stores that before
 * closing. On opening, start loads the time zone and fills the form with the stored moment or a
 * default. Saving goes through the form rules, then the contact checks, then a write of only the
 * fields that changed. The result is given once the write has not failed; otherwise the dialog
 * stays open with its form for another try.
 */
import { ChangeDetectionStrategy, Component, inject, signal, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { UserCalendarPreferencesService } from '@/common/Account/Preferences/userCalendarPreferencesService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService } from '@/common/Account/usersService';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';
import { DialogTitle } from '@/common/Dialogs/dialogTitle/dialogTitle';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { changedNames, withPartners } from '@/common/Forms/changedFields';
import { UnclearFields } from '@/common/Forms/unclearFields';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import { runOnce } from '@/common/Utils/runOnce';
import { joinAddresses, splitAddresses } from '@/common/Widgets/emailChips/addresses';
import { EmailChips } from '@/common/Widgets/emailChips/emailChips';
import { DateField } from '@/common/Widgets/dateField/dateField';
import { Field } from '@/common/Widgets/field/field';
import { LoadingCircle } from '@/common/Widgets/loading/loadingCircle';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { PhoneInput } from '@/common/Widgets/phone/phoneInput';
import { TimeField } from '@/common/Widgets/timeField/timeField';
import { utcMinute, type FollowUpReminder, type FollowUpSchedule } from '@/domain/FollowUps/followUp';
import { FollowUpsService } from '@/domain/FollowUps/followUpsService';
import { ScheduleService } from '@/domain/Tasks/scheduleService';
import { startOfTomorrow } from '../../FollowUp/startOfTomorrow';
import { ReminderChecks } from './reminderChecks';
import { problemWith, type ReminderForm } from './reminderForm';

/**
 * Used with the follow-up's send date when no reminder is stored yet.
 */
const defaultTime = { hour: 9, minute: 30 };
/** Whoever chooses a way to be reminded means the address or number that it shows. */
const together = [
  ['remindByEmail', 'remindEmail'],
  ['remindByText', 'remindText'],
];

/** Open it with `FollowUpReminderDialog`. */
@Component({
  selector: 'sv-follow-up-reminder-modal',
  templateUrl: './followUpReminderModal.html',
  styleUrl: './followUpReminderModal.scss',
  imports: [
    DateField,
    DialogTitle,
    EmailChips,
    Field,
    FormsModule,
    LoadingCircle,
    MatButton,
    MatCheckbox,
    PageState,
    PhoneInput,
    TimeField,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FollowUpReminderModalController {
  protected readonly handle = inject<DialogHandle<FollowUpReminder | null>>(DialogHandle);
  private readonly reminderInfo = inject(DIALOG_DATA) as FollowUpSchedule;
  private readonly calendar = inject(UserCalendarPreferencesService);
  private readonly users = inject(UsersService);
  private readonly timeZones = inject(TimeZoneService);
  private readonly schedules = inject(ScheduleService);
  private readonly followUps = inject(FollowUpsService);
  private readonly checks = inject(ReminderChecks);
  private readonly modals = inject(ModalService);
  private readonly online = inject(OnlineGuard);
  private readonly user = inject(SignedInUser);
  private readonly chips = viewChild(EmailChips);
  /**
   * Lives as long as the dialog, so a second save still knows which fields an earlier write was
   * about.
   */
  private readonly unclear = new UnclearFields();

  /**
   * Date and time stay null until start has the time zone, because the stored moment can't be
   * shown as a local date before that.
   */
  protected readonly form = signal<ReminderForm>({
    date: null,
    time: null,
    byEmail: this.reminderInfo.remindByEmail,
    emails: splitAddresses(this.reminderInfo.remindEmail),
    byText: this.reminderInfo.remindByText,
    phone: this.reminderInfo.remindText,
  });
  protected readonly isSaving = signal(false);
  /** Without the user's time zone no moment can be stored, so the form waits for it. */
  protected readonly prefs = new PageLoad(() => this.start());

  protected readonly save = runOnce(async () => {
    // An address that is typed but not yet turned into a chip has to be in the form before it is
    // read on the next line.
    this.chips()?.addTyped();
    const { date, time } = this.form();
    const prefs = this.prefs.value();
    const problem = problemWith(this.form(), prefs?.tomorrow);
    if (problem) return void this.modals.openErrorModal(problem);
    // Reached without a message for the user; it also assures the compiler that the three values
    // are there.
    if (!prefs || !date || !time) return;
    this.isSaving.set(true);
    try {
      // In the hour that the clock repeats in autumn, the same date and time could be an hour earlier.
      const { stored } = prefs;
      // Times are objects and are compared by identity, so this holds while the form still has the
      // one that start put there. An equal time in a new object counts as a change. In New York,
      // 06:30 UTC on 3 November 2999 shows as 01:30, and so does 05:30; an untouched form
      // therefore sends the stored moment.
      const isUnchanged = date === stored?.date && time === stored.time;
      await this.store(
        isUnchanged ? stored.moment : this.schedules.fuseDateAndTime(date, time, prefs.timezone),
      );
    } finally {
      // Also runs when a check stops the save or something throws, so the form doesn't stay in its
      // saving state.
      this.isSaving.set(false);
    }
  });

  protected change(fields: Partial<ReminderForm>): void {
    this.form.update((form) => ({ ...form, ...fields }));
  }

  private async store(remindDate: string): Promise<void> {
    const remindText = await this.checks.check(this.form());
    // Compared with undefined because an empty number is valid when no text message is wanted. A
    // dialog that was closed during the checks must not write any more.
    if (remindText === undefined || this.handle.ended) return;
    const { emails, byText: remindByText, byEmail: remindByEmail } = this.form();
    const remindEmail = joinAddresses(emails);
    const reminder = { remindDate, remindEmail, remindText, remindByText, remindByEmail };
    const { id, reportId = '' } = this.reminderInfo;
    // The stored moment replaces the raw date so that both sides of the comparison have the same
    // format. Without a stored reminder it is undefined, so the date counts as changed.
    const before = { ...this.reminderInfo, remindDate: this.prefs.value()!.stored?.moment };
    // Fields still unclear from an earlier attempt are sent again, even if the user has since set
    // them back to what was loaded.
    const changed = [...changedNames(reminder, before), ...this.unclear.of(id)];
    // Ticking only the email box also sends the address beside it. Fields left out keep what the
    // server has by then, so a colleague's change to them survives.
    const changes = withPartners(reminder, changed, together);
    const write = this.followUps.setReminderInfoById(
      { ...changes, followUpId: id },
      { shown: {}, asked: { reportId } },
    );
    const result = await this.unclear.follow(id, changes, write);
    // An outcome other than failed leads on to the closing and the notice.
    if (result.outcome === 'failed') {
      this.online.showFailure(result.failure, 'The reminder could not be saved. Please try again.');
      return;
    }
    this.handle.close(reminder);
    this.modals.openNotificationModal('Reminder Saved');
  }

  private async start() {
    // The two preferences don't depend on each other, so they are requested together; the form
    // needs both.
    const [{ phpTimeZone: timezone }, dateOrder] = await Promise.all([
      this.calendar.getUserPrefs({ userAccess_id: this.user.userAccessId }),
      this.users.getBidsDatePref(),
    ]);
    const { sendDate, remindDate } = this.reminderInfo;
    // The moment is kept beside its local date and time, because these alone can't be turned back
    // into it with certainty.
    const stored = remindDate
      ? {
          date: this.timeZones.convertIsoDatetoJSDate(remindDate, timezone),
          time: this.timeZones.getClockTime(remindDate, timezone),
          moment: utcMinute(remindDate),
        }
      : undefined;
    const { date, time } = stored ?? { date: sendDate, time: defaultTime };
    // Done before the load resolves, so the form is filled by the time it is shown. The stored
    // objects go in as they are, which the comparison in save relies on.
    this.change({ date, time });
    // With the order mm/dd/yyyy the date reads like Tuesday 01/15/2999. Tomorrow is reckoned from
    // today in the user's zone, not the device's, as the two can be on different days.
    return {
      stored,
      timezone,
      dateFormat: `dddd ${dateOrder}`,
      tomorrow: startOfTomorrow(this.timeZones.getTodayTZ(timezone)),
    };
  }
}
