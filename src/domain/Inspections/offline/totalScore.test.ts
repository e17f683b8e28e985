import { HttpBackend, HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { defer } from 'rxjs';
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
  expect(scores).toEqual([80, 60]);
});
