/*
 * Checks what AreaContext takes from the navigation history and from the two preference requests
 * it starts when it is built. Each test gets its context from one helper, which signs in and sets
 * the history first.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { HistoryService } from '@/common/Navigation/historyService';
import type { StateName } from '@/wiring/stateName';
import { AreaContext } from './areaContext';

async function enterFrom(...names: string[]) {
  TestBed.configureTestingModule({ providers: [AreaContext] });
  const { http } = await startApp();
  // Must come before the context is injected, which reads the last history entry once, in a field
  // initializer.
  TestBed.inject(HistoryService).setHistory(names.map((name) => ({ name: name as StateName, params: {} })));
  return { http, context: TestBed.inject(AreaContext) };
}

// Only the last entry counts: the first row has been in prospects too, yet only fromCustomer is
// true.
it.each([
  [['member.prospects.select', 'member.customers.customer.bids'], true, false],
  [['member.prospects.prospect.bids'], false, true],
  [[], undefined, undefined],
])('knows that the user came by %j', async (names, fromCustomer, fromProspect) => {
  expect((await enterFrom(...names)).context).toMatchObject({ fromCustomer, fromProspect });
});

it('takes one preference when the other fails', async () => {
  const { http, context } = await enterFrom();
  (await sent(http, '/getOtherDatePreference')).flush('', { status: 500, statusText: 'Error' });
  (await sent(http, '/getUserPrefs')).flush('{"data":{"phpTimeZone":"America/Denver"}}');
  await vi.waitFor(() => expect(context.timezonePref()).toBe('America/Denver'));
  expect(context.datePref()).toBeUndefined();
});
