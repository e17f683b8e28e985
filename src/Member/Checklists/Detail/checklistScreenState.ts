import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { HistoryService } from '@/common/Navigation/historyService';
import { toFailure } from '@/common/Requests/requestFailure';
import { AppEvents } from '@/common/Utils/appEvents';
import { BrowserService } from '@/common/Utils/browserService';
import { onChange } from '@/common/Utils/onChange';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { kindOfChecklist, type ChecklistArea } from '@/domain/Checklists/checklist';
import { ChecklistAreaReader } from '@/domain/Checklists/checklistAreaReader';
import { ChecklistService } from '@/domain/Checklists/checklistService';
import { ChecklistOfflineDBService } from '@/domain/Checklists/offline/checklistOfflineDBService';
import type { ImageRow } from '@/domain/Images/galleryImage';
import { DatePrefsReader } from '@/domain/Tasks/datePrefs';
import { ListTranslations, type ShownLanguage } from '@/domain/Translation/listTranslations';
import { LOADED_CHECKLIST } from './checklistLoader';
import { countTicked, tickedIds, toShownArea, type NamedArea, type ShownArea } from './shownArea';

/** What the list that opens a checklist says about it. */
export interface ChecklistParams {
  ticketId: string | null;
  /** Notes and photos may be opened. */
  allowRead: boolean | null;
  /** The user is checked in on the ticket, and may tick, write notes, take photos and delete. */
  allowWrite: boolean | null;
  fromTickets: boolean;
}

/**
 * What the pages of a checklist share, read once on entry. A blueprint's copy is another checklist, for which the
 * screen is entered anew.
 */
@Injectable()
export class ChecklistScreenState {
  private readonly reader = inject(ChecklistAreaReader);
  private readonly checklists = inject(ChecklistService);
  private readonly store = inject(ChecklistOfflineDBService);
  private readonly isPhoneApp = inject(BrowserService).isMobileApp();
  private readonly datePrefs = inject(DatePrefsReader);
  private readonly translations = inject(ListTranslations);

  readonly user = inject(SignedInUser).record;
  readonly checklist = inject(LOADED_CHECKLIST);
  readonly kind = kindOfChecklist(this.checklist);
  readonly params = readParams();
  /** What is above the page: all facts of a result, or only how far the checklist has come. */
  readonly showHeader = signal<'long' | 'short' | ''>('');

  readonly load = new PageLoad(async () => {
    const [areas, prefs] = await Promise.all([this.readAreas(), this.datePrefs.read()]);
    return { areas, prefs };
  });
  readonly areas = computed(() => this.load.value()?.areas ?? []);
  /** The ids of the ticked tasks, as last saved. Apart from the tasks, whose rows the translation writes into. */
  readonly ticked = signal<ReadonlySet<string>>(new Set());
  readonly completedTasks = computed(() =>
    this.load.value()
      ? this.areas().reduce((sum, { tasks }) => sum + countTicked(tasks, this.ticked()), 0)
      : Number(this.checklist.completedTasks),
  );

  constructor() {
    const [online, history] = [inject(OnlineGuard), inject(HistoryService)];
    onChange(this.load.failure, (failure) => {
      if (failure === undefined) return;
      online.showFailure(toFailure(failure), 'Failed to Load Checklist');
      void history.goBack();
    });
    for (const event of ['syncComplete', 'quietSyncComplete'] as const) {
      inject(AppEvents).on(event, () => this.followPhotoUploads(), inject(DestroyRef));
    }
  }

  /** That of an area's name as it is shown. */
  nameLanguage({ nameLang }: NamedArea, shown: ShownLanguage): string | null {
    return shown.isTranslated() ? this.user.language : nameLang;
  }

  /** Shows ticks that were saved. */
  setTicked(tasks: readonly { id: string; isTicked: boolean }[]): void {
    const ticked = new Set(this.ticked());
    for (const { id, isTicked } of tasks) {
      if (isTicked) ticked.add(id);
      else ticked.delete(id);
    }
    this.ticked.set(ticked);
  }

  /** With what others have ticked meanwhile. */
  async updateCompletedTasks(): Promise<void> {
    const tasks = await this.checklists
      .getAllTasks({ checklistId: this.checklist.id })
      .catch(() => undefined);
    if (tasks) this.ticked.set(tickedIds(tasks));
  }

  /** Shows a note that was saved, or that it was deleted. Saved offline, it has no translation yet. */
  changeNote(note: Pick<ChecklistArea, 'id' | 'notes'>): void {
    // Without the translation of the old note.
    const change = (shown: ShownArea) =>
      shown.area.id === note.id
        ? { ...shown, area: { ...shown.area, notesTranslated: undefined, ...note } }
        : shown;
    const areas = this.areas().map(change);
    this.setAreas(areas);
    this.translateNotes(areas.filter(({ area }) => area.id === note.id));
  }

  private setAreas(areas: ShownArea[]): void {
    this.load.value.update((loaded) => loaded && { ...loaded, areas });
  }

  private async readAreas(): Promise<ShownArea[]> {
    const parts = await this.reader.read(this.checklist.id);
    const areas = await Promise.all(
      parts.map(async (each) => toShownArea(each, await this.waitingPhotos(each.area.id))),
    );
    this.ticked.set(tickedIds(areas.flatMap(({ tasks }) => tasks)));
    this.translate(areas);
    return areas;
  }

  private async waitingPhotos(areaId: string): Promise<ImageRow[]> {
    return this.isPhoneApp ? this.store.getCachedImages(areaId).catch(() => []) : [];
  }

  private translate(areas: readonly ShownArea[]): void {
    const rows = areas.map(({ area }) => area);
    this.translations.translate(
      'checklistAreasCustom',
      rows.filter(({ customName }) => customName),
    );
    this.translations.translate(
      'checklistAreasOriginal',
      rows.filter(({ customName }) => !customName),
    );
    this.translateNotes(areas);
    for (const { tasks } of areas) this.translations.translate('checklistTasks', tasks);
  }

  private translateNotes(areas: readonly ShownArea[]): void {
    const rows = areas.map(({ area }) => area).filter(({ notes }) => notes);
    this.translations.translate('checklistAreasNotes', rows);
  }

  /** The server's rows take the place of the photos that waited on the phone. */
  private async followPhotoUploads(): Promise<void> {
    if (!this.areas().some(({ images }) => images.some(({ localImageId }) => localImageId))) return;
    const areas = await this.readAreas().catch(() => undefined);
    if (areas) this.setAreas(areas);
  }
}

function readParams(): ChecklistParams {
  const { ticketId, allowRead, allowWrite, fromTickets } = inject(UIRouterGlobals).params;
  return { ticketId, allowRead, allowWrite, fromTickets } as ChecklistParams;
}
