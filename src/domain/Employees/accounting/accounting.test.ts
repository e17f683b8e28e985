/*
 * Checks the helpers of the accounting link and one request of its service. The tables call plain
 * functions; the last test runs against Angular's HTTP testing backend, so nothing goes over the
 * network.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { QBConnectService } from './qbConnectService';
import { stateCode } from './stateCode';
import { statusText } from './statusText';

// An unknown name gives an empty text, but a placeholder or a missing state gives null. The two
// Washingtons make sure that a name isn't matched by its beginning alone.
it.each([
  ['New York', 'NY'],
  ['new-york', 'NY'],
  ['Ny', 'NY'],
  ['Washington', 'WA'],
  ['Washington D.C.', 'DC'],
  ['Ontario', ''],
  ['--', null],
  [undefined, null],
])('writes the state %s as %s', (state, code) => {
  expect(stateCode(state)).toBe(code);
});

// Status 400 has to work as a number and as a text. The last row has a known code, 2010, but
// without status 400 the code doesn't count.
it.each([
  [400, '6240', /Display Name already being used/],
  ['400', '9999', /^an unidentified QuickBooks error/],
  [401, undefined, /^an authentication error/],
  [undefined, '2010', /^an unidentified connection error/],
])('tells why a transfer failed with status %s and code %s', (status, code, reason) => {
  expect(statusText(status, code)).toMatch(reason);
});

it('gives the refusal of the accounting package as a reply', async () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  // Not awaited yet: the promise settles only after the flush below, so awaiting it here would
  // hang. The slash in the id must arrive as %2F.
  const reply = TestBed.inject(QBConnectService).getCompany('a/b', 'key');
  const sent = TestBed.inject(HttpTestingController).expectOne(({ url }) =>
    url.includes('/companyinfo/a%2Fb?'),
  );
  expect(sent.request.headers.get('Authorization')).toBe('Bearer key');
  sent.flush('', { status: 401, statusText: 'Unauthorized' });
  expect((await reply).status).toBe(401);
});
