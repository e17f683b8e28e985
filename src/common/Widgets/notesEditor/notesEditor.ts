import {
  afterNextRender,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  type OnDestroy,
  type OnInit,
  output,
  viewChild,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { emptyHeader } from '@/common/Frame/headerContract';
import { MemberFrame } from '@/common/Frame/memberFrame';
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
export class NotesEditor implements OnInit, OnDestroy {
  readonly notes = input<string | null>();
  readonly heading = input('Notes');
  readonly readOnly = input(false, { transform: booleanAttribute });
  /** Gets the text as it stands. Further taps on "Save" are ignored until its promise has settled. */
  readonly save = input.required<(notes: string) => unknown>();
  readonly edited = output<string>();
  readonly cancelled = output<void>();

  protected readonly text = linkedSignal(() => this.notes() ?? '');

  private readonly area = viewChild.required<ElementRef<HTMLElement>>('area');
  private readonly frame = inject(MemberFrame);
  private readonly hostHeader = {
    navigationDisplay: this.frame.navigationDisplay(),
    headerContent: this.frame.headerContent(),
    menuOption: this.frame.menuOption(),
    tabSettings: this.frame.tabSettings(),
  };
  private readonly cancel = () => this.cancelled.emit();

  constructor() {
    // Whoever opens empty notes has come to write.
    afterNextRender(() => {
      if (!this.text()) this.area().nativeElement.focus();
    });
  }

  ngOnInit(): void {
    const { navigationDisplay, headerContent, menuOption, tabSettings } = emptyHeader();
    this.showHeader({
      navigationDisplay: { ...navigationDisplay, innerText: 'Cancel', click: this.cancel },
      headerContent: { ...headerContent, template: this.heading() },
      menuOption: {
        ...menuOption,
        innerText: 'Save',
        disabled: this.readOnly(),
        click: () => this.save()(this.text()),
      },
      tabSettings: { ...tabSettings, hideTabs: true },
    });
  }

  ngOnDestroy(): void {
    // After a change of screen the header is the next screen's.
    if (this.frame.navigationDisplay().click === this.cancel) this.showHeader(this.hostHeader);
  }

  /** Replaces the parts whole: `fill` would keep the other header's actions. */
  private showHeader(header: typeof this.hostHeader): void {
    this.frame.navigationDisplay.set(header.navigationDisplay);
    this.frame.headerContent.set(header.headerContent);
    this.frame.menuOption.set(header.menuOption);
    this.frame.tabSettings.set(header.tabSettings);
  }
}
