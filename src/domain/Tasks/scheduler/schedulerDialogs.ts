/*
 * Words and opens the dialogs that ask or tell the user about a template's generated tasks. A
 * method returns a handle at once, and the answer arrives later through its result. Short
 * questions go through ModalService as a finished message, while the choice of changes opens a
 * component of its own through DialogOpener. Messages are HTML, so values from outside are put in
 * with msg, which keeps markup in them as plain text.
 */
import { inject, Injectable } from '@angular/core';
import type { DateOrder } from '@/common/Account/Preferences/dateOrder';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { ModalService } from '@/common/Dialogs/modalService';
import { formatDate } from '@/common/Time/dateLibrary';
import { storedDay } from '@/common/Time/storedDay';
import type { WallClockDate } from '@/common/Time/wallClock';
import { msg } from '@/common/Utils/msg';
import type { BlockingItems, TemplateType } from '../task';
import type { ApplyChangesData, ApplyChangesResult } from './applyChanges/applyChanges';

interface Reschedule {
  type: TemplateType;
  datePref: DateOrder;
  /**
   * Used as the first day when there is no new start date.
   */
  today: WallClockDate;
  /** Null for a template that is no longer scheduled. */
  newStartDate: WallClockDate | null;
}

interface CompletedItems {
  templateType: TemplateType;
  datePref: DateOrder;
  /**
   * Already in the user's pattern, unlike the dates of the items, which are formatted here.
   */
  deleteDate: string;
  itemType: BlockingItems['type'];
  items: BlockingItems['items'];
}

/** More would scroll the reason out of view. */
const mostItemsListed = 8;

/** The questions about a template's generated tickets or inspections. */
@Injectable({ providedIn: 'root' })
export class SchedulerDialogs {
  private readonly modals = inject(ModalService);
  private readonly dialogs = inject(DialogOpener);

  showRescheduleModal({ type, datePref, today, newStartDate }: Reschedule): DialogHandle<boolean> {
    // A scheduled template is replaced from its new start on, an unscheduled one is cleared from
    // today on.
    const from = formatDate(newStartDate ?? today, datePref);
    const message = newStartDate
      ? msg`Replace the scheduled ${type}s<br>from ${from} on?`
      : msg`Remove the scheduled ${type}s<br>from ${from} on?`;
    const windowClass = 'rescheduleDialog rescheduleContent rescheduleBody rescheduleFooter';
    return this.modals.openOkCancelModal(message, windowClass, {
      okLabel: newStartDate ? 'Reschedule' : 'Unschedule',
    });
  }

  /**
   * The end date goes into the message as it is, so the caller formats it.
   */
  showRemovalModal(type: TemplateType, endDate: string): DialogHandle<boolean> {
    return this.modals.openOkCancelModal(
      msg`Will remove ${type}s<br> after ${endDate}`,
      'removeByEndDateModal',
    );
  }

  showUpdateFutureModal(type: TemplateType): DialogHandle<boolean> {
    const windowClass = 'smallModalDialog smallModalContent smallModalBody smallModalFooter';
    const question = msg`Update future ${type}s <br> to reflect changes?`;
    return this.modals.openOkCancelModal(question, windowClass, { okLabel: 'Yes', cancelLabel: 'No' });
  }

  /** Nothing on "Cancel". */
  showApplyChangesModal(data: ApplyChangesData): DialogHandle<ApplyChangesResult | undefined> {
    // Loads the component when the dialog is opened. The import at the top takes types alone, so
    // that it doesn't pull the component in early.
    const load = async () => (await import('./applyChanges/applyChanges')).ApplyChangesModalController;
    return this.dialogs.open(load, { windowClass: 'applyChangesModal', data });
  }

  /**
   * The dialog offers one "history" entry in place of changed keys, so the list stays empty.
   * Without today the changes count from the start date.
   */
  showApplyChangesHistoryModal(dataType: TemplateType, entry: object, datePref: DateOrder) {
    return this.showApplyChangesModal({
      dataType,
      data: entry,
      changedKeys: [],
      datePref,
      today: null,
      isHistory: true,
    });
  }

  /**
   * "Cancel" has no value, so its result is undefined, and the caller treats anything but the two
   * named answers as backing out.
   */
  showKeepScheduleModal(startDate: string): DialogHandle<'keep' | 'reschedule' | undefined> {
    return this.modals.openMessage('keepScheduleModal', {
      message: msg`${startDate} is on the schedule already.<br>Keep the schedule, or start a new one from that date?`,
      buttons: [
        { label: 'Cancel', secondary: true },
        { label: 'Reschedule', value: 'reschedule', secondary: true },
        { label: 'Keep Schedule', value: 'keep' },
      ],
    });
  }

  showCompletedScheduledItemsModal({
    templateType,
    datePref,
    deleteDate,
    itemType,
    items,
  }: CompletedItems): DialogHandle {
    const isTimesheets = itemType === 'timesheet';
    const reason = isTimesheets ? 'have timesheets' : 'are completed';
    const lines = items
      .slice(0, mostItemsListed)
      .map(({ number, date }) => msg`<br><b>${number}</b> ${storedDay(date, datePref)}`);
    // Eleven items give eight lines and "and 3 more". The text is built before it is pushed, so
    // the added line isn't counted.
    if (items.length > lines.length) lines.push(`<br>and ${items.length - lines.length} more`);
    const message = msg`The schedule can't be changed from ${deleteDate} on, since these ${templateType}s ${reason}:<br>`;
    // Timesheets have a class for either type, completed tasks just for inspections; for tickets
    // it stays empty.
    const completedClass = templateType === 'inspection' ? 'inspectionCompletedItemsModal' : '';
    const kindClass = isTimesheets ? `${templateType}TimesheetsItemsModal` : completedClass;
    // The lines are joined on outside msg, because as a value in it their own line breaks and bold
    // type would show as text.
    return this.modals.openErrorModal(message + lines.join(''), `completedScheduledItemsModal ${kindClass}`);
  }
}
