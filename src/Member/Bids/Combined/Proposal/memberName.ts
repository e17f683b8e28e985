/*
 * Draws one bid of a package as a full-width button with its name, then the remark and building
 * name where they aren't empty.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { Icon } from '@/common/Widgets/icon/icon';
import type { Member } from './member';

/** A member's bid, with the way into it. */
@Component({
  selector: 'sv-member-name',
  template: `
    @let bid = member();
    <button type="button" (click)="opened.emit()">
      <span>
        <b>{{ bid.name }}</b>
        @for (line of [bid.remark, bid.buildingName]; track $index) {
          @if (line) {
            <span class="svQuiet">{{ line }}</span>
          }
        }
      </span>
      <sv-icon name="chevron_right" />
    </button>
  `,
  styles: `
    button {
      display: flex;
      gap: var(--sv-space-3);
      align-items: center;
      width: 100%;
      min-height: var(--sv-touch);
      padding: 0;
      color: var(--sv-accent);
      font: inherit;
      text-align: start;
      background: none;
      border: 0;
      cursor: pointer;
    }

    span {
      display: grid;
      flex: 1;
    }
  `,
  imports: [Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MemberName {
  /**
   * Must hold a bid rather than an empty slot, as the name is shown without a fallback.
   */
  readonly member = input.required<Member>();
  /**
   * Carries no value: the component doesn't navigate, so the parent has to know which member it
   * passed in.
   */
  readonly opened = output();
}
