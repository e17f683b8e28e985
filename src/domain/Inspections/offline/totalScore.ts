import { inject, Injectable } from '@angular/core';
import { Changes } from '@/common/Requests/changes';
import { KEEPS_SESSION } from '@/common/Requests/requestContext';
import { dataOrThrow, resultOf, type LiveResult, type SaveResult } from '@/common/Requests/saveResult';
import { NetworkService } from '@/common/Utils/networkService';
import { sameText } from '@/common/Utils/sameText';
import type { SyncRun } from '@/offline/syncRun';
import { api } from '@/wiring/settings';
import type { InspectIds } from '../inspectDraft';
import { InspectionService } from '../inspectionService';
import { toInspect, withLevels } from '../ratedAreas';
import { isDeficientItem, type Inspect } from '../rating';
import {
  InspectionInspectService,
  InspectionInspectToItemService,
  InspectionRatingLevelsService,
} from '../ratingServices';
import { calculateAreaScore, calculateScore, isSameInspect } from '../scores';
import { InspectionOfflineDBService } from './inspectionOfflineDBService';
import { OutdatedScores } from './outdatedScores';

const [inspectionTable, inspectTable] = ['Inspections', 'InspectionInspect'].map(
  (name) => `${api}/Janitorial/${name}`,
);

type SaveInspect = (id: string, changes: Partial<Inspect>) => Promise<SaveResult>;

/**
 * The score of a whole inspection. Several people may rate at once, so it is worked out from all their inspects, read
 * at the moment when it is stored. An inspect that was saved here is scored anew by then: whoever saves a rating doesn't
 * know what a colleague has rated in the same inspect since.
 */
@Injectable({ providedIn: 'root' })
export class TotalScore {
  private readonly inspections = inject(InspectionService);
  private readonly inspects = inject(InspectionInspectService);
  private readonly items = inject(InspectionInspectToItemService);
  private readonly levels = inject(InspectionRatingLevelsService);
  private readonly offline = inject(InspectionOfflineDBService);
  private readonly network = inject(NetworkService);
  private readonly outdated = inject(OutdatedScores);
  /** The records that are being scored here, whose saves tell of nothing new. */
  private readonly scoring = new Set<string>();
  private last: Promise<unknown> = Promise.resolve();

  constructor() {
    inject(Changes).listen([inspectionTable, inspectTable], ({ table, kind, saved, target, fields }) => {
      const isTotal = 'score' in fields;
      const inspectionId = isTotal ? target : fields['inspectionId'];
      if (!saved || !inspectionId || this.scoring.has(`${table}/${target}`)) return;
      const inspectId = !isTotal && kind === 'save' ? target : '';
      return this.outdated.add({ inspectionId: String(inspectionId), inspectId });
    });
  }

  /** Gives it. `without` is an inspect that is about to be deleted. */
  store(id: string, without: InspectIds = {}): Promise<LiveResult<number | null>> {
    return this.inTurn(id, async () => {
      const inspects = this.network.isOfflineApp()
        ? await this.readOffline(id)
        : await this.readScored(id, (inspectId, changes) => this.inspects.save(inspectId, changes));
      const score = calculateAreaScore({
        inspects: inspects.filter((each) => !isSameInspect(each, without)),
      });
      const result = await this.scored(`${inspectionTable}/${id}`, () =>
        this.inspections.save(id, { id, score }),
      );
      if (result.outcome === 'failed') throw result.failure;
      return { data: score, isStored: result.outcome === 'saved' };
    });
  }

  /**
   * Works out one score after another, or an older one could be stored last. An inspect that arrives meanwhile is in none
   * of them, and leaves the inspection outdated.
   */
  private inTurn<R>(id: string, work: () => Promise<{ data: R; isStored: boolean }>): Promise<LiveResult<R>> {
    const result = this.last.then(() =>
      resultOf(async () => {
        await this.outdated.load();
        const known = this.outdated.inspectsOf(id);
        const { data, isStored } = await work();
        if (isStored && this.outdated.inspectsOf(id) === known) await this.outdated.remove(id);
        return data;
      }),
    );
    this.last = result;
    return result;
  }

  private async scored<R>(record: string, save: () => Promise<R>): Promise<R> {
    this.scoring.add(record);
    return save().finally(() => this.scoring.delete(record));
  }

  /** At the end of a sync: what colleagues had rated wasn't known when the scores from the queue were worked out. */
  async renew(run: SyncRun): Promise<void> {
    const options = { flags: [KEEPS_SESSION] };
    await this.outdated.load();
    for (const id of this.outdated.ids()) {
      if (run.isOver) return;
      let mayNotSave = false;
      // The same token has just been good for the reads, so it is this user who may no longer change the inspection.
      const noted = async <R>(save: Promise<LiveResult<R>>) => {
        const result = await save;
        mayNotSave ||= result.outcome === 'failed' && result.failure.status === 403;
        return result;
      };
      const result = await this.inTurn(id, async () => {
        const inspects = await this.readScored(id, (inspectId, changes) =>
          noted(this.inspects.liveOnly.save(inspectId, changes, options)),
        );
        const score = calculateAreaScore({ inspects });
        const save = () => noted(this.inspections.liveOnly.save(id, { id, score }, options));
        return { data: dataOrThrow(await this.scored(`${inspectionTable}/${id}`, save)), isStored: true };
      });
      if (result.outcome === 'saved') continue;
      if (result.failure.isFinal || mayNotSave) await this.outdated.remove(id);
      else run.needsRetry ||= result.failure.isUnclear;
      // The next one would only wait for another time-out.
      if (result.failure.gotNoReply) return;
    }
  }

  private async read(inspectionId: string) {
    return (await this.inspects.getInspectsByInspectionId({ inspectionId })).map(toInspect);
  }

  private async readScored(inspectionId: string, save: SaveInspect) {
    const saved = this.outdated.inspectsOf(inspectionId);
    if (!saved?.size) return this.read(inspectionId);
    const [inspects, items, levels] = await Promise.all([
      this.read(inspectionId),
      this.items.getInspectItemsByInspectionId({ inspectionId }),
      this.levels.getRatingLevelsByInspectionId({ inspectionId }),
    ]);
    const scored = async (inspect: (typeof inspects)[number]) => {
      const id = String(inspect.id);
      const own = saved.has(id) ? items.filter(({ inspectId }) => sameText(inspectId, id)) : [];
      if (!own.length) return inspect;
      const inspectItems = withLevels(own, levels).map((item) => ({ ...item, images: [] }));
      const areaScore = calculateScore(inspectItems);
      const isDeficient = Number(inspectItems.some(isDeficientItem));
      if (areaScore === inspect.areaScore && isDeficient === Number(inspect.isDeficient)) return inspect;
      const result = await this.scored(`${inspectTable}/${id}`, () =>
        save(id, { inspectionId, areaScore, isDeficient }),
      );
      if (result.outcome === 'failed') throw result.failure;
      return { ...inspect, areaScore };
    };
    return Promise.all(inspects.map(scored));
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
