/*
 * Binds check boxes, a radio group and switches to signals and repeats three of the values as
 * text. The "Locked" switch stands outside the card whose contents it disables, so it can still be
 * used to unlock them.
 */
import { Component, computed, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatRadioButton, MatRadioGroup } from '@angular/material/radio';
import { MatSlideToggle } from '@angular/material/slide-toggle';
import { DisableContents } from '@/common/Widgets/disableContents/disableContents';

/** Check box, radio group and switch are Material's own, as the theme styles them. */
@Component({
  template: `
    <div class="svPage svForm">
      <mat-slide-toggle labelPosition="before" [(ngModel)]="isLocked">Locked</mat-slide-toggle>
      <div class="svCard" [svDisableContents]="isLocked()">
        <mat-checkbox
          [checked]="call() && text()"
          [indeterminate]="call() !== text()"
          (change)="call.set($event.checked); text.set($event.checked)"
        >
          Both
        </mat-checkbox>
        <mat-checkbox [(ngModel)]="call">Call</mat-checkbox>
        <mat-checkbox [(ngModel)]="text"
          >Text, also outside the hours in which the office is staffed</mat-checkbox
        >
        <mat-checkbox disabled>Fax</mat-checkbox>

        <h2 id="primary" class="svSectionTitle">Primary contact</h2>
        <mat-radio-group aria-labelledby="primary" [(ngModel)]="primary">
          <mat-radio-button [value]="1">Supervisor 1</mat-radio-button>
          <mat-radio-button [value]="2">Supervisor 2</mat-radio-button>
        </mat-radio-group>

        <mat-slide-toggle labelPosition="before" [(ngModel)]="lateAlert">Late alert</mat-slide-toggle>
      </div>
      <output>{{ said() }}</output>
    </div>
  `,
  imports: [DisableContents, FormsModule, MatCheckbox, MatRadioButton, MatRadioGroup, MatSlideToggle],
})
export class ChoicesPage {
  protected readonly isLocked = signal(false);
  /**
   * "Both" has no signal of its own: it is checked when `call` and `text` are both true and
   * indeterminate when they differ, which is how the page starts. A change writes the new state to
   * both signals, which ends the mixed state.
   */
  protected readonly call = signal(true);
  protected readonly text = signal(false);
  protected readonly primary = signal(1);
  protected readonly lateAlert = signal(true);
  /**
   * Starts as "call true, primary 1, late alert true". `text` is left out, so ticking that box
   * alone leaves the line as it is.
   */
  protected readonly said = computed(
    () => `call ${this.call()}, primary ${this.primary()}, late alert ${this.lateAlert()}`,
  );
}
