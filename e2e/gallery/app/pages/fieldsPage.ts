/*
 * Puts the input widgets in one form, each bound both ways to a signal, and prints five of the
 * values as JSON. The lock reaches the fields in two ways: a directive disables the form's
 * contents, while the notes, which lie outside the form, have their editing switched off by their
 * own input. Fields that use `ngModel` inside the form need a `name`, since Angular throws without
 * one.
 */
import { JsonPipe } from '@angular/common';
import { Component, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { asShown, type WallClockDate } from '@/common/Time/wallClock';
import { DateField } from '@/common/Widgets/dateField/dateField';
import { DisableContents } from '@/common/Widgets/disableContents/disableContents';
import { ContentEditable } from '@/common/Widgets/editable/contentEditable';
import { EmailChips } from '@/common/Widgets/emailChips/emailChips';
import { Field } from '@/common/Widgets/field/field';
import { GrowTextArea } from '@/common/Widgets/growTextArea/growTextArea';
import { DecimalInput } from '@/common/Widgets/numberInput/decimalInput';
import { IntInput } from '@/common/Widgets/numberInput/intInput';
import { PhoneInput } from '@/common/Widgets/phone/phoneInput';

@Component({
  template: `
    <div class="svPage svForm">
      <mat-checkbox [(ngModel)]="isLocked">Locked</mat-checkbox>
      <form class="svForm" [svDisableContents]="isLocked()">
        <sv-field label="Name" error="Enter a name"><input /></sv-field>
        <sv-field label="Square feet" hint="Whole numbers">
          <input svIntInput showComma name="feet" [(ngModel)]="feet" />
        </sv-field>
        <sv-field label="Price">
          <input svDecimalInput round showZeros [decimalPlace]="100" name="price" [(ngModel)]="price" />
        </sv-field>
        <sv-field label="Per visit" hint="Gets its symbol when you leave">
          <input
            svDecimalInput
            round
            name="perVisit"
            [decimalPlace]="100"
            [currency]="{ xml1: '$' }"
            [(ngModel)]="perVisit"
            (blur)="addSymbol()"
          />
        </sv-field>
        <sv-field label="Mobile">
          <input type="tel" svPhoneInput svRenderOnBlur name="mobile" [(ngModel)]="mobile" />
        </sv-field>
        <sv-date-field label="Scheduled" [max]="lastDay" [(date)]="date" />
        <sv-email-chips label="Email" [(addresses)]="addresses" />
        <sv-field label="Remarks">
          <textarea svGrowTextArea name="remarks" [(ngModel)]="remarks"></textarea>
        </sv-field>
      </form>
      <div
        class="svInput"
        aria-label="Notes"
        [svContentEditable]="!isLocked()"
        stripBr
        [(ngModel)]="notes"
      ></div>
      <output>{{
        { feet: feet(), price: price(), addresses: addresses(), notes: notes(), date: date()?.toDateString() }
          | json
      }}</output>
    </div>
  `,
  styles: 'output { overflow-wrap: anywhere; }',
  imports: [
    ContentEditable,
    DateField,
    DecimalInput,
    DisableContents,
    EmailChips,
    Field,
    FormsModule,
    GrowTextArea,
    IntInput,
    JsonPipe,
    MatCheckbox,
    PhoneInput,
  ],
})
export class FieldsPage {
  /**
   * Its check box stands outside the form, so locking the form does not lock the way back.
   */
  protected readonly isLocked = signal(false);
  protected readonly feet = signal(1200);
  /**
   * A string, whereas `feet` is a number. With one decimal digit at the start, there is something
   * for `round` and `showZeros` to act on.
   */
  protected readonly price = signal('5.1');
  /**
   * Starts with its symbol, as `addSymbol` leaves it after a blur.
   */
  protected readonly perVisit = signal('$12.5');
  protected readonly mobile = signal('2125550100');
  /**
   * Month 11 is December, so the latest date is 31 December 2030.
   */
  protected readonly lastDay = asShown(new Date(2030, 11, 31));
  /**
   * Null stands for no date. The output then has no `date` key at all, because `?.` yields
   * undefined and JSON leaves undefined values out.
   */
  protected readonly date = signal<WallClockDate | null>(asShown(new Date(2024, 4, 31)));
  protected readonly addresses = signal<readonly string[]>(['jane@example.com']);
  /**
   * Four lines of text, so the box has to grow from the start to show them all.
   */
  protected readonly remarks = signal('Key at the desk\nAlarm 1234\nNo bleach\nLock the gate');
  /**
   * Contains markup, so the editable element has formatting to show, and the output reveals what
   * becomes of the tags after an edit.
   */
  protected readonly notes = signal('Ring <b>twice</b>');

  /**
   * Removes the first `$` before putting one in front, so a second blur adds no second symbol:
   * "12.5" becomes "$12.5", and "$12.5" stays as it is. An empty string becomes "$".
   */
  protected addSymbol(): void {
    this.perVisit.update((price) => '$' + price.replace('$', ''));
  }
}
