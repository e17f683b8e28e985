/*
 * Offers one button per dialog and prints what the dialog gave back. A click passes the entry's
 * name to `open`, which calls the function stored under that name in `dialogs`, waits for the
 * answer and shows it as JSON. The sample arguments stand next to the calls, so a dialog is added
 * by adding one entry.
 */
import { Component, inject, signal } from '@angular/core';
import { ErrorService } from '@/common/Dialogs/errorService';
import type { MapTimesheet } from '@/common/Dialogs/map/mapParameters';
import { ModalService } from '@/common/Dialogs/modalService';
import { asShown } from '@/common/Time/wallClock';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { BidDialogs } from '@/domain/Bids/Dialogs/bidDialogs';
import { bidOptions } from '@/domain/Bids/Dialogs/bidOptions';
import { IncludedTypesDialog } from '@/domain/Bids/includedTypes/includedTypesDialog';
import { EmailStatusDialog } from '@/domain/Email/emailStatus/emailStatusDialog';
import { EditDateDialog } from '@/domain/Tasks/editDate/editDateDialog';
import { moduleLookupConst } from '@/wiring/tradeTable';

/**
 * Has no coordinates. `phoneCheckIn` passes it as it is, while `timesheetMap` spreads it into a
 * new object with `lat`, `long` and `accuracy`, so the two entries show the same record with and
 * without a position.
 */
const timesheet: MapTimesheet = {
  checkIn: true,
  datePref: 'MM/DD/YYYY',
  date: '2024-01-05T18:05:00Z',
  time: '2024-01-05T18:05:00Z',
  employeeName: 'Luis Romero',
  taskNumber: 'General',
  altCheckInPhone: '(503) 555-0142',
  altCheckInNotes: 'Back door',
  altBuildingName: 'North Clinic',
  altCustomerName: 'Harbor Dental',
};

@Component({
  template: `
    <div class="svPage">
      <output>{{ answer() }}</output>
      <div class="svRows">
        @for (name of names; track name) {
          <button class="svRow" (click)="open(name)">{{ name }}</button>
        }
      </div>
    </div>
  `,
})
export class DialogsPage {
  private readonly modals = inject(ModalService);
  private readonly errors = inject(ErrorService);
  private readonly dates = inject(EditDateDialog);
  private readonly emailStatus = inject(EmailStatusDialog);
  private readonly types = inject(IncludedTypesDialog);
  private readonly bids = inject(BidDialogs);
  private readonly changes = inject(CheckChangesService);

  /**
   * Every entry is a function, so nothing opens until its button is clicked. Some return the
   * `result` of an opened dialog and others return what the service method itself gives back; the
   * type is `unknown` because `open` awaits either kind.
   */
  private readonly dialogs: Record<string, () => unknown> = {
    error: () => this.modals.openErrorModal('Failed to create customer').result,
    // The angle brackets are part of the sentence. If the message were rendered as HTML, the
    // browser would take `<all>` for a tag and the word would be missing from the dialog.
    plainError: () => this.errors.openErrorModal('Enter <all> required fields'),
    offline: () => this.modals.openOfflineNotice().result,
    confirm: () => this.modals.openConfirmModal('Successfully Sent!'),
    okCancel: () => this.modals.openOkCancelModal('Will Not Update Currently<br>Scheduled Follow-ups').result,
    unsaved: () => this.changes.showModal().result,
    assignment: () => this.modals.openChangeAssignmentModal('Reassign ticket?', 'Ana Ruiz', 'Tom Lee').result,
    duplicate: () => this.modals.openDuplicateCustomerModal('Customer Name Already In Use', 'Acme').result,
    notification: () => this.modals.openNotificationModal('Note added').result,
    save: () => this.modals.openSaveModal(),
    loading: () => this.modals.openLoadingModal().result,
    imageSource: () => this.modals.openImageSelect().result,
    // Months count from 0, so this is 31 May 2024. As no month has the number 31, a day and month
    // shown in the wrong order would stand out.
    date: () =>
      this.dates.openEditDateModal(asShown(new Date(2024, 4, 31)), 'DD/MM/YYYY', 'Completed').result,
    // Both names fit the limit of 8, so there is room to type a few more letters before it is
    // reached: 4 after "Hall".
    rename: () => this.modals.openEditItemNameModal({ name: 'Hall', prevName: 'Lobby', maxLength: 8 }).result,
    text: () => this.modals.openTextInputModal({ title: 'New Category', label: 'Name' }).result,
    // Two addresses in one string, separated by a comma, so the chips have something to split.
    addresses: () =>
      this.modals.openTextInputModal({
        title: 'Contact Email Address',
        label: 'Jane Miller',
        initial: 'jane@example.com,office@example.com',
        isEmailChips: true,
      }).result,
    emailStatus: () => this.emailStatus.openEmailStatusModal().result,
    sync: () => this.modals.openSyncModal().result,
    buildingMap: () =>
      this.modals.openMapModal({
        building: { name: 'Harbor Dental', address: '100 Alder St', city: 'Portland', state: 'OR' },
      }).result,
    // Gives only a name and a street, where `buildingMap` has a city and a state as well.
    unknownMap: () =>
      this.modals.openMapModal({ building: { name: 'Nowhere', address: '1 Moon Rd' } }).result,
    timesheetMap: () =>
      this.modals.openMapModal({ timesheet: { ...timesheet, lat: 45.5231, long: -122.6765, accuracy: 40 } })
        .result,
    phoneCheckIn: () => this.modals.openMapModal({ timesheet }).result,
    bidMenu: () =>
      this.bids.openOptionsMenu({
        options: [bidOptions.options, bidOptions.form, bidOptions.reenter],
        trade: moduleLookupConst.window,
        bidInfo: { id: '1', name: 'Glass front' },
      }),
    enterMeasurements: () =>
      this.bids.openEnterMeasurementsModal({ trade: moduleLookupConst.moving, id: '1' }).result,
    priceWarning: () => this.bids.openPriceWarningModal({ trade: moduleLookupConst.carpet, id: '1' }),
    // A mix of true and false flags, so both states can be seen at once.
    includedTypes: () =>
      this.types.openIncludedTypesModal({
        standard: true,
        screens: true,
        sliding: false,
        grids: false,
        french: false,
        hwd: false,
        gutters: true,
      }).result,
  };
  /**
   * Must stay below `dialogs`: field initialisers run from top to bottom, and `Object.keys` throws
   * on a field that is still undefined.
   */
  protected readonly names = Object.keys(this.dialogs);
  protected readonly answer = signal('');

  /**
   * The earlier answer stays on screen until the new dialog has closed.
   */
  protected async open(name: string): Promise<void> {
    try {
      // `JSON.stringify` returns undefined for undefined, which is shown as "nothing"; null reads
      // "null", and a string keeps its quotes, as in "\"Hall\"".
      this.answer.set(JSON.stringify(await this.dialogs[name]()) ?? 'nothing');
    } catch {
      // Reached when the dialog's promise rejects, but also when the entry throws before a dialog
      // opens, so "dismissed" alone does not prove that a dialog was shown.
      this.answer.set('dismissed');
    }
  }
}
