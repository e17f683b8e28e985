/*
 * Runs the address checks against a fake HTTP backend. A test starts a check without awaiting it,
 * answers its requests through `answer`, and awaits the outcome last; awaited sooner, it would
 * wait for a reply that only the test can give.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { emailVerifier } from '@/wiring/emailVerifier';
import { EmailService } from './emailService';

describe('checking e-mail addresses', () => {
  let server: HttpTestingController;
  let service: EmailService;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    server = TestBed.inject(HttpTestingController);
    service = TestBed.inject(EmailService);
  });

  async function answer(address: string, status: string | 'unreachable') {
    // The next request goes out only after the promises of the previous reply have settled, so it
    // is polled for.
    const call = await vi.waitFor(() => server.expectOne(emailVerifier));
    expect(call.request.body).toEqual({ email: address });
    if (status === 'unreachable') call.error(new ProgressEvent('error'));
    else call.flush({ email: { status } });
  }

  it('asks for one after another and stops at the first bad one', async () => {
    const outcome = service.verifyMultipleEmailsByString('ann@x.com; bob@x.com,cy@x.com');
    // Attached before the answers are given, so that the rejection has a handler by the time it
    // happens.
    const failure = expect(outcome).rejects.toThrow('bob@x.com is an invalid email address');
    // Any status other than "invalid" lets the address pass.
    await answer('ann@x.com', 'deliverable');
    await answer('bob@x.com', 'invalid');
    await failure;
    server.verify();
  });

  it('lets an address pass that cannot be checked, but not for a new account', async () => {
    const list = service.verifyMultipleEmailsByString('ann@x.com');
    await answer('ann@x.com', 'unreachable');
    await list;

    const account = service.verifyAccountEmail('ann@x.com');
    await answer('ann@x.com', 'unreachable');
    expect(await account).toBe(false);
  });
});
