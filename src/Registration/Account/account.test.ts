/*
 * Runs the account page against a fake HTTP backend to pin down one race: the user picks a
 * suggested address, types a city and presses the button before the address details arrive. The
 * check must wait for those details, take the street and postal code from them, keep the typed
 * city and then let part 2 open.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Transition, UIRouterModule } from '@uirouter/angular';
import { SignUp } from '../signUp';
import { AccountController } from './account';
import { AccountChecks } from './accountChecks';

it('checks a chosen address once it is there, with the city that was typed meanwhile', async () => {
  // An empty verdict means no problem, so the page goes on to part 2.
  const checkContact = vi.fn(async () => ({}));
  TestBed.configureTestingModule({
    imports: [UIRouterModule.forRoot()],
    providers: [
      SignUp,
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: AccountChecks, useValue: { checkContact } },
      { provide: Transition, useValue: { params: () => ({}) } },
    ],
  });
  const fixture = TestBed.createComponent(AccountController);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const type = (name: string, text: string) => {
    const field = page.querySelector<HTMLInputElement>(`[name=${name}]`)!;
    field.focus();
    field.value = text;
    field.dispatchEvent(new Event('input'));
  };
  const http = TestBed.inject(HttpTestingController);
  // expectOne throws until the request has been made, so it is tried again for up to 4 seconds.
  const asked = (path: string) => vi.waitFor(() => http.expectOne(({ url }) => url.endsWith(path)), 4000);

  type('address', '42 map');
  const suggestion = { placeId: 'a', structuredFormat: { mainText: { text: '42 Maple Avenue' } } };
  (await asked(':autocomplete')).flush({ suggestions: [{ placePrediction: suggestion }] });
  await vi.waitFor(() => document.querySelector<HTMLElement>('[role=option]')!.click());
  // Typed after the choice, so it must win over the Boise in the details.
  type('city', 'Port');
  page.querySelector<HTMLElement>('[type=submit]')!.click();
  const parts = { street_number: '42', route: 'Maple Avenue', locality: 'Boise', postal_code: '97205' };
  const addressComponents = Object.entries(parts).map(([part, longText]) => ({ longText, types: [part] }));
  (await asked('/places/a')).flush({ addressComponents });
  await vi.waitFor(() => expect(page.textContent).toContain('Step 2 of 2'));
  const whole = { address: '42 Maple Avenue', city: 'Port', postal: '97205' };
  // Exactly one call: the press did not check the half-filled address first.
  expect(checkContact.mock.calls).toMatchObject([[whole]]);
});
