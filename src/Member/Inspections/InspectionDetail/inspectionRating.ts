import { computed, inject, Injectable } from '@angular/core';
import { dataOrThrow, resultOf, type LiveResult, type SaveResult } from '@/common/Requests/saveResult';
import { withDraft } from '@/domain/Inspections/inspectDraft';
import { InspectionHistoryStore } from '@/domain/Inspections/offline/inspectionHistoryStore';
import { InspectStore } from '@/domain/Inspections/offline/inspectStore';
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

  /** Saves what was changed in any inspect. */
  saveAll(): Promise<SaveResult> {
    return this.state.inTurn(async () => {
      let result: SaveResult = { outcome: 'saved', data: undefined };
      for (const inspect of this.unsaved()) {
        const draft = this.selection.draftOf(inspect)!;
        // Nobody is there to ask for a name.
        const name = draft.name?.trim() ? draft.name : undefined;
        result = await this.write(withDraft(inspect, { ...draft, name }), inspect);
        if (result.outcome === 'failed') break;
      }
      return result;
    });
  }

  /** Deletes the selected inspect. The score first: after a failure the inspect is still there, to be deleted or saved again. */
  remove(): Promise<SaveResult> {
    return this.state.inTurn(async () => {
      const inspect = this.state.selectedInspect()!;
      const areas = withoutInspect(this.areas(), inspect);
      const scored = await this.updateScores(areas);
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
    const scored = await this.updateScores(areas);
    if (scored.outcome === 'failed') return scored;
    this.show(areas);
    await this.selection.forget(inspect);
    return scored;
  }

  private async updateScores(areas: ShownArea[]): Promise<SaveResult> {
    const score = calculateTotalBuildingScore(areas);
    const result = await this.store.saveScore(this.state.inspection().id, score);
    if (result.outcome !== 'failed') this.state.inspection.update((inspection) => ({ ...inspection, score }));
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
