/*
 * Shows the disinfecting reminders in a dialog, with links to the advice pages from the settings.
 * The template closes the dialog through its handle and sends clicks on links to `openLink`.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { InAppBrowser } from '@/device/inAppBrowser';
import { disinfectAdvicePages } from '@/wiring/settings';

@Component({
  selector: 'sv-disinfect-reminder',
  templateUrl: './reminderModal.html',
  styles: `
    @use 'width';
    ol {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--sv-space-2);
      margin: 0;
      padding-inline-start: 1.5rem;
    }
    @include width.narrow {
      ol {
        padding: 0;
        font-size: var(--sv-text-small);
        list-style-position: inside;
      }
    }
    a {
      color: var(--sv-accent);
    }
  `,
  imports: [MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReminderModalController {
  protected readonly handle = inject<DialogHandle>(DialogHandle);
  private readonly browser = inject(InAppBrowser);
  protected readonly pages = disinfectAdvicePages;

  /**
   * Opens an advice page through the in-app browser.
   */
  protected openLink(click: Event, url: string): void {
    // Without this the link would also be followed in the app's own window, which would take the
    // user out of the app.
    click.preventDefault();
    void this.browser.show(url);
  }
}
