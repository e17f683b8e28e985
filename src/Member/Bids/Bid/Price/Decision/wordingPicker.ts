/*
 * Lets the user tick ready-made paragraphs and adds them to the wording of the line given as
 * input. What is offered comes from the setup in WordingLines, and ticks and frequencies are both
 * kept by an option's position in that list. Adding checks the choice, builds the texts with
 * paragraphOf, merges them with withParagraphs and hands the result to WordingLines as an unsaved
 * edit. Adding and the header's cancel both end with the closed event, on which the parent has to
 * act.
 */
import { ChangeDetectionStrategy, Component, effect, inject, input, output, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { ModalService } from '@/common/Dialogs/modalService';
import { borrowHeader } from '@/common/Frame/borrowHeader';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import type { Frequency } from '@/domain/Bids/Records/bidWork';
import { PriceTab } from '../priceTab';
import { WordingLines, type WorktypeWording } from './wordingLines';
import { paragraphOf, withParagraphs } from './wordingText';

/** The trade's ready-made paragraphs, of which the ticked ones are added to one wording line. */
@Component({
  selector: 'sv-wording-picker',
  template: `
    <div class="svPage">
      <ul class="svRows">
        @for (option of setup().options; track $index; let at = $index) {
          @if (option.heading; as heading) {
            <li class="heading">{{ heading }}</li>
          }
          <li class="svRow">
            <mat-checkbox [checked]="ticked().has(at)" (change)="tick(at, $event.checked)">
              {{ option.text }}
            </mat-checkbox>
            @if (ticked().has(at) && setup().frequencies; as frequencies) {
              <sv-filter-select
                hideSearch
                displayKey="name"
                matchKey="id"
                placeholder="Select frequency..."
                [label]="'Frequency of ' + option.text"
                [items]="frequencies"
                [value]="chosen().get(at)"
                (valueChange)="chooseFrequency(at, $event)"
              />
            }
          </li>
        }
      </ul>
      <button matButton="filled" (click)="addWording()">Add</button>
    </div>
  `,
  styleUrl: './wordingPicker.scss',
  imports: [FilterSelect, MatButton, MatCheckbox],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WordingPicker {
  readonly line = input.required<WorktypeWording>();
  readonly closed = output<void>();

  private readonly lines = inject(WordingLines);
  private readonly modals = inject(ModalService);
  protected readonly setup = this.lines.setup;
  /** By the position of the option. */
  protected readonly ticked = this.setup().ticked ?? signal<ReadonlySet<number>>(new Set());
  protected readonly chosen = signal<ReadonlyMap<number, Frequency>>(new Map());

  constructor() {
    const showHeader = borrowHeader();
    // The header's save does the same as the button below the list, checks included.
    showHeader({
      title: 'Wording',
      saveText: 'Add',
      cancel: () => this.closed.emit(),
      save: () => this.addWording(),
    });
    const { showViewBar } = inject(PriceTab);
    // The effect reads no signal, so it runs once; its cleanup brings the view bar back when the
    // picker is destroyed, however it was closed.
    effect((onCleanup) => {
      showViewBar.set(false);
      onCleanup(() => showViewBar.set(true));
    });
  }

  protected tick(at: number, isTicked: boolean): void {
    // A new set each time, because a signal given the same object again doesn't notify its
    // readers.
    this.ticked.update((all) => new Set(isTicked ? [...all, at] : [...all].filter((each) => each !== at)));
  }

  protected chooseFrequency(at: number, frequency: Frequency): void {
    // Unticking leaves the frequency in the map, so it is there again if the option is ticked once
    // more.
    this.chosen.update((all) => new Map(all).set(at, frequency));
  }

  protected addWording(): void {
    const { options, frequencies } = this.setup();
    // Positions are taken before filtering, as the ticks refer to the full list. The paragraphs
    // therefore come in the list's order: ticking 2 and then 0 adds option 0 first.
    const picked = options
      .map(({ text }, at) => ({ text, at, frequency: this.chosen().get(at) }))
      .filter(({ at }) => this.ticked().has(at));
    if (!picked.length) return void this.modals.openErrorModal('Select wording');
    // Asked only in trades that have frequencies. Either error returns before anything is changed,
    // with the picker still open and its ticks kept.
    if (frequencies && picked.some(({ frequency }) => !frequency)) {
      return void this.modals.openErrorModal('Select frequency');
    }
    // The id becomes text because paragraphOf compares it with '1'; a number 1 would not match,
    // and one-time work would be given a frequency.
    const paragraphs = picked.map(({ text, frequency }) =>
      paragraphOf({ text, frequency: frequency && { id: String(frequency.id), name: frequency.name ?? '' } }),
    );
    const line = this.line();
    this.lines.change(line, { wording: withParagraphs(line.wording, paragraphs) });
    this.closed.emit();
  }
}
