import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { Transition, TransitionService, UIView } from '@uirouter/angular';
import { HistoryService } from '@/common/Navigation/historyService';
import { SignInPage } from '@/common/SignInPage/signInPage';
import { AppEvents } from '@/common/Utils/appEvents';
import { SignUp } from './signUp';

/** The frame of the sign-up: the brand, the way back, and the record that its pages share. */
@Component({
  selector: 'sv-registration',
  template: `
    @if (showGoBack()) {
      <button type="button" class="svSignUpBack" (click)="goBack()">Go Back</button>
    }
    <sv-sign-in-page><ui-view /></sv-sign-in-page>
  `,
  styleUrl: './registration.scss',
  imports: [SignInPage, UIView],
  providers: [SignUp],
  host: { '[class.isWelcome]': 'isWelcome()', '[class.isAgreement]': 'isAgreement()' },
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegistrationController {
  private readonly history = inject(HistoryService);
  private readonly events = inject(AppEvents);
  private readonly state = signal(inject(Transition).to().name);

  protected readonly isWelcome = this.isOn('setup', 'welcome');
  /** That page has the app's header bar in place of the brand. */
  protected readonly isAgreement = this.isOn('agreement');
  protected readonly showGoBack = this.isOn('account', 'summary', 'setup');

  constructor() {
    // Made with the frame, whichever page comes first: it takes over the stored affiliate.
    inject(SignUp);
    const stop = inject(TransitionService).onSuccess({}, (change) => {
      this.state.set(change.to().name);
      document.documentElement.scrollTop = 0;
    });
    inject(DestroyRef).onDestroy(() => stop());
  }

  protected goBack(): void {
    this.events.emit('tempStoreAccountInfo');
    void this.history.goBack();
  }

  private isOn(...pages: string[]) {
    return computed(() => pages.some((page) => this.state() === `registration.${page}`));
  }
}
