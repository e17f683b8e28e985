/*
 * Drives the EmailChips component through its real input and buttons, and checks which addresses
 * it takes from a text and what it leaves in the field. Each helper waits for the component to
 * settle, so a test can read the result at once.
 */
import { TestBed } from '@angular/core/testing';
import { EmailChips } from './emailChips';

async function showChips(addresses: string[]) {
  const fixture = TestBed.createComponent(EmailChips);
  fixture.componentRef.setInput('label', 'To');
  fixture.componentRef.setInput('addresses', addresses);
  await fixture.whenStable();
  const host = fixture.nativeElement as HTMLElement;
  // Looked up at each use, so that text() gives undefined instead of failing while there is no
  // input.
  const field = () => host.querySelector('input');
  return {
    addresses: fixture.componentInstance.addresses,
    text: () => field()?.value,
    type: async (text: string) => {
      field()!.value = text;
      field()!.dispatchEvent(new Event('input'));
      await fixture.whenStable();
    },
    leave: async () => {
      field()!.dispatchEvent(new Event('blur'));
      await fixture.whenStable();
    },
    removeFirst: async () => {
      host.querySelector('button')!.click();
      await fixture.whenStable();
    },
  };
}

it.each([
  ['ana@x.com ', ['ana@x.com'], ''],
  ['ana@x.com, bo', ['ana@x.com'], 'bo'],
  ['Ana Wong <ana@x.com>', ['ana@x.com'], ''],
  ['"Wong, Ana" <ana@x.com>; bo@x.com Cy <cy@x.com>', ['ana@x.com', 'bo@x.com', 'cy@x.com'], ''],
  ['Wong, Ana <ana@x.com>; Li, Bo<bo@x.com>', ['ana@x.com', 'bo@x.com'], ''],
  ['nobody; Ana <ana@x.com>', ['nobody', 'ana@x.com'], ''],
  // Still being typed.
  ['Ana Wong <ana@x.c', [], 'Ana Wong <ana@x.c'],
  ['nobody,', ['nobody'], ''],
])('reads "%s"', async (typed, addresses, rest) => {
  const chips = await showChips([]);
  await chips.type(typed);
  expect([chips.addresses(), chips.text()]).toEqual([addresses, rest]);
});

it('keeps what is pasted beyond the tenth address in the field, until there is room', async () => {
  const nine = Array.from({ length: 9 }, (_, at) => `${at}@x.com`);
  const chips = await showChips(nine);
  await chips.type('a@x.com b@x.com c@x.com ');
  // The list is full by now, so the room is 0 and both remaining addresses go back to the field.
  await chips.leave();
  expect([chips.addresses(), chips.text()]).toEqual([[...nine, 'a@x.com'], 'b@x.com c@x.com']);
  await chips.removeFirst();
  await chips.leave();
  expect([chips.addresses().at(-1), chips.text()]).toEqual(['b@x.com', 'c@x.com']);
});
