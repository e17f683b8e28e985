import type { Phone } from '../../support/app.ts';
import { tap } from '../../support/session.ts';

/** From a ticket's tab with the pencil button, and back to it. */
export async function addNote(phone: Phone, text: string): Promise<void> {
  await tap(phone, 'Add Note');
  await phone.page.getByRole('textbox', { name: 'Note' }).fill(text);
  await tap(phone, 'Add');
  await phone.page.getByRole('button', { name: 'Add Note' }).waitFor();
}
