/*
 * Checks ImageViewService down to its HTTP requests, which a testing backend holds until they are
 * answered by hand. A test starts a look-up without awaiting it, answers its requests in the order
 * in which they go out, and only then awaits the result. That order is needed because a logo or
 * employee photo is asked for only after the reply about its owner.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { sent } from '@/common/Account/testing/signedInApp';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import type { SessionUser } from '@/wiring/sessionUser';
import { userConst } from '@/wiring/storageKeys';
import { defaultLogo, defaultPhoto, fileNotFound, ImageViewService } from './imageViewService';

const base64 = btoa('the bytes of a picture');
const dataUrl = `data:image/jpeg;base64,${base64}`;
const logo = { userId: '7', imageType: 'Logo', imageName: 'logo' } as const;

describe('pictures from the server', () => {
  let images: ImageViewService;
  let http: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    // The token that the expected request bodies carry.
    TestBed.inject(LocalStorageService).set(userConst, { token: 'abc' } as SessionUser);
    images = TestBed.inject(ImageViewService);
    http = TestBed.inject(HttpTestingController);
  });
  // Fails a test that leaves a request unanswered, which is also how the default pictures are
  // shown to need none.
  afterEach(() => http.verify());

  /** Gives what was asked for. */
  async function answer(path: string, reply: unknown, status = 200): Promise<unknown> {
    const request = await sent(http, path);
    // Text goes out untouched, so that a test can send cut-off JSON or a web page; anything else
    // is serialised.
    request.flush(typeof reply === 'string' ? reply : JSON.stringify(reply), { status, statusText: 'x' });
    return JSON.parse(request.request.body as string);
  }

  it('come as a data URL for the token, or with their size and without one', async () => {
    const shown = images.getImage(logo);
    // Both token fields are in the body each time, with null for the one that doesn't apply.
    expect(await answer('/getImage.php', base64)).toEqual({ ...logo, skipToken: null, token: 'abc' });
    expect(await shown).toBe(dataUrl);

    const measured = { data: base64, width: 4, height: 3 };
    const forReport = images.getImage({ ...logo, skipToken: true, getDimensions: true });
    expect(await answer('/getImage.php', measured)).toEqual({
      ...logo,
      skipToken: true,
      token: null,
      getDimensions: true,
    });
    expect(await forReport).toEqual(measured);
  });

  // The text '404' stands for a picture that the server doesn't have: a final refusal, or a reply
  // with no picture in it. The last three rows keep their own error, because the picture may still
  // be there.
  it.each([
    ['', 404, '404'],
    ['', 200, '404'],
    ['<br><b>Warning</b>: No such file', 200, '404'],
    ['{"data":null,"width":null}', 200, '404'],
    ['{"data":"AAAA', 200, expect.any(SyntaxError)],
    ['<html>Welcome to our Wi-Fi</html>', 200, { kind: 'notAnAnswer' }],
    [base64, 500, { status: 500 }],
  ])('fail on the reply %j with status %i with %o', async (reply, status, failure) => {
    const getDimensions = reply.startsWith('{');
    // Caught at once, so that the rejection becomes a value and isn't reported as unhandled while
    // the reply is being sent.
    const asked = images
      .getImage({ ...logo, ...(getDimensions && { getDimensions }) })
      .catch((error) => error);
    await answer('/getImage.php', reply, status);
    if (typeof failure === 'string') expect(await asked).toBe(failure);
    else expect(await asked).toMatchObject(failure);
  });

  // Numbers are compared as numbers: 9 is below 10, though as text '9' comes after '10'. A 0 is a
  // real number and not a missing one, so it leads to the archive, unless there is no present
  // number to compare it with.
  it.each([
    [undefined, '2', 'logo', '30'],
    ['2', '2', 'logo', '30'],
    ['9', '10', 'archive/7-9', 'archive/30-9'],
    [0, '2', 'archive/7-0', 'archive/30-0'],
    [0, null, 'logo', '30'],
  ])('of number %j, with %j the present one, are %s and %s', async (number, present, logoName, photoName) => {
    const company = images.getCompanyLogoImageForUser('7', number);
    await answer('/getUserCompanyInfo', { data: { logo: 'logo', logoNum: present } });
    expect(await answer('/getImage.php', base64)).toMatchObject({ ...logo, imageName: logoName });
    expect(await company).toBe(dataUrl);

    const photo = images.getEmployeePhotoImageForUserAccess('12', number);
    await answer('/getEmployeeByUserAccessId', {
      data: { id: '30', userId: '7', hasPhoto: 1, photoNum: present },
    });
    // The archive name is built from the employee's id 30, not from the login 12 that was asked
    // for. The refusal ends as `fileNotFound` and doesn't reject.
    const asked = await answer('/getImage.php', '', 404);
    expect(asked).toMatchObject({ userId: '7', imageType: 'Employees', imageName: photoName });
    expect(await photo).toBe(fileNotFound);
  });

  it('are the default ones, without a request, where there is none', async () => {
    const both = Promise.all([
      images.getCompanyLogoImageForUser('7'),
      images.getEmployeePhotoImageForUserAccess('12'),
    ]);
    // A present number alone doesn't make a logo: with an empty name and no archive number the
    // default is given.
    await answer('/getUserCompanyInfo', { data: { logo: '', logoNum: '2' } });
    await answer('/getEmployeeByUserAccessId', { data: { id: '30', hasPhoto: '0' } });
    expect(await both).toEqual([defaultLogo, defaultPhoto]);
  });
});
