/*
 * Shows a card that folds, with the number of e-mails in its heading and one button per e-mail,
 * and draws nothing while the list is empty. The parent supplies the rows and may bind the folded
 * state both ways. A click sends the e-mail's id back to the parent, which does the opening;
 * nothing is loaded or changed here.
 */
import { ChangeDetectionStrategy, Component, input, model, output } from '@angular/core';
import { FoldingSection } from '@/common/Widgets/foldingSection/foldingSection';
import { EmailStatusMark } from '../emailStatus/emailStatusMark';

export interface SentEmailEntry {
  /**
   * Tracks the row when the list is drawn again and is what `opened` emits, so it must be unique
   * within one list.
   */
  id: string;
  /** What it was, or whom it went to. */
  title: string;
  day: string;
  /**
   * Goes to the status mark as it is, null and undefined included.
   */
  status: string | null | undefined;
}

/** What became of a record's e-mails, as a card that folds: `<sv-sent-email-list [emails]="rows()" (opened)="show($event)" />` */
@Component({
  selector: 'sv-sent-email-list',
  template: `
    @if (emails().length) {
      <sv-folding-section heading="Email Verification" [remark]="'' + emails().length" [(open)]="open">
        <ul>
          @for (email of emails(); track email.id) {
            <li>
              <button type="button" class="svRow" (click)="opened.emit(email.id)">
                <strong>{{ email.title }}</strong>
                <span class="svQuiet">{{ email.day }}</span>
                <sv-email-status-mark [status]="email.status" />
              </button>
            </li>
          }
        </ul>
      </sv-folding-section>
    }
  `,
  styles: `
    @use 'width';
    ul {
      margin: 0 calc(-1 * var(--sv-space-4)) calc(-1 * var(--sv-space-4));
      padding: 0;
      list-style: none;
    }

    li {
      border-top: 1px solid var(--sv-line);
    }

    .svRow {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      gap: 0 var(--sv-space-3);
      border: 0;
    }

    /* An address takes the whole width, or it would break in the middle. */
    strong {
      grid-column: 1 / -1;
      overflow-wrap: anywhere;
    }

    @include width.narrow {
      .svRow {
        grid-template-columns: minmax(0, 1fr);
      }
    }
  `,
  imports: [EmailStatusMark, FoldingSection],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SentEmailList {
  /**
   * Pass a new array for a change: pushing into the old one doesn't notify the signal, and the
   * card would keep its former rows.
   */
  readonly emails = input.required<readonly SentEmailEntry[]>();
  /**
   * Kept here rather than in the section, so the state outlives the section when the list is empty
   * for a while.
   */
  readonly open = model(false);
  readonly opened = output<string>();
}
