/*
 * Runs ImageService against a fake server to pin down what leaves the phone, how a reply becomes
 * an outcome, and which photos are fetched in what order. The upload tests replace the server's
 * `answer`, so that the request itself can be looked at. The fetch tests start the report app with
 * a handler for the image page. In the slow-line group that handler holds each request in `calls`,
 * and the test decides when it gets its reply.
 */
import { HttpErrorResponse, HttpResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { SignedInUser } from '@/common/Account/signedInUser';
import { KEEPS_SESSION } from '@/common/Requests/requestContext';
import { REQUEST_KEY_HEADER } from '@/common/Requests/requestKey';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { openTestSql } from '@/device/testing/openTestSql';
import { picture, startReportApp } from '@/domain/Reports/testing/reportApp';
import { mobileAppConst } from '@/wiring/storageKeys';
import { FakeServer, startApp } from '@/offline/testing/fakePhone';
import { ImageFiles } from './deviceTextStore';
import { ImageService } from './imageService';

it('sends photos as bare base64 text, also from a file that has a data URL, and a signature as its data URL', async () => {
  const server = new FakeServer();
  startApp(openTestSql(), server);
  const answer = vi.spyOn(server, 'answer').mockResolvedValue(new HttpResponse({ body: 'true' }));
  // The stored file has the data URL prefix, so the bare `AAAA` expected below shows that the
  // upload has cut it off.
  vi.spyOn(TestBed.inject(ImageFiles), 'read').mockResolvedValue('data:image/jpeg;base64,AAAA');
  const images = TestBed.inject(ImageService);
  await images.uploadImage('Tickets', { name: '1-0', typeId: '5' });
  await images.postImage({ id: '5', imageType: 'Tickets', imageName: '1-1', imageData: 'BBBB' });
  // With `signature: true` the upload skips `asBase64`, so this text has to arrive with its
  // prefix.
  const drawn = 'data:image/png;base64,CCCC';
  const signature = { imageType: 'Inspections', imageName: 'Cleaner', signature: true } as const;
  await images.postImage({ id: '5', ...signature, imageData: drawn });
  const sent = answer.mock.calls.map(([{ body }]) => JSON.parse(String(body)) as { imageData: string });
  expect(sent.map(({ imageData }) => imageData)).toEqual(['AAAA', 'BBBB', drawn]);
});

// The status decides, not the body: a PHP notice that comes with status 200 still counts as saved.
it.each([
  [200, 'true', 'saved'],
  [200, '<b>Notice</b>: Undefined index', 'saved'],
  [403, '', 'failed'],
])(
  "ends an uploader's picture that is answered %i %s as %s, still signed in",
  async (status, body, outcome) => {
    const server = new FakeServer();
    const { forceLogout } = startApp(openTestSql(), server);
    const answer = vi.spyOn(server, 'answer');
    // Angular's HttpClient reports a refusal as an error, so the 403 has to reject and not resolve
    // with a response.
    if (status === 200) answer.mockResolvedValue(new HttpResponse({ body }));
    else answer.mockRejectedValue(new HttpErrorResponse({ status }));

    const picture = { imageType: 'Customers', imageName: '12', imageData: 'AAAA' } as const;
    const result = await TestBed.inject(ImageService).postImage(picture, {
      key: 'row',
      flags: [KEEPS_SESSION],
    });
    expect(result.outcome).toBe(outcome);
    // The caller's options are spread after the fresh key in `upload`, so the key of the row wins.
    // In the other order each attempt would go out under a new key.
    expect(answer.mock.calls[0][0].headers.get(REQUEST_KEY_HEADER)).toBe('row');
    expect(forceLogout).not.toHaveBeenCalled();
  },
);

it('shows the photos that can be had, without asking twice for another', async () => {
  const page = (body: unknown) => {
    // The photo's name is part of the JSON body, so looking for it there makes just this one photo
    // fail.
    if (String(body).includes('1-0')) throw new HttpErrorResponse({ status: 500 });
    return picture(body);
  };
  const requests = await startReportApp({ 'getImage.php': page });
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  const rows = [{ name: '1-0' }, { name: '1-1' }];
  const shown = await TestBed.inject(ImageService).getImageData('5', rows, 'Tickets');
  expect(shown.map(({ imageName }) => imageName)).toEqual(['1-1']);
  // A status of 500 isn't final, so a report would ask again and make it three. Without
  // `forReport` there is one request for each row.
  expect(requests.filter(({ url }) => url.endsWith('getImage.php'))).toHaveLength(2);
});

describe('on a slow line', () => {
  let calls: { name: string; answer: (reply?: unknown) => void }[];
  const names = () => calls.map(({ name }) => name);
  const read = (photos: string) =>
    TestBed.inject(ImageService).getImageData(
      '5',
      [...photos].map((name) => ({ name })),
      'Tickets',
    );

  beforeEach(async () => {
    calls = [];
    const page = (body: string) =>
      new Promise((resolve) => {
        const { imageName: name } = JSON.parse(body) as { imageName: string };
        // Without an argument the reply is the picture that fits the request. A rejected promise
        // makes the request fail, since `resolve` takes over its state.
        calls.push({ name, answer: (reply = picture(body)) => resolve(reply) });
      });
    await startReportApp({ 'getImage.php': page });
    vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  });

  it('fetches three photos at a time, and first those of the screen that has asked last', async () => {
    // The web site looks for no copies, so all are in line at once.
    TestBed.inject(LocalStorageService).set(mobileAppConst, 'N');
    // Each letter is the name of one photo, so this call wants five and the next one a sixth.
    const opened = read('abcde');
    await vi.waitFor(() => expect(names()).toEqual(['a', 'b', 'c']));
    const next = read('z');
    // Replies go out one by one, so that each freed place is taken before the next reply.
    // Answering `calls[0]` brings the fourth request, `calls[1]` the fifth and `calls[2]` the
    // sixth; after that nothing is left in line and the count stays at 6.
    for (let sent = 4; sent <= 8; sent++) {
      calls[sent - 4].answer();
      await vi.waitFor(() => expect(calls).toHaveLength(Math.min(sent, 6)));
    }
    calls[5].answer();
    // Index 3 is the first request after the opening three: `z` got ahead of `d` and `e`, which
    // had been waiting longer.
    expect([(await opened).length, (await next).length, names()[3]]).toEqual([5, 1, 'z']);
  });

  it.each([
    ['three got no reply', () => Promise.reject(new HttpErrorResponse({ status: 0 }))],
    ['somebody else has signed in', () => TestBed.inject(SignedInUser).update({ userAccessId: '13' })],
  ])('asks for no further photo once %s', async (_, happens) => {
    const opened = read('abcde');
    await vi.waitFor(() => expect(calls).toHaveLength(3));
    // `happens()` runs before the reply is handed over, so the other user is already signed in
    // when the first place comes free. In the other case all three failures have to be counted
    // before the queue gives up.
    for (const { answer } of calls) answer(happens());
    // Resolves although `d` and `e` are refused their turn, as a gallery leaves out what it can't
    // get. Counting before this would miss a request that is still to come.
    await opened;
    expect(calls).toHaveLength(3);
  });
});
