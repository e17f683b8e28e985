/*
 * Joins the ticks on screen with the places where they and the area's note are saved. `AreaTicks`
 * compares the user's choices with the `ticked` signal of `ChecklistScreenState`; after a save
 * this class updates that signal, and the saved ticks thereby stop being unsaved. On a blueprint
 * everything goes through `BlueprintWork` instead, and the screen's state is left as it is.
 */
import { computed, inject, Injectable } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { together, type SaveResult } from '@/common/Requests/saveResult';
import { sameText } from '@/common/Utils/sameText';
import type { ChecklistArea } from '@/domain/Checklists/checklist';
import {
  ChecklistAreasToChecklistService,
  ChecklistTasksToChecklistAreasService,
} from '@/domain/Checklists/checklistPartServices';
import { ChecklistOfflineDBService } from '@/domain/Checklists/offline/checklistOfflineDBService';
import { ChecklistScreenState } from '../checklistScreenState';
import { AreaTicks } from './areaTicks';
import { BlueprintWork, type ChecklistCopyArea } from './blueprintWork';
import { NoteWriter, type AreaNote } from './noteWriter';
import { RememberedTicks } from './rememberedTicks';

/** The area that the user works in: what is ticked, and where that and its note are saved. */
@Injectable()
export class AreaWork {
  private readonly state = inject(ChecklistScreenState);
  private readonly blueprint = inject(BlueprintWork);
  private readonly tasks = inject(ChecklistTasksToChecklistAreasService);
  private readonly areas = inject(ChecklistAreasToChecklistService);
  private readonly notes = inject(NoteWriter);
  private readonly store = inject(ChecklistOfflineDBService);
  /**
   * Just the id is kept from the route's area. The area itself is looked up in the state, where
   * later changes to its note and tasks show.
   */
  private readonly areaId = (inject(UIRouterGlobals).params['checklistAreasToChecklist'] as ChecklistArea)
    ?.id;

  readonly shown = computed(() => this.state.areas().find(({ area }) => sameText(area.id, this.areaId)));
  /**
   * Until the area is found there are no tasks, and so nothing to save. The remembered ticks are
   * taken once, when this object is made.
   */
  readonly ticks = new AreaTicks(
    computed(() => this.shown()?.tasks ?? []),
    this.state.ticked,
    inject(RememberedTicks).take(),
  );

  /**
   * Saves the ticks, and the note if one is given; null deletes it. Work on a blueprint goes to the ticket's copy,
   * with which the user has to go on.
   */
  async save(notes?: string | null): Promise<SaveResult<ChecklistCopyArea | undefined>> {
    // Needs the area to be loaded; the same holds for the other methods that read `shown()!`.
    const { area, tasks } = this.shown()!;
    if (this.state.kind === 'blueprint') {
      const { checklist, params } = this.state;
      // Bound, because it is called later as a plain function and would otherwise lose its `this`.
      const isTicked = this.ticks.isTicked.bind(this.ticks);
      return this.blueprint.save({ checklist, ticketId: params.ticketId!, area, tasks, isTicked, notes });
    }
    // Both saves start at once, and neither waits for the other. `undefined` leaves the note
    // alone, while null is passed on and deletes it.
    const saves = [this.saveTicks()];
    if (notes !== undefined) saves.push(this.saveNote(notes));
    return together(saves) as Promise<SaveResult<undefined>>;
  }

  /** After a failure, each tick that was saved counts as saved, and the others are still to be. */
  private async saveTicks(): Promise<SaveResult> {
    const ticks = this.ticks.changed();
    if (!ticks.length) return { outcome: 'saved', data: undefined };
    const saves = ticks.map(({ id, isTicked }) => this.tasks.save(id, { id, isDone: isTicked ? '1' : '0' }));
    // Waits for all, so that `results[at]` belongs to `ticks[at]` in the two steps that follow.
    const results = await Promise.all(saves);
    this.ticks.noteSaves(ticks, results);
    this.state.setTicked(ticks.filter((_, at) => results[at].outcome !== 'failed'));
    // Has to come after `setTicked`, since the counts are made from the updated `ticked` signal.
    await this.countInLists();
    // Skipped when all were merely queued, as the server then has nothing new to count. It isn't
    // awaited, so the save doesn't wait for it.
    if (results.some(({ outcome }) => outcome !== 'queued')) void this.state.updateCompletedTasks();
    // These are the same promises as above, already settled; no request is sent twice.
    return together(saves);
  }

  /**
   * Gives the store the done state of all the area's tasks, not just of the changed ones.
   */
  private countInLists(): Promise<void> {
    const { area, tasks } = this.shown()!;
    const ticked = this.state.ticked();
    const counted = tasks.map(({ id }) => ({ isDone: ticked.has(id) }));
    return this.store.updateCachedTasks(counted, area.id, this.state.checklist.id);
  }

  private async saveNote(notes: string | null): Promise<SaveResult> {
    const { area } = this.shown()!;
    const note: AreaNote = { id: area.id, notes };
    const result = await this.notes.save(note, area.notes, this.areas);
    // A queued note is shown as the new one too. After a failure the state keeps the former note,
    // so the text on screen still differs from it.
    if (result.outcome !== 'failed') this.state.changeNote(note);
    return result;
  }
}
