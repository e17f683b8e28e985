import { HttpBackend, HttpClient } from '@angular/common/http';
import {
  afterNextRender,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  effect,
  type ElementRef,
  inject,
  input,
  model,
  output,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import type { Iso2, Iti, SomeOptions } from 'intl-tel-input';
import { firstValueFrom } from 'rxjs';
import { linkStyleSheet } from '@/common/Utils/linkStyleSheet';
import { countryByIp } from '@/wiring/outsideServices';
import { TelHandler } from './telHandler';

const lookupTimeLimit = 4_000;

/**
 * A phone field with a choice of country: `<sv-intl-tel-input #mobile svLookupCountry />`, then
 * `mobile.handler.getCleanNumber()`. Countries and number rules are large, so they are fetched when it is shown.
 */
@Component({
  selector: 'sv-intl-tel-input',
  template: `
    <input
      #field
      class="svInput"
      type="tel"
      autocomplete="tel"
      [attr.aria-label]="label()"
      [disabled]="svDisabled()"
      (input)="svPhoneNumber.set(field.value)"
    />
  `,
  styleUrl: './intlTelInput.scss',
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class IntlTelInput {
  readonly label = input('Phone number');
  /** At the start digits with the dial code, which chooses the country; then the text in the field. */
  readonly svPhoneNumber = model('');
  readonly svDisabled = input(false, { transform: booleanAttribute });
  /** Starts with the country that the device's IP address is in. */
  readonly svLookupCountry = input(false, { transform: booleanAttribute });
  /** Hands `handler` to a screen that has no reference to the widget. */
  readonly svHandler = output<TelHandler>();

  readonly handler = new TelHandler(() => this.field().nativeElement);

  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');
  /** Bypasses the HTTP interceptors: the country look-up is a third-party service. */
  private readonly http = new HttpClient(inject(HttpBackend));
  private readonly life = inject(DestroyRef);
  private readonly picker = signal<Iti | undefined>(undefined);

  constructor() {
    afterNextRender(() => {
      if (this.svPhoneNumber()) this.field().nativeElement.value = `+${this.svPhoneNumber()}`;
      this.svHandler.emit(this.handler);
      // Without the library it stays a plain field.
      this.attach().catch(() => console.error('Error: Could not load the countries of the phone field'));
    });
    effect(() => this.picker()?.setDisabled(this.svDisabled()));
    this.life.onDestroy(() => this.picker()?.destroy());
  }

  focus(): void {
    this.field().nativeElement.focus();
  }

  private async attach(): Promise<void> {
    // Without it the field still works.
    linkStyleSheet('intlTelInput.css').catch(() => undefined);
    const { default: library } = await import('intl-tel-input');
    if (this.life.destroyed) return;
    const field = this.field().nativeElement;
    const hadFocus = document.activeElement === field;
    const picker = library(field, {
      ...this.firstCountry(),
      numberDisplayFormat: 'NATIONAL',
      separateDialCode: false,
      placeholderNumberPolicy: 'AGGRESSIVE',
      // The screens validate a number's length and show the error.
      strictMode: false,
      dropdownParent: document.body,
      loadUtils: () => import('intl-tel-input/utils'),
    });
    this.handler.use(library);
    this.picker.set(picker);
    // The library has moved the field into a box of its own.
    if (hadFocus) field.focus();
    await picker.promise;
  }

  private firstCountry(): SomeOptions {
    if (this.svLookupCountry()) return { initialCountryLookup: () => this.lookUpCountry() };
    return this.field().nativeElement.value.startsWith('+') ? {} : { initialCountry: 'us' };
  }

  private async lookUpCountry(): Promise<Iso2> {
    const headers = { accept: 'application/json', 'content-type': 'application/json' };
    const request = this.http.get<{ country_code?: string }>(countryByIp, {
      headers,
      timeout: lookupTimeLimit,
    });
    const code = (await firstValueFrom(request).catch(() => undefined))?.country_code?.toLowerCase();
    return this.handler.getAllCountryData().find(({ iso2 }) => iso2 === code)?.iso2 ?? 'us';
  }
}
