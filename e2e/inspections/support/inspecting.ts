/*
 * Finds rows, rates items and signs on whichever page the phone shows, so the test has to get
 * there first. A row matches by part of its text: Entrance also finds Entrance 1 where both are
 * listed.
 */
import type { Phone } from '../../support/app.ts';
import { tap } from '../../support/session.ts';

/** An area or an inspect in its list. */
export const row = ({ page }: Phone, name: string) => page.locator('sv-rated-row', { hasText: name });

export const openRow = (phone: Phone, name: string) => row(phone, name).getByRole('button').click();

export const rate = ({ page }: Phone, item: string, level: string) =>
  page.getByRole('radiogroup', { name: item }).getByText(level, { exact: true }).click();

/** On the Sign tab. */
export async function sign(phone: Phone, signer: string, name = `${signer} Smith`): Promise<void> {
  const { page } = phone;
  await page.getByRole('button', { name: signer }).click();
  const box = (await page.locator('sv-signature-pad canvas').boundingBox())!;
  // The mouse takes viewport coordinates, so the stroke is counted from the canvas's corner: with
  // that at 10, 300 it starts at 50, 360.
  await page.mouse.move(box.x + 40, box.y + 60);
  await page.mouse.down();
  await page.mouse.move(box.x + 120, box.y + 120, { steps: 5 });
  await page.mouse.up();
  await page.getByLabel('Name').fill(name);
  await tap(phone, 'Save');
  await tap(phone, 'Back');
}
