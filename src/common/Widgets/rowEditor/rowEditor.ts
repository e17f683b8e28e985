import { ChangeDetectionStrategy, Component, computed, input, type OnInit, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { borrowHeader } from '@/common/Frame/borrowHeader';
import { endTyping } from '@/common/Forms/endTyping';
import { msg } from '@/common/Utils/msg';

/**
 * Edits a deep copy of one row, under a header of its own: "Cancel", a title, "Save". A screen shows it in place of
 * its list, and has its header back when it takes it away. The fields bind to `copy()`:
 *
 *     <sv-row-editor #editor heading="Lobby" [row]="task" [save]="save" [remove]="remove" (cancelled)="close()">
 *       <sv-field label="Task"><textarea [(ngModel)]="editor.copy().description"></textarea></sv-field>
 *     </sv-row-editor>
 */
@Component({
  selector: 'sv-row-editor',
  template: `
    <div class="svPage svForm">
      <div class="svCard svForm"><ng-content /></div>
      <button type="button" matButton="filled" (click)="handOver()">{{ saveText() }}</button>
      @if (remove(); as remove) {
        <button type="button" matButton class="delete" (click)="remove(row())">Delete</button>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
    }
    .svForm {
      grid-template-columns: minmax(0, 1fr);
    }
    .delete {
      --mat-button-text-label-text-color: var(--sv-danger);

      justify-self: center;
    }
  `,
  imports: [MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RowEditor<T extends object> implements OnInit {
  /** Plain data. It is never changed. */
  readonly row = input.required<T>();
  /** Plain text. */
  readonly heading = input.required<string>();
  readonly saveText = input('Save');
  readonly save = input.required<(edited: T) => unknown>();
  /** Without it there is no "Delete". */
  readonly remove = input<(row: T) => unknown>();
  readonly cancelled = output<void>();

  /** The fields change it in place. */
  readonly copy = computed(() => structuredClone(this.row()));

  private readonly showHeader = borrowHeader();

  ngOnInit(): void {
    this.showHeader({
      title: msg`${this.heading()}`,
      cancel: () => this.cancelled.emit(),
      save: () => this.handOver(),
      saveText: this.saveText(),
    });
  }

  protected handOver(): unknown {
    endTyping();
    return this.save()(structuredClone(this.copy()));
  }
}
