/*
 * Holds the drafts of one inspection's inspects in a signal and lays the selected one's draft over
 * its record for display. Which inspect is selected is kept in InspectionScreenState, so edits
 * made here apply to whatever is selected there. When a transition starts towards certain screens,
 * selection and drafts go to storage together, and the next instance for the same inspection takes
 * them back.
 */
import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { TransitionService } from '@uirouter/angular';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { isSameInspect } from '@/domain/Inspections/scores';
import { selectedInspectConst } from '@/wiring/storageKeys';
import { withDraft, type InspectDraft, type InspectIds } from './inspectDraft';
import { InspectionScreenState, type Selection } from './inspectionScreenState';

interface Kept {
  inspectionId: string;
  selected: Selection;
  drafts: InspectDraft[];
}

const noDraft: Omit<InspectDraft, 'inspect'> = { levels: {} };

/**
 * What was changed in inspects and isn't saved yet. It outlives a visit to the e-mail composer or to a screen of the
 * bottom bar, though the inspection's screen ends meanwhile.
 */
@Injectable()
export class InspectDrafts {
  private readonly state = inject(InspectionScreenState);
  private readonly storage = inject(LocalStorageService);
  private readonly frame = inject(MemberFrame);
  private readonly drafts = signal<readonly InspectDraft[]>([]);

  /** Of the selected inspect. */
  readonly draft = computed(() => {
    const { inspect } = this.state.selected();
    return inspect && this.of(inspect);
  });
  /** The selected inspect with all that is changed in it. */
  readonly inspect = computed(() => {
    const inspect = this.state.selectedInspect();
    return inspect && withDraft(inspect, this.draft());
  });

  constructor() {
    this.restore();
    const keep = inject(TransitionService).onStart({}, (change) => this.keepFor(change.to().name ?? ''));
    inject(DestroyRef).onDestroy(() => keep());
  }

  change(changes: Partial<Omit<InspectDraft, 'inspect'>>): void {
    const { inspect } = this.state.selected();
    if (!inspect) return;
    // Later spreads win: the earlier draft over the empty one, and the new changes over both.
    // `levels` is replaced as a whole, so a caller has to pass the earlier ones along.
    const changed = { ...noDraft, ...this.of(inspect), ...changes, inspect };
    this.drafts.update((drafts) => [...others(drafts, inspect), changed]);
  }

  /**
   * Merges into the earlier levels, because change() would drop them: with { mats: '2' } drafted,
   * rating doors '4' gives both. A null stays in the draft as an entry of its own.
   */
  rate(itemId: string, ratingLevelsId: string | null): void {
    this.change({ levels: { ...this.draft()?.levels, [itemId]: ratingLevelsId } });
  }

  forget(inspect: InspectIds): void {
    this.drafts.update((drafts) => others(drafts, inspect));
  }

  /** After the upload of an inspect that was made offline. */
  rename(before: InspectIds, now: InspectIds): void {
    const renamed = (inspect: InspectIds) => (isSameInspect(inspect, before) ? now : inspect);
    this.drafts.update((drafts) => drafts.map((draft) => ({ ...draft, inspect: renamed(draft.inspect) })));
    // The selection has to follow, as `draft` looks up its draft by the selected ids.
    this.state.selected.update((selected) => ({
      ...selected,
      inspect: selected.inspect && renamed(selected.inspect),
    }));
  }

  private of(inspect: InspectIds): InspectDraft | undefined {
    return this.drafts().find((draft) => isSameInspect(draft.inspect, inspect));
  }

  private keepFor(screen: string): void {
    // Read at each transition, so the buttons that the bar has at that moment count.
    const returns = ['member.email', ...Object.values(this.frame.buttons()).map(({ state }) => state)];
    // On the way to any other screen nothing is stored, and the drafts end with this instance.
    if (!returns.includes(screen)) return;
    const kept: Kept = {
      inspectionId: this.state.inspection().id,
      selected: this.state.selected(),
      drafts: [...this.drafts()],
    };
    this.storage.set(selectedInspectConst, kept);
  }

  private restore(): void {
    const kept = this.storage.get(selectedInspectConst) as Kept | null;
    // Another inspection may have been opened meanwhile.
    if (kept?.inspectionId !== this.state.inspection().id) return;
    // Taken back only once, so that a later visit doesn't bring back drafts that were saved or
    // dropped since.
    this.storage.remove(selectedInspectConst);
    this.state.selected.set(kept.selected);
    this.drafts.set(kept.drafts);
  }
}

const others = (drafts: readonly InspectDraft[], inspect: InspectIds) =>
  drafts.filter((draft) => !isSameInspect(draft.inspect, inspect));
