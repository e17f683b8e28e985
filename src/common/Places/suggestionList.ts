import { ChangeDetectionStrategy, Component, inject, InjectionToken, type Signal } from '@angular/core';
import type { PlaceSuggestion } from './places';

/** What the list needs of the field that it belongs to. */
export interface SuggestionSource {
  readonly listId: string;
  readonly suggestions: Signal<PlaceSuggestion[]>;
  /** The row that Enter picks; -1 for none. */
  readonly active: Signal<number>;
  pick(suggestion: PlaceSuggestion): void;
}

export const SUGGESTION_SOURCE = new InjectionToken<SuggestionSource>('SUGGESTION_SOURCE');

@Component({
  selector: 'sv-suggestion-list',
  template: `
    @for (suggestion of source.suggestions(); track suggestion.id) {
      <button
        type="button"
        class="svRow"
        role="option"
        tabindex="-1"
        [id]="source.listId + '-' + $index"
        [attr.aria-selected]="$index === source.active()"
        (click)="source.pick(suggestion)"
      >
        <span>{{ suggestion.title }}</span>&ngsp;<span class="svQuiet">{{ suggestion.area }}</span>
      </button>
    }
  `,
  styleUrl: './suggestionList.scss',
  host: {
    class: 'svRows',
    role: 'listbox',
    'aria-label': 'Suggested addresses',
    '[id]': 'source.listId',
    // The focus stays in the field, and so does the keypad.
    '(mousedown)': '$event.preventDefault()',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SuggestionList {
  protected readonly source = inject(SUGGESTION_SOURCE);
}
