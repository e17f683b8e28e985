import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { EmailService } from '@/domain/Email/emailService';
import { InspectionEmailService } from '@/domain/Inspections/email/inspectionEmailService';
import type { ShownInspection } from '@/domain/Inspections/inspection';
import { InspectionMail } from './inspectionMail';

it('goes to the customer that the inspection has by now', async () => {
  TestBed.configureTestingModule({ providers: [InspectionMail] });
  const { http } = await startApp();
  const result = Promise.resolve(0);
  vi.spyOn(TestBed.inject(EmailService), 'openIncludeSelectModal').mockReturnValue({ result } as never);
  const compose = vi.spyOn(TestBed.inject(InspectionEmailService), 'openInspectionEmailState');
  compose.mockResolvedValue();
  const answer = async (path: string, data: unknown) =>
    (await sent(http, path)).flush(JSON.stringify({ data }));

  const onScreen = { id: '57', customerId: '12', customerBuildingId: null } as ShownInspection;
  const mail = TestBed.inject(InspectionMail).start(onScreen, false);
  await answer('/getInspectionById', { ...onScreen, customerId: '13' });
  await answer('/Customer/13', { id: '13', name: 'Bay Dental', email: 'bob@x.example' });
  await answer('/getInspectionPrefsByUser', []);
  await mail;
  expect(compose.mock.lastCall?.[1]).toMatchObject({ email: 'bob@x.example' });
});
