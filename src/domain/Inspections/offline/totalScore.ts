import { inject, Injectable } from '@angular/core';
import { Changes } from '@/common/Requests/changes';
import { KEEPS_SESSION } from '@/common/Requests/requestContext';
import { dataOrThrow, resultOf, type LiveResult } from '@/common/Requests/saveResult';
import { AppEvents } from '@/common/Utils/appEvents';
import { NetworkService } from '@/common/Utils/networkService';
import type { SyncRun } from '@/offline/syncRun';
import { api } from '@/wiring/settings';
import type { InspectIds } from '../inspectDraft';
import { InspectionService } from '../inspectionService';
import { toInspect } from '../ratedAreas';
import { InspectionInspectService } from '../ratingServices';
import { calculateAreaScore, isSameInspect } from '../scores';
import { InspectionOfflineDBService } from './inspectionOfflineDBService';

const tables = [`${api}/Janitorial/Inspections`, `${api}/Janitorial/InspectionInspect`];

/**
 * The score of a whole inspection. Several people may rate at once, so it is worked out from all their inspects, read
 * at the moment when it is stored.
 */
@Injectable({ providedIn: 'root' })
export class TotalScore {
  private readonly inspections = inject(InspectionService);
  private readonly inspects = inject(InspectionInspectService);
  private readonly offline = inject(InspectionOfflineDBService);
  private readonly network = inject(NetworkService);
  /** The inspections whose inspects, or whose score from the queue, have arrived since it was last worked out. */
  private readonly outdated = new Set<string>();

  constructor() {
    inject(Changes).listen(tables, ({ saved, target, fields }) => {
      const inspectionId = 'score' in fields ? target : fields['inspectionId'];
      if (saved && inspectionId) this.outdated.add(String(inspectionId));
    });
    inject(AppEvents).on('loggedOut', () => this.outdated.clear());
  }

  /** Gives it. `without` is an inspect that is about to be deleted. */
  store(id: string, without: InspectIds = {}): Promise<LiveResult<number | null>> {
    return resultOf(async () => {
      const inspects = this.network.isOfflineApp() ? await this.readOffline(id) : await this.read(id);
      const score = calculateAreaScore({
        inspects: inspects.filter((each) => !isSameInspect(each, without)),
      });
      const result = await this.inspections.save(id, { id, score });
      if (result.outcome === 'failed') throw result.failure;
      if (result.outcome === 'saved') this.outdated.delete(id);
      return score;
    });
  }

  /** At the end of a sync: what colleagues had rated wasn't known when the scores from the queue were worked out. */
  async renew(run: SyncRun): Promise<void> {
    for (const id of this.outdated) {
      if (run.isOver) return;
      const result = await resultOf(async () => {
        const score = calculateAreaScore({ inspects: await this.read(id) });
        return dataOrThrow(
          await this.inspections.liveOnly.save(id, { id, score }, { flags: [KEEPS_SESSION] }),
        );
      });
      if (result.outcome === 'saved' || result.failure.isFinal) this.outdated.delete(id);
      else run.needsRetry ||= result.failure.isUnclear;
    }
  }

  private async read(inspectionId: string) {
    return (await this.inspects.getInspectsByInspectionId({ inspectionId })).map(toInspect);
  }

  private async readOffline(inspectionId: string) {
    const { inspects: rows } = await this.offline.getRatings(inspectionId);
    const waiting = rows.map(({ id, serverId, areaScore }) => ({
      id: serverId ?? undefined,
      localId: Number(id),
      areaScore: areaScore as number | null,
    }));
    const stored = (await this.read(inspectionId)).filter(
      (inspect) => !waiting.some((row) => isSameInspect(row, inspect)),
    );
    return [...stored, ...waiting];
  }
}
