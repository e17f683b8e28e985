import {
  afterNextRender,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  input,
  linkedSignal,
  type OnInit,
  output,
  viewChild,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { borrowHeader } from '@/common/Frame/borrowHeader';
import { ContentEditable } from '../editable/contentEditable';

/**
 * Notes on the whole screen, under a header of their own: "Cancel", "Notes", "Save". It edits a copy, which only
 * "Save" hands over. A screen shows it in place of its form, and has its header back when it takes it away:
 *
 *     <sv-notes-editor [notes]="record().notes" [save]="keepNotes" (cancelled)="isExpanded.set(false)" />
 */
@Component({
  selector: 'sv-notes-editor',
  template: `<div
    #area
    class="notes"
    aria-label="Notes"
    [attr.aria-readonly]="readOnly()"
    [attr.aria-placeholder]="readOnly() ? 'No notes' : 'Write a note'"
    [svContentEditable]="!readOnly()"
    stripBr
    [ngModel]="text()"
    (ngModelChange)="text.set($event); edited.emit($event)"
  ></div>`,
  styleUrl: './notesEditor.scss',
  imports: [ContentEditable, FormsModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotesEditor implements OnInit {
  readonly notes = input<string | null>();
  readonly heading = input('Notes');
  readonly readOnly = input(false, { transform: booleanAttribute });
  /** Gets the text as it stands. Further taps on "Save" are ignored until its promise has settled. */
  readonly save = input.required<(notes: string) => unknown>();
  readonly edited = output<string>();
  readonly cancelled = output<void>();

  protected readonly text = linkedSignal(() => this.notes() ?? '');

  private readonly area = viewChild.required<ElementRef<HTMLElement>>('area');
  private readonly showHeader = borrowHeader();

  constructor() {
    // Whoever opens empty notes has come to write.
    afterNextRender(() => {
      if (!this.text()) this.area().nativeElement.focus();
    });
  }

  ngOnInit(): void {
    this.showHeader({
      title: this.heading(),
      cancel: () => this.cancelled.emit(),
      save: () => this.save()(this.text()),
      isSaveDisabled: this.readOnly(),
    });
  }
}
