/*
 * Runs `writeIds` on JSON texts without a server and checks which digits lose their quotes,
 * depending on the field's name and the request's URL.
 */
import { expect, it } from 'vitest';
import { writeIds } from './writtenIds.ts';

/**
 * The hook reads nothing of the request but its URL, so a bare object will do.
 */
const sent = (url: string, answer: unknown) => writeIds({ url } as never, null, JSON.stringify(answer));

it('sends ids as numbers, but no other figure and no part of a text', async () => {
  const kept = { phone1: '5035551000', notes: '"id":"12"', linkId: null, qbId: '' };
  const record = { id: '12', buildingtypeid: '3', customerId: ['4', '5'], ...kept };
  expect(JSON.parse(String(await sent('/api/Janitorial/Customer/12', { data: record })))).toEqual({
    data: { id: 12, buildingtypeid: 3, customerId: [4, 5], ...kept },
  });
  // A lone value has no field name to judge by, so the URL decides: this change answers an id,
  // while the `get` below it answers a text that happens to be digits.
  expect(await sent('/api/Carpet/Report_Area_Room/addMeasurementToRoom', { data: '17' })).toBe('{"data":17}');
  expect(await sent('/api/Janitorial/Customer/getCustomerName', { data: '100' })).toBe('{"data":"100"}');
  expect(await sent('/session.php', { activeCustomer: { Customer__id: '12' } })).toContain('"12"');
});
