/*
 * Tests when an outdated score is stored, kept for a later sync or given up. Each test puts its
 * own `handle` in place of Angular's `HttpBackend`, before the app starts, and so decides how each
 * request ends. `arrive` reports a created inspect, which marks its inspection as outdated, and
 * `renew` then works through the marked ones.
 */
import { HttpBackend, HttpErrorResponse, HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { defer } from 'rxjs';
import { LogoutService } from '@/common/Account/logoutService';
import { startApp } from '@/common/Account/testing/signedInApp';
import { Changes } from '@/common/Requests/changes';
import { SyncRun } from '@/offline/syncRun';
import { api } from '@/wiring/settings';
import { TotalScore } from './totalScore';

/** An inspect arrives as the sync sends it. */
const arrive = (inspectionId: string) =>
  TestBed.inject(Changes).report({
    kind: 'create',
    table: `${api}/Janitorial/InspectionInspect`,
    target: '',
    fields: { inspectionId },
    key: 'k',
    saved: { data: { id: '2' } },
  });

it('counts an inspect that arrives while the score is being stored, with the next sync', async () => {
  const inspects = [{ id: '1', inspectionId: '5', areaScore: 80 }];
  const scores: unknown[] = [];
  let arrives = true;
  const handle = ({ url, body }: HttpRequest<string>) =>
    defer(async () => {
      if (url.endsWith('/Inspections/5')) {
        // Only the first save brings the new inspect. It comes after the inspects were read, so
        // that save still stores 80, but the mark it leaves outlives the save.
        if (arrives) {
          arrives = false;
          inspects.push({ id: '2', inspectionId: '5', areaScore: 40 });
          await arrive('5');
        }
        scores.push((JSON.parse(body!) as { score: number }).score);
      }
      return new HttpResponse({
        body: JSON.stringify({ data: url.includes('getInspects') ? inspects : [] }),
      });
    });
  TestBed.overrideProvider(HttpBackend, { useValue: { handle } });
  await startApp();
  const total = TestBed.inject(TotalScore);
  await total.store('5');
  const renew = () => total.renew(new SyncRun('full', '12'));
  await renew();
  await renew();
  // The first `renew` reads both inspects and stores (80 + 40) / 2 = 60, which clears the mark.
  // The second finds nothing outdated and stores nothing.
  expect(scores).toEqual([80, 60]);
});

it('gives up a score that its user may no longer store, but not for a token that is refused', async () => {
  // The first pattern refuses every request, as for a bad token. Once it is shifted away, the
  // second refuses only the save of the score, while the reads succeed.
  const refused = [/./, /Inspections\/5$/];
  const asked: string[] = [];
  const handle = ({ url }: HttpRequest<string>) =>
    defer(async () => {
      asked.push(url.split('/').at(-1)!);
      if (refused[0]?.test(url)) throw new HttpErrorResponse({ status: 403, url, error: '{}' });
      return new HttpResponse({ body: '{"data":[]}' });
    });
  TestBed.overrideProvider(HttpBackend, { useValue: { handle } });
  await startApp();
  vi.spyOn(TestBed.inject(LogoutService), 'forceLogout').mockReturnValue();
  // `TotalScore` starts to listen in its constructor, so it has to exist before `arrive` reports
  // anything.
  const total = TestBed.inject(TotalScore);
  await arrive('5');
  const renew = async () => {
    asked.length = 0;
    await total.renew(new SyncRun('full', '12'));
    return asked.join(' ');
  };
  expect(await renew()).not.toContain('5');
  refused.shift();
  // Asking for 5 again shows that the refused read left the score outdated. This time the save
  // itself gets the 403, so the score is given up and the next `renew` asks for nothing.
  expect(await renew()).toContain('5');
  expect(await renew()).toBe('');
});

it('asks for one score only while no reply comes', async () => {
  let asked = 0;
  const handle = ({ url }: HttpRequest<string>) =>
    defer(async () => {
      asked++;
      throw new HttpErrorResponse({ status: 0, url });
    });
  TestBed.overrideProvider(HttpBackend, { useValue: { handle } });
  await startApp();
  const total = TestBed.inject(TotalScore);
  await arrive('5');
  await arrive('6');
  const run = new SyncRun('quiet', '12');
  await total.renew(run);
  // Both 5 and 6 are outdated, but the first read without a reply ends the loop. The run is told
  // to retry, since a missing reply settles nothing.
  expect([asked, run.needsRetry]).toEqual([1, true]);
});
