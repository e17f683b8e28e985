/*
 * Runs the form with a real draft in a signed-in test app and looks at what a save would send.
 * Both tests start the save while something slow is under way, an address in one and a photo in
 * the other, so they pass only if the save waits for it. The helper that opens the form also hands
 * out the functions that type into a field and save.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { ScreenSave } from '@/common/Forms/screenSave';
import { BrowserService } from '@/common/Utils/browserService';
import { pause } from '@/common/Utils/pause';
import { ImageService } from '@/domain/Images/imageService';
import { RecordPhoto } from '../Photo/recordPhoto';
import { customerLayout } from './formLayout';
import { PlaceDraft } from './placeDraft';
import { RecordForm } from './recordForm';

async function openForm() {
  TestBed.configureTestingModule({ providers: [RecordPhoto] });
  const { http } = await startApp();
  const draft = new PlaceDraft(customerLayout('Customer'), {
    name: 'Alder Bank',
    city: 'Salem',
    zip: '97301',
  });
  const fixture = TestBed.createComponent(RecordForm);
  fixture.componentRef.setInput('draft', draft);
  await fixture.whenStable();
  const form = fixture.nativeElement as HTMLElement;
  const type = (label: string, text: string) => {
    // Takes the first label that contains the text, and through it the input it belongs to.
    const found = [...form.querySelectorAll('label')].find(({ textContent }) => textContent.includes(label));
    const input = found!.control as HTMLInputElement;
    input.focus();
    input.value = text;
    // Setting `value` from code raises no event, so without this one the form wouldn't notice the
    // text.
    input.dispatchEvent(new Event('input'));
  };
  /** Gives what the save sends. */
  const save = async () => {
    let stored = {};
    await TestBed.inject(ScreenSave).run({
      write: async () => {
        // Read inside `write` because the draft may still change while the save waits. If `write`
        // never runs, the result stays empty and the expectations fail.
        stored = { ...draft.toStore(), hasPhoto: TestBed.inject(RecordPhoto).hasPhoto };
        return { outcome: 'saved', data: undefined };
      },
      leave: () => undefined,
    });
    return stored;
  };
  return { http, form, type, save };
}

it('saves a chosen address whole, with the city that was typed meanwhile', async () => {
  const { http, type, save } = await openForm();
  type('Street', '42 map');
  const suggestion = { placeId: 'a', structuredFormat: { mainText: { text: '42 Maple Avenue' } } };
  (await sent(http, ':autocomplete')).flush({ suggestions: [{ placePrediction: suggestion }] });
  // The options take a moment to render. Until then the click throws on null, and `waitFor` tries
  // again.
  await vi.waitFor(() => document.querySelector<HTMLElement>('[role=option]')!.click());
  type('City', 'Port');
  // Not awaited yet: the save waits for the address, whose answer is only given further down.
  const saved = save();
  const parts = { street_number: '42', route: 'Maple Avenue', locality: 'Boise', postal_code: '97205' };
  const addressComponents = Object.entries(parts).map(([part, longText]) => ({ longText, types: [part] }));
  (await sent(http, '/places/a')).flush({ addressComponents });
  // "42 map" was typed before the choice and gives way; "Port" came after it and wins over
  // "Boise". The zip wasn't touched, so 97205 replaces 97301.
  expect(await saved).toMatchObject({ address: '42 Maple Avenue', city: 'Port', zip: '97205' });
});

it('saves a new record with the last photo that was chosen, though a larger one takes longer', async () => {
  const { form, save } = await openForm();
  vi.spyOn(TestBed.inject(BrowserService), 'isMobileApp').mockReturnValue(true);
  const pick = vi.spyOn(TestBed.inject(ImageService), 'pickPicture');
  const button = [...form.querySelectorAll('button')].find(({ textContent }) =>
    textContent.includes('Add Photo'),
  );
  // The large picture is chosen first but arrives last, after 60 ms against 30, so it must not
  // replace the small one.
  for (const [time, picture] of [
    [60, 'large'],
    [30, 'small'],
  ] as const) {
    pick.mockReturnValue(pause(time).then(() => picture));
    button!.click();
  }
  expect(await save()).toMatchObject({ hasPhoto: '1' });
  expect(TestBed.inject(RecordPhoto).source()).toContain('small');
});
