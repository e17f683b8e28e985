import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { TransitionService } from '@uirouter/angular';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import type { InspectDraft, InspectIds } from '@/domain/Inspections/inspectDraft';
import { InspectStore } from '@/domain/Inspections/offline/inspectStore';
import type { ShownArea } from '@/domain/Inspections/rating';
import { isSameInspect } from '@/domain/Inspections/scores';
import { UnsavedRatings } from '@/domain/Inspections/unsavedRatings';
import { selectedInspectConst } from '@/wiring/storageKeys';
import { LOADED_INSPECTION } from './inspectionLoader';

/** What the user works on. Ids only: the records are in the inspection's areas. */
export interface Selection {
  areaId?: string;
  inspect?: InspectIds;
  /** The `itemId` of the rated item whose note or photos are open. */
  itemId?: string;
}

interface Kept {
  inspectionId: string;
  selected: Selection;
}

/**
 * What the user works on, and what isn't saved of it. The selection outlives a visit to the e-mail composer or to a
 * screen of the bottom bar, though the inspection's screen ends meanwhile.
 */
@Injectable()
export class InspectionSelection {
  private readonly store = inject(InspectStore);
  private readonly storage = inject(LocalStorageService);
  private readonly frame = inject(MemberFrame);
  private readonly inspectionId = inject(LOADED_INSPECTION).id;
  private readonly unsaved = inject(UnsavedRatings);
  private readonly drafts = signal<readonly InspectDraft[]>([]);

  /** Wait for it before anything can be rated. */
  readonly isRestored = this.unsaved.of(this.inspectionId).then((drafts) => this.drafts.set(drafts));
  readonly selected = signal<Selection>({});
  /** Of the selected inspect; undefined while nothing in it has changed. */
  readonly draft = computed(() => {
    const { inspect } = this.selected();
    return inspect && this.draftOf(inspect);
  });

  constructor() {
    this.restore();
    const stop = inject(TransitionService).onStart({}, (change) => this.keepFor(change.to().name ?? ''));
    inject(DestroyRef).onDestroy(() => stop());
  }

  draftOf(inspect: InspectIds): InspectDraft | undefined {
    return this.drafts().find((draft) => isSameInspect(draft.inspect, inspect));
  }

  change(changes: Partial<Omit<InspectDraft, 'inspect'>>): void {
    const { inspect } = this.selected();
    if (!inspect) return;
    const { id, localId } = inspect;
    const changed = { levels: {}, ...this.draft(), ...changes, inspect: { id, localId } };
    void this.keep([...without(this.drafts(), inspect), changed]);
  }

  rate(itemId: string, ratingLevelsId: string | null): void {
    this.change({ levels: { ...this.draft()?.levels, [itemId]: ratingLevelsId } });
  }

  forget(inspect: InspectIds): Promise<void> {
    return this.keep(without(this.drafts(), inspect));
  }

  /** Forgets what was changed in inspects that are gone, as when somebody else has deleted them. */
  forgetDeleted(areas: readonly ShownArea[]): void {
    const inspects = areas.flatMap((area) => area.inspects);
    // An inspect without an id waits on the phone, where nobody else deletes it.
    const isThere = ({ inspect }: InspectDraft) =>
      !inspect.id || inspects.some((other) => isSameInspect(other, inspect));
    if (!this.drafts().every(isThere)) void this.keep(this.drafts().filter(isThere));
  }

  /** Goes on under the server's ids with inspects that were made offline and are uploaded by now. */
  async followUploads(): Promise<void> {
    const waiting = [this.selected().inspect, ...this.drafts().map(({ inspect }) => inspect)];
    const located = new Map<number, InspectIds>();
    for (const inspect of waiting) {
      if (inspect?.localId) located.set(inspect.localId, await this.locate(inspect));
    }
    const follow = (inspect: InspectIds) => located.get(inspect.localId ?? 0) ?? inspect;
    // The user may have rated on meanwhile.
    void this.keep(this.drafts().map((draft) => ({ ...draft, inspect: follow(draft.inspect) })));
    const { inspect } = this.selected();
    if (inspect) this.selected.update((selected) => ({ ...selected, inspect: follow(inspect) }));
  }

  private async locate(inspect: InspectIds): Promise<InspectIds> {
    const { id, localId } = await this.store.locateInspect(inspect).catch(() => inspect);
    return { id: id ? String(id) : undefined, localId: localId ?? undefined };
  }

  private keep(drafts: readonly InspectDraft[]): Promise<void> {
    this.drafts.set(drafts);
    return this.unsaved.keep(this.inspectionId, drafts);
  }

  private keepFor(screen: string): void {
    const returns = ['member.email', ...Object.values(this.frame.buttons()).map(({ state }) => state)];
    if (!returns.includes(screen)) return;
    const kept: Kept = { inspectionId: this.inspectionId, selected: this.selected() };
    this.storage.set(selectedInspectConst, kept);
  }

  private restore(): void {
    const kept = this.storage.get(selectedInspectConst) as Kept | null;
    // Another inspection may have been opened meanwhile.
    if (kept?.inspectionId !== this.inspectionId) return;
    this.storage.remove(selectedInspectConst);
    this.selected.set(kept.selected);
  }
}

const without = (drafts: readonly InspectDraft[], inspect: InspectIds) =>
  drafts.filter((draft) => !isSameInspect(draft.inspect, inspect));
