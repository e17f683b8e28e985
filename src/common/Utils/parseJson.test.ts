/*
 * Compares whole parsed answers, so a number that has to stay a number is checked as strictly as
 * one that becomes a text.
 */
import { parseJson } from './parseJson';

// Each row is a JSON text and its expected value. Items of a list go by its name without the final
// "s": `ticketIds` counts as `ticketId` and gives texts, `levels` as `level` and keeps its
// numbers.
it.each([
  [
    '{"data":[{"id":12,"reportid":5,"area__id":13,"linkId":null,"printorder":2}],"count":1}',
    { data: [{ id: '12', reportid: '5', area__id: '13', linkId: null, printorder: 2 }], count: 1 },
  ],
  [
    '{"data":{"customerId":[1,2],"ticketIds":[3],"levels":[4]}}',
    { data: { customerId: ['1', '2'], ticketIds: ['3'], levels: [4] } },
  ],
  // No record
  ['{"customerId":4,"customerBuildingId":0}', { customerId: '4', customerBuildingId: 0 }],
  // Rights may be 0, other figures stay
  [
    '{"employeeId":0,"access_tickets_full":1,"isAppRestricted":0,"isActive":1,"callSupervisor":1,"lateAlert":0}',
    {
      employeeId: 0,
      access_tickets_full: '1',
      isAppRestricted: '0',
      isActive: '1',
      callSupervisor: '1',
      lateAlert: 0,
    },
  ],
  // Rows of the phone
  ['[{"id":30,"localId":2,"localHistoryId":3}]', [{ id: '30', localId: 2, localHistoryId: 3 }]],
  ['25', 25],
])('reads ids and rights of %s as texts', (text, value) => {
  expect(parseJson(text)).toEqual(value);
});
