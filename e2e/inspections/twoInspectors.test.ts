/*
 * Plays two inspectors at work on one area: the page rates an added inspect without a signal,
 * while a second client writes straight to the server's API. Once the signal is back, one send is
 * made to fail, so the rating has to survive both the clash and the retry. The inspection is then
 * completed, and the score on the page and on the server is compared with a mean worked out here.
 */
import { Client } from '../../server/testing/client.ts';
import { expect, test } from '../support/app.ts';
import { tap } from '../support/session.ts';
import { button } from '../tickets/support/ticketList.ts';
import { demoInspection, openInspection } from './support/demoInspections.ts';
import { openRow, rate, row } from './support/inspecting.ts';

const { showroom } = demoInspection;

test('two inspectors rate one area, one of them offline, and the score is that of both', async ({
  phone,
  site,
}) => {
  const { page } = phone;
  await phone.signIn();
  await openInspection(showroom, 'areas')(phone);
  await expect(row(phone, 'Entrance')).toBeVisible();
  // Lets the requests of the opening page end first, or the loss of the signal would cut them off.
  await phone.untilIdle();
  await phone.loseSignal();
  await openRow(phone, 'Entrance');
  await tap(phone, 'Add');
  await rate(phone, 'Mats', 'Poor');
  await tap(phone, 'Save');
  await expect(row(phone, 'Entrance')).toContainText('Not sent yet');

  const office = new Client(site.url);
  await office.signIn('admin');
  // Read twice: first to learn the area's id, at the end to see what the server has kept.
  const read = async () => {
    const { data } = await office.api('/Janitorial/InspectionInspect/getInspectsByInspectionId', {
      inspectionId: showroom,
    });
    return data as { name: string; areaScore: string; inspectionAreaId: string }[];
  };
  const [{ inspectionAreaId: areaId }] = (await read()).filter(({ name }) => name === 'Entrance 1');
  // Deliberately the name that the phone's own added inspect bears, so that a match by name alone
  // would take one for the other.
  const colleagues = { inspectionId: showroom, inspectionAreaId: areaId, name: 'Entrance 2', areaScore: 20 };
  const { data: made } = await office.api('/Janitorial/InspectionInspect', colleagues);
  const items = { inspectId: made.id, areaId };
  await office.api('/Janitorial/InspectionInspectToItem/createInspectToItemsFromArea', items);

  // Their first try fails, and the quiet retry leaves what the server may have.
  await site.server.add({ address: '/InspectionInspect', bodyHas: 'Entrance 2', times: 1, effect: 'fail' });
  await phone.untilSynced(() => phone.findSignal());
  await expect(row(phone, 'Entrance')).toContainText('3 |');
  await expect(row(phone, 'Entrance')).toContainText('Not sent yet');

  await tap(phone, 'Info');
  await tap(phone, 'Status: Open');
  // This choice starts a full sync, and the question comes after it, by when the rating must have
  // been sent.
  await phone.untilSynced(() => page.getByRole('option', { name: 'Completed' }).click());
  await expect(page.getByText('Mark Completed?')).toBeVisible();
  await button(phone, 'OK').click();
  await tap(phone, 'Areas');
  await expect(page.getByText('Not sent yet')).toHaveCount(0);

  const inspects = await read();
  const scores = inspects.map(({ areaScore }) => Number(areaScore));
  // The mean of all inspects, rounded: 80, 45 and 20 make 145, divided by 3 is 48.33, so 48.
  const total = Math.round(scores.reduce((sum, score) => sum + score) / scores.length);
  // One would mean that an inspect was lost or overwritten, three that the retry sent it twice.
  expect(inspects.filter(({ name }) => name === 'Entrance 2')).toHaveLength(2);
  await expect(page.locator('#mainMenuMobile')).toContainText(`${total}%`);
  const { data: inspection } = await office.api(`/Janitorial/Inspections/${showroom}`, {}, 'GET');
  expect(inspection).toMatchObject({ inspectionStatus: 'Completed', score: String(total) });
});
