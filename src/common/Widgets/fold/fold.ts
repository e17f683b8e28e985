import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { Icon } from '../icon/icon';

/** A card whose heading opens and closes it: `<sv-fold heading="Sent" [(open)]="isOpen">…</sv-fold>` */
@Component({
  selector: 'sv-fold',
  template: `
    <h2>
      <button type="button" [attr.aria-expanded]="open()" (click)="open.set(!open())">
        {{ heading() }}
        <span class="svQuiet">{{ remark() }}</span>
        <sv-icon name="keyboard_arrow_down" />
      </button>
    </h2>
    @if (open()) {
      <ng-content />
    }
  `,
  styleUrl: './fold.scss',
  imports: [Icon],
  host: { class: 'svCard' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Fold {
  readonly heading = input.required<string>();
  /** Beside the heading, such as "3 of 8". */
  readonly remark = input('');
  readonly open = model(false);
}
