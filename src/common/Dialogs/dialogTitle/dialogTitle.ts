import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { BrowserService } from '@/common/Utils/browserService';
import { Icon } from '@/common/Widgets/icon/icon';

/** Heading of a dialog. On a desktop it carries a close mark, which does the same as "Cancel". */
@Component({
  selector: 'sv-dialog-title',
  template: `
    <h2 class="svDialogTitle">{{ text() }}</h2>
    @if (!isMobile) {
      <button type="button" matIconButton aria-label="Close" (click)="closed.emit()">
        <sv-icon name="close" />
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
    }
  `,
  imports: [MatIconButton, Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DialogTitle {
  readonly text = input.required<string>();
  readonly closed = output<void>();
  protected readonly isMobile = inject(BrowserService).isMobile();
}
