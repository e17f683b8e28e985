/*
 * Tests which contact InspectionMail hands to the composer. startMail() mocks the question about
 * notes and the composer itself, starts the mail and answers the request for the stored
 * inspection. The test then answers the remaining requests in the order in which the code sends
 * them, awaits the mail and reads the contact.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { EmailService } from '@/domain/Email/emailService';
import { InspectionEmailService } from '@/domain/Inspections/email/inspectionEmailService';
import type { ShownInspection } from '@/domain/Inspections/inspection';
import { InspectionMail } from './inspectionMail';

/**
 * `onScreen` is laid over the inspection that the screen holds, and `stored` over that again for
 * the server's answer, so the two can differ.
 */
async function startMail(onScreen: object, stored: object) {
  TestBed.configureTestingModule({ providers: [InspectionMail] });
  const { http } = await startApp();
  // Zero counts as an answer: start() gives up only below zero.
  const result = Promise.resolve(0);
  vi.spyOn(TestBed.inject(EmailService), 'openIncludeSelectModal').mockReturnValue({ result } as never);
  const compose = vi.spyOn(TestBed.inject(InspectionEmailService), 'openInspectionEmailState');
  compose.mockResolvedValue();
  const answer = async (path: string, data: unknown) =>
    (await sent(http, path)).flush(JSON.stringify({ data }));
  const inspection = { id: '57', customerId: '12', customerBuildingId: null, ...onScreen } as ShownInspection;
  // Not awaited here, since it can't finish before its requests are answered.
  const mail = TestBed.inject(InspectionMail).start(inspection, false);
  await answer('/getInspectionById', { ...inspection, ...stored });
  return { mail, answer, contact: () => compose.mock.lastCall?.[1] };
}

// The screen still has customer 12, the stored record 13. Without a building no recipient is asked
// for, and the customer is read instead.
it('goes to the customer that the inspection has by now', async () => {
  const { mail, answer, contact } = await startMail({}, { customerId: '13' });
  await answer('/Customer/13', { id: '13', name: 'Bay Dental', email: 'bob@x.example' });
  await answer('/getInspectionPrefsByUser', []);
  await mail;
  expect(contact()).toMatchObject({ email: 'bob@x.example' });
});

it('names the building that was inspected, whoever gets it', async () => {
  const customer = { id: '12', name: 'Apex', address: '1 Main St', firstName: 'Ana', email: 'ana@x.example' };
  const annex = {
    id: '13',
    buildingname: 'Annex',
    address: '2 Side St',
    firstName: 'Bob',
    email: 'bob@x.example',
  };
  const choice = {
    recipient: { ...customer, buildingName: 'Apex' },
    inspectedBuilding: { ...annex, buildingName: 'Annex' },
  };
  // Spied on the prototype, because startMail() is yet to create the service.
  const open = vi.spyOn(EmailService.prototype, 'openRecipientModal');
  open.mockReturnValue({ result: Promise.resolve(choice) } as never);
  const { mail, answer, contact } = await startMail({ customerBuildingId: '13' }, {});
  await answer('/getInspectionPrefsByUser', []);
  await mail;
  const { firstName, email } = customer;
  // Name and e-mail address come from the recipient, Ana, while id, address and building name stay
  // those of the annex.
  expect(contact()).toEqual({ ...annex, buildingName: 'Annex', firstName, email });
});
