import { computed, inject, Injectable } from '@angular/core';
import { toFailure } from '@/common/Requests/requestFailure';
import { dataOrThrow, resultOf, type LiveResult, type SaveResult } from '@/common/Requests/saveResult';
import { withDraft } from '@/domain/Inspections/inspectDraft';
import { InspectionHistoryStore } from '@/domain/Inspections/offline/inspectionHistoryStore';
import { InspectStore } from '@/domain/Inspections/offline/inspectStore';
import { TotalScore } from '@/domain/Inspections/offline/totalScore';
import type { ShownArea, ShownInspect } from '@/domain/Inspections/rating';
import { calculateTotalBuildingScore, withInspect, withoutInspect } from '@/domain/Inspections/scores';
import { InspectionSelection } from './inspectionSelection';
import { InspectionScreenState } from './inspectionScreenState';

export const ratingFailureText = 'Your ratings could not be saved. Please try again.';

/** Creates, saves and deletes inspects, and keeps the inspection's score in step with them. */
@Injectable()
export class InspectionRating {
  private readonly state = inject(InspectionScreenState);
  private readonly selection = inject(InspectionSelection);
  private readonly store = inject(InspectStore);
  private readonly scores = inject(TotalScore);
  private readonly history = inject(InspectionHistoryStore);

  /** The inspects in which something was changed and isn't saved. */
  readonly unsaved = computed(() =>
    this.areas()
      .flatMap(({ inspects }) => inspects)
      .filter((inspect) => this.selection.draftOf(inspect)),
  );

  /** A new pass over the area, which becomes the selected inspect. Safe to repeat after a failure. */
  create(area: ShownArea): Promise<LiveResult<ShownInspect>> {
    const make = async () => {
      await this.createInspectStartedHistory();
      const name = `${area.areaDescription} ${area.inspects.length + 1}`;
      const inspect = dataOrThrow(await this.store.create(area, name));
      this.show(withInspect(this.areas(), inspect));
      this.state.selected.set({ areaId: area.id, inspect });
      // The levels that it starts from have a score already. If that can't be stored, "Save" does it.
      if ((await this.write(inspect, inspect)).outcome === 'failed') this.selection.change({});
      return inspect;
    };
    return resultOf(() => this.state.inTurn(make));
  }

  /** Saves what was changed in the selected inspect. */
  save(): Promise<SaveResult> {
    return this.state.inTurn(() => this.write(this.state.editedInspect()!, this.state.selectedInspect()!));
  }

  /** Saves what was changed in any inspect, then shows and scores what everybody has rated by now. */
  saveAll(): Promise<SaveResult> {
    return this.state.inTurn(async () => {
      for (const inspect of this.unsaved()) {
        const draft = this.selection.draftOf(inspect)!;
        // Nobody is there to ask for a name.
        const name = draft.name?.trim() ? draft.name : undefined;
        const result = await this.write(withDraft(inspect, { ...draft, name }), inspect);
        if (result.outcome === 'failed') return result;
      }
      const { areas } = this.state;
      await areas.reload();
      if (areas.state() === 'failed') return { outcome: 'failed', failure: toFailure(areas.failure()) };
      return this.updateScore(this.areas());
    });
  }

  /** Deletes the selected inspect. The score first: after a failure the inspect is still there, to be deleted or saved again. */
  remove(): Promise<SaveResult> {
    return this.state.inTurn(async () => {
      const inspect = this.state.selectedInspect()!;
      const areas = withoutInspect(this.areas(), inspect);
      const scored = await this.updateScore(areas, inspect);
      if (scored.outcome === 'failed') return scored;
      const result = await this.store.remove(inspect);
      if (result.outcome === 'failed') {
        // The stored score is without it now, until "Save" or another try.
        this.selection.change({});
        return result;
      }
      this.show(areas);
      await this.selection.forget(inspect);
      return result;
    });
  }

  private async write(inspect: ShownInspect, before: ShownInspect): Promise<SaveResult> {
    const result = await this.store.save(inspect, before);
    if (result.outcome === 'failed') {
      // Somebody else may have deleted it, and then nothing of it is left to save.
      if (result.failure.isFinal) this.state.reloadAreas();
      return result;
    }
    const areas = withInspect(this.areas(), result.data);
    const scored = await this.updateScore(areas);
    if (scored.outcome === 'failed') return scored;
    this.show(areas);
    await this.selection.forget(inspect);
    return scored;
  }

  /** `areas` are those that the screen is about to show. */
  private async updateScore(areas: ShownArea[], without?: ShownInspect): Promise<SaveResult> {
    const result = await this.scores.store(this.state.inspection().id, without);
    if (result.outcome === 'failed') return result;
    const score = result.data;
    this.state.inspection.update((inspection) => ({ ...inspection, score }));
    // Colleagues have rated too.
    if (score !== calculateTotalBuildingScore(areas)) this.state.reloadAreas();
    return result;
  }

  /** The first inspect starts the inspection. */
  private async createInspectStartedHistory(): Promise<void> {
    const { entries, inspection } = this.state;
    if (this.areas().some(({ inspects }) => inspects.length)) return;
    if (entries.value()?.some(({ historyType }) => historyType === 'started')) return;
    dataOrThrow(await this.history.add(inspection().id, { historyType: 'started' }));
    void entries.reload();
  }

  private areas(): ShownArea[] {
    return this.state.areas.value() ?? [];
  }

  private show(areas: ShownArea[]): void {
    this.state.areas.value.set(areas);
  }
}
