/*
 * Shows the fields of one supervisor and writes each edit straight into the draft it was given.
 * The template reads `entry().values()` and answers an input with `change`, which names just the
 * field that was edited, so the other fields stay as they are. Nothing is checked or saved here;
 * that is left to `SupervisorEditor`, which holds the same drafts.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { DisableContents } from '@/common/Widgets/disableContents/disableContents';
import { Field } from '@/common/Widgets/field/field';
import { GrowTextArea } from '@/common/Widgets/growTextArea/growTextArea';
import { PhoneInput } from '@/common/Widgets/phone/phoneInput';
import type { SupervisorEntry } from './supervisorEditor';

/** One supervisor, and how the staff may reach them. */
@Component({
  selector: 'sv-supervisor-entry',
  template: `
    @let values = entry().values();
    <div class="svForm" [svDisableContents]="locked()">
      <sv-field label="Name">
        <input
          autocomplete="off"
          [ngModel]="values.name"
          (ngModelChange)="entry().change({ name: $event })"
        />
      </sv-field>
      <sv-field label="Mobile">
        <input
          type="text"
          inputmode="tel"
          autocomplete="off"
          svPhoneInput
          svRenderOnBlur
          [ngModel]="values.mobile"
          (ngModelChange)="entry().change({ mobile: $event })"
        />
      </sv-field>
      <sv-field label="Note">
        <textarea
          rows="2"
          svGrowTextArea
          [ngModel]="values.note"
          (ngModelChange)="entry().change({ note: $event })"
        ></textarea>
      </sv-field>
      <div class="ways">
        <mat-checkbox
          [checked]="values.callSupervisor === '1'"
          (change)="entry().change({ callSupervisor: $event.checked ? '1' : '0' })"
          >Call</mat-checkbox
        >
        <mat-checkbox
          [checked]="values.textSupervisor === '1'"
          (change)="entry().change({ textSupervisor: $event.checked ? '1' : '0' })"
          >Text</mat-checkbox
        >
      </div>
    </div>
  `,
  styles: '.ways { display: grid; grid-template-columns: 1fr 1fr; }',
  imports: [DisableContents, Field, FormsModule, GrowTextArea, MatCheckbox, PhoneInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EntryFields {
  /**
   * The draft itself and not a copy, so there is no output for edits: the owner sees them in its
   * own draft. The two checkboxes write the strings '1' and '0', never booleans. Ticking "Call"
   * gives `change({ callSupervisor: '1' })`, and code that compares with '1' relies on that.
   */
  readonly entry = input.required<SupervisorEntry>();
  /**
   * Disables the whole form at once. Unless the parent sets it, the entry can be edited.
   */
  readonly locked = input(false);
}
