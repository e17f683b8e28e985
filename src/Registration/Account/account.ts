/*
 * Runs both parts of the sign-up form on one page. The inputs write to a form that lives as long
 * as this component; its trimmed values are copied to SignUp, which also supplies the values at
 * the start. A press of the button goes through continue, which waits for a picked address, has
 * the current part checked and passes the verdict to follow. That shows a problem, opens part 2 or
 * leaves for another screen.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { equals, Transition } from '@uirouter/angular';
import { AuthenticateService } from '@/common/Account/authenticateService';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { ModalService } from '@/common/Dialogs/modalService';
import { changedNames } from '@/common/Forms/changedFields';
import { HistoryService } from '@/common/Navigation/historyService';
import { AddressCompletion } from '@/common/Places/addressCompletion';
import type { PickedAddress } from '@/common/Places/pickedAddress';
import { PasswordField } from '@/common/SignInPage/passwordField';
import { AppEvents } from '@/common/Utils/appEvents';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { introductionVideo } from '@/wiring/makers';
import { affiliateConst } from '@/wiring/storageKeys';
import { SignUp } from '../signUp';
import type { SignUpAccount } from '../signUpAccount';
import { AccountChecks, type Verdict } from './accountChecks';
import { AccountForm } from './accountForm';
import { AccountFieldBox, AccountInput } from './accountInput';
import { trimmed } from './accountRules';
import { AccountSelect } from './accountSelect';
import { CountryChoices, nameOf } from './countryChoices';

/** The account form, in two parts: company and contact, then phone, time zone and the master user's sign-in. */
@Component({
  selector: 'sv-account',
  templateUrl: './account.html',
  styleUrl: './account.scss',
  imports: [AccountFieldBox, AccountInput, AccountSelect, AddressCompletion, PasswordField],
  providers: [AccountForm, CountryChoices],
  host: { class: 'svSignUpPage' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AccountController {
  private readonly signUp = inject(SignUp);
  private readonly history = inject(HistoryService);
  private readonly modals = inject(ModalService);
  private readonly dialogs = inject(DialogOpener);
  private readonly checks = inject(AccountChecks);
  private readonly life = inject(DestroyRef);
  private readonly title = viewChild.required<ElementRef<HTMLElement>>('title');

  protected readonly form = inject(AccountForm);
  protected readonly choices = inject(CountryChoices);
  protected readonly part = signal<1 | 2>(1);
  protected readonly countries = computed(() => this.choices.countries());
  /**
   * Stands between the form and the zones, so that these are worked out again when the country
   * changes, not on each keystroke.
   */
  private readonly country = computed(() => this.form.values().country);
  protected readonly zones = computed(() => this.choices.zonesOf(this.country()));
  /** The check that was started last, while it runs. */
  protected readonly checking = signal<Promise<Verdict> | undefined>(undefined);
  /**
   * Settled from the start, so continue has nothing to wait for until an address is picked.
   */
  private addressArrival = Promise.resolve();
  private atChoice = this.form.values();

  constructor() {
    const { affiliate, referral } = this.signUp;
    if (affiliate) inject(LocalStorageService).set(affiliateConst, affiliate);
    // An invalid referral redirects the visitor to the public web site.
    if (referral)
      inject(AuthenticateService)
        .checkValidReferral(referral)
        .catch(() => undefined);

    const { accountInfo } = inject(Transition).params<{ accountInfo: SignUpAccount | null }>();
    if (accountInfo) this.signUp.setAccountData(accountInfo);
    // Comes after setAccountData, so the form starts with the data that came with the transition,
    // if any.
    this.form.change(this.signUp.account());
    inject(AppEvents).on('tempStoreAccountInfo', () => this.store(), this.life);
  }

  /**
   * Notes the values at the moment of the choice; fillAddress compares with them to tell what was
   * typed since.
   */
  protected expectAddress(arrival: Promise<void>): void {
    this.addressArrival = arrival;
    this.atChoice = this.form.values();
  }

  /** It may come while its user types the city already. */
  protected fillAddress({ address, city, state, zip: postal }: PickedAddress): void {
    const typed: string[] = changedNames(this.form.values(), this.atChoice);
    // If only the city was typed since, the street, state and postal code are filled in and the
    // city stays.
    const untyped = Object.entries({ address, city, state, postal }).filter(([key]) => !typed.includes(key));
    this.form.change(Object.fromEntries(untyped));
  }

  /** The time zone belonged to the former country. */
  protected chooseCountry(country: string): void {
    this.form.change({ country, timezone: '', timezoneName: '' });
  }

  protected chooseZone(timezone: string): void {
    // The empty entry has no name, so choosing it clears both fields.
    this.form.change({ timezone, timezoneName: nameOf(timezone, this.zones()) ?? '' });
  }

  protected async continue(): Promise<void> {
    let typed = this.form.values();
    // Reads the values again once the address is in; otherwise the filled fields would be missing
    // from the check and would count as changed afterwards.
    const check = this.addressArrival.then(() => {
      typed = this.form.values();
      return this.part() === 1
        ? this.checks.checkContact(trimmed(typed))
        : this.checks.checkSignIn(trimmed(typed), nameOf(typed.country, this.countries()) ?? '');
    });
    this.checking.set(check);
    // Without an answer the page stays as it is, and the button can be pressed again.
    const verdict = await check.catch(() => undefined);
    // A second press starts a newer check, and the older one's answer is then dropped, as is one
    // that comes after the page is gone.
    if (this.checking() !== check || this.life.destroyed) return;
    this.checking.set(undefined);
    // What was changed meanwhile has not been checked.
    if (verdict && equals(this.form.values(), typed)) this.follow(verdict);
  }

  protected showVideoBox(): void {
    const load = async () => (await import('../VideoBox/videoBox')).VideoBoxController;
    this.dialogs.open(load, { windowClass: 'registrationVideoModal', data: { url: introductionVideo } });
  }

  /**
   * A taken username brings numbers and a problem together: the verified phone is kept while the
   * user stays in part 2. The problem is therefore tested before anything that moves on.
   */
  private follow({ problem, numbers, isKnown }: Verdict): void {
    // Before mark, because change clears the marks of the fields it sets.
    if (numbers) this.form.change(numbers);
    if (problem) {
      this.form.mark(...problem.marks);
      this.modals.openErrorModal(problem.message, problem.windowClass);
    } else if (this.part() === 1) {
      this.part.set(2);
      // Part 2 needs the country and time zone, so a failed load gets another try here.
      if (this.choices.lists.state() === 'failed') void this.choices.lists.reload();
      this.title().nativeElement.focus();
    } else if (isKnown) {
      this.signUp.keepNames();
      void this.history.go('registration.returning');
    } else {
      // Stored first, so that the summary gets the trimmed values.
      this.store();
      void this.history.go('registration.summary', { accountInfo: this.signUp.account() });
    }
  }

  private store(): void {
    this.signUp.setAccountData(trimmed(this.form.values()));
  }
}
