/*
 * Runs the recipient dialog in a started app and answers its requests by hand. The helper opens it
 * through `EmailService`, answers for the customer and then for the building, and hands back the
 * pending result. The customer is the same in each test, so the building's record decides what the
 * dialog offers.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { press, shownDialog } from '@/testing/dialogs';
import { EmailService } from '../emailService';

async function open(building: object) {
  const { http } = await startApp();
  const { result } = TestBed.inject(EmailService).openRecipientModal({
    customerId: 12,
    customerBuildingId: 13,
  });
  await shownDialog('Send to');
  (await sent(http, '/12')).flush(JSON.stringify({ data: { id: '12', name: 'Apex', email: 'a@x,b@x' } }));
  (await sent(http, '/13')).flush(JSON.stringify({ data: building }));
  // Wrapped in an object, because an async function that returned the bare promise would wait for
  // the dialog to close.
  return { result };
}

it.each([
  ['Apex', { id: '12', isCustomer: true }],
  ['Annex', { id: '13', isBuilding: true }],
])('gives %s, with the building', async (buildingName, recipient) => {
  const { result } = await open({ id: '13', buildingname: 'Annex' });
  const dialog = await shownDialog('a@x, b@x');
  dialog.querySelector<HTMLElement>(`[aria-label="Select ${buildingName}"]`)?.click();
  expect(await result).toMatchObject({
    recipient: { ...recipient, buildingName },
    inspectedBuilding: { id: '13' },
  });
});

it('offers no choice when the building is gone, and gives null on "Cancel"', async () => {
  // An empty record has no id, which makes the loader throw.
  const { result } = await open({});
  expect((await shownDialog('Try again')).textContent).not.toContain('Select');
  await press('Cancel');
  expect(await result).toBeNull();
});
