/*
 * Lets the user pick whose bids a list shows, and reloads the choices when the header's right text
 * changes. The text flows from the frame into CrossUsers, whose signals feed the select; a pick
 * goes back through choose.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, untracked } from '@angular/core';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { MemberFrame } from '../memberFrame';
import { CrossUsers } from './crossUsers';

/** In the centre of bid and follow-up lists: whose bids are on show. */
@Component({
  selector: 'sv-cross-user-select',
  template: `
    <sv-filter-select
      label="Bids of"
      [items]="users.usersToAccess()"
      displayKey="name"
      matchKey="accessId"
      hideSearch
      [value]="users.selectedUser()"
      (valueChange)="$event && users.choose($event)"
    />
  `,
  styles: `
    :host {
      // The button stands in for the title, so it has the header's colours and no box.
      --sv-ink: var(--sv-on-header);
      --sv-accent: var(--sv-on-header);
      --sv-ink-soft: transparent;
      --sv-field-line: transparent;
      --sv-surface: transparent;

      min-width: 0;
      font-weight: 600;
    }
  `,
  imports: [FilterSelect],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CrossUserSelect {
  protected readonly users = inject(CrossUsers);

  constructor() {
    const frame = inject(MemberFrame);
    const rightText = computed(() => frame.menuOption().innerText);
    // The computed text keeps other changes to the menu option, such as disabled, from loading
    // again. Without untracked, signals read during load would become triggers too. An empty text
    // loads nothing.
    effect(() => {
      const text = rightText();
      if (text) untracked(() => void this.users.load(text));
    });
  }
}
