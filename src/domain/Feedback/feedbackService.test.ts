/*
 * Covers when the user is asked for a review and where each answer leads. The first table tests
 * the rule alone, against a fixed `now`. The rest run the service in a started app with a fake
 * server: `check` starts it, `ask` brings up the question, and `sendFeedback` goes on to the
 * submitted message. Each hands on the pending `done` promise, by which a test sees when the
 * caller would be released.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { AppUpdate } from '@/device/appUpdate';
import { press, shownDialog } from '@/testing/dialogs';
import { FeedbackService } from './feedbackService';
import { isReviewDue } from './isReviewDue';

const now = new Date('2024-06-30T12:00:00Z');
/**
 * No days means an empty text, as for a moment that never was.
 */
const daysAgo = (days?: number) => (days ? new Date(now.getTime() - days * 86_400_000).toISOString() : '');

// Days are rounded down: 29.96 counts as 29 and 59.96 as 59, both too early. Once there is a last
// question, the first sign-in no longer matters, even at 900 days.
it.each([
  [0, 30, undefined, true],
  ['0', 29.96, undefined, false],
  ['0', 900, 59.96, false],
  ['0', 900, 60, true],
  ['0', undefined, 60, true],
  ['0', undefined, undefined, false],
  ['1', 900, 900, false],
])(
  'reviewed %j, first sign-in %s and last question %s days ago: ask %s',
  (reviewedApp, first, last, isDue) => {
    const stats = {
      reviewedApp,
      appLoginFirstFormatted: daysAgo(first),
      appLoginLastFormatted: daysAgo(last),
    };
    expect(isReviewDue(stats, now)).toBe(isDue);
  },
);

describe('the question', () => {
  async function check() {
    const { http } = await startApp();
    const store = vi.spyOn(TestBed.inject(AppUpdate), 'openStorePage');
    const done = TestBed.inject(FeedbackService).checkForReview();
    // `done` travels inside an object because an async function that returned it directly would
    // wait for the whole dialog to end.
    return { http, store, done, stats: await sent(http, '/getUserStatsForUser') };
  }

  async function ask() {
    const asked = await check();
    asked.stats.flush(JSON.stringify({ data: { reviewedApp: 0, appLoginFirstFormatted: daysAgo(30) } }));
    await shownDialog('How are we doing?');
    // Sent before any button is pressed: asking alone restarts the sixty days.
    await sent(asked.http, '/updateAppLoginLast');
    return asked;
  }

  /** For a button after which the next dialog takes this one's place. */
  async function answer(label: string, next: string) {
    const buttons = [...document.querySelectorAll('button')];
    buttons.find((button) => button.textContent.trim() === label)!.click();
    return shownDialog(next);
  }

  async function sendFeedback() {
    const { http, done } = await ask();
    const field = (await answer('Needs work', 'What can we do better?')).querySelector('textarea')!;
    field.value = 'Bigger buttons';
    // Setting `value` from code fires no event, so the form would not notice the text without
    // this.
    field.dispatchEvent(new Event('input'));
    field.form!.requestSubmit();
    return { done, mail: await sent(http, '/emailFromJS.php') };
  }

  it("doesn't hold up its caller when the server fails", async () => {
    const { stats, done } = await check();
    stats.flush('', { status: 500, statusText: 'Error' });
    await expect(done).resolves.toBeUndefined();
  });

  it.each([
    ['Sure!', 1],
    ['Not now', 0],
  ])('leads to the store, and "%s" counts as %i review', async (label, times) => {
    const { http, store, done } = await ask();
    await answer('Love it!', 'Would you review our app?');
    await press(label);
    await done;
    expect(store).toHaveBeenCalledTimes(times);
    // The service doesn't wait for this request, so it may come after `done`.
    await vi.waitFor(() =>
      expect(http.match(({ url }) => url.endsWith('/updateReviewedApp'))).toHaveLength(times),
    );
  });

  it('leads to a message, and thanks for it', async () => {
    const { mail, done } = await sendFeedback();
    expect(JSON.parse(mail.request.body as string)).toMatchObject({
      email: { type: 'feedback', message: 'Bigger buttons' },
    });
    mail.flush('true');
    await shownDialog('your feedback!');
    await press('Close');
    await done;
  });

  it.each([
    ['{"message":"Over <b>the limit"}', 'Over <b>the limit'],
    ['', 'There was a problem sending your email. Please try again.'],
  ])('says why a message was not sent when the server answers %j', async (reply, words) => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { mail, done } = await sendFeedback();
    mail.flush(reply, { status: 500, statusText: 'Error' });
    // `done` comes before the dialog is dismissed, since the form doesn't wait for its failure
    // message. After a success it would wait for "Close".
    await done;
    await shownDialog(words);
    await press('OK');
  });
});
