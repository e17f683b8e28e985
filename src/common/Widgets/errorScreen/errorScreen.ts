import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { UIRouterGlobals } from '@uirouter/angular';
import { HistoryService } from '@/common/Navigation/historyService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { Icon } from '../icon/icon';

/** Takes the place of a screen that can't be shown, for people without an account too. */
@Component({
  selector: 'sv-error-screen',
  template: `
    <main role="alert">
      <sv-icon name="error" />
      <h1>{{ message }}</h1>
      <button type="button" matButton="tonal" (click)="tryAgain()">Try again</button>
      @if (canLeave) {
        <button type="button" matButton (click)="leave()">Back</button>
      }
    </main>
  `,
  styleUrl: './errorScreen.scss',
  imports: [Icon, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ErrorScreen {
  private readonly history = inject(HistoryService);
  protected readonly message = String(inject(UIRouterGlobals).params['message']);
  /** Whoever followed a link from an e-mail has nowhere to go back to. */
  protected readonly canLeave = !!inject(SignedInUser).find();

  /** The screen that failed is the last one of the history. */
  protected tryAgain(): void {
    void this.history.goBack();
  }

  protected leave(): void {
    this.history.popHistory();
    void this.history.goBack();
  }
}
