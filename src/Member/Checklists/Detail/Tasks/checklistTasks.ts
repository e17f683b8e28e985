/*
 * Shows one area of a checklist, either its tasks or its note, and fills the header and menu of
 * the surrounding frame to match. The `note` signal decides between the two: undefined means the
 * tasks, a string means the open note. Ticks and notes are both saved through ScreenSave, which
 * gets the steps to check, to write by way of AreaWork, and to leave or update the screen. If
 * saving a note gives back a blueprint's copy, the user goes on with that copy; otherwise the note
 * just closes.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, linkedSignal } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { UIRouterGlobals } from '@uirouter/angular';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave, type SaveSteps } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { BrowserService } from '@/common/Utils/browserService';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { ProgressLine } from '@/common/Widgets/progressLine/progressLine';
import { PutOffPhotos } from '@/domain/Images/capture/putOffPhotos';
import { ImageScreens } from '@/domain/Images/imageScreens';
import { ListTranslations } from '@/domain/Translation/listTranslations';
import { ChecklistScreenState } from '../checklistScreenState';
import { progressText, type ShownArea } from '../shownArea';
import { AreaNote } from './areaNote/areaNote';
import { AreaWork } from './areaWork';
import type { ChecklistCopyArea } from './blueprintWork';
import { RememberedTicks } from './rememberedTicks';

/**
 * The steps in which saving and deleting a note differ; `saveNote` adds the ones they share.
 */
type NoteSteps = Pick<SaveSteps<unknown>, 'check' | 'busyText' | 'failureText'>;

/** One area: its tasks to tick, and in their place its note while that is open. "Save" saves either. */
@Component({
  selector: 'sv-checklist-tasks',
  templateUrl: './checklistTasks.html',
  styleUrl: './checklistTasks.scss',
  imports: [AreaNote, Icon, MatIconButton, PageState, ProgressLine],
  providers: [AreaWork],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChecklistTasksCtrl {
  /**
   * Provided by this component, so its ticks end with the screen. That is why `addImage` hands
   * them to `remembered` first.
   */
  private readonly work = inject(AreaWork);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly online = inject(OnlineGuard);
  private readonly history = inject(HistoryService);
  private readonly photos = inject(ImageScreens);
  private readonly putOffPhotos = inject(PutOffPhotos);
  private readonly remembered = inject(RememberedTicks);
  private readonly isPhoneApp = inject(BrowserService).isMobileApp();
  protected readonly state = inject(ChecklistScreenState);

  /**
   * A null param counts as no permission.
   */
  protected readonly mayRead = !!this.state.params.allowRead;
  protected readonly mayWrite = !!this.state.params.allowWrite;
  protected readonly shown = this.work.shown;
  protected readonly ticks = this.work.ticks;
  protected readonly taskLanguage = inject(ListTranslations).shownLanguage('taskTranslate');
  protected readonly areaLanguage = inject(ListTranslations).shownLanguage('areaTranslate');
  protected readonly noteLanguage = inject(ListTranslations).shownLanguage('noteTranslate');
  /**
   * "empty" means that the checklist was loaded but has no such area. Until then the load's own
   * state counts, so a slow load isn't taken for a missing area.
   */
  protected readonly loadState = computed(() =>
    this.state.load.value() && !this.shown() ? 'empty' : this.state.load.state(),
  );

  /**
   * Counts the area's loaded images and the photos put off for the same gallery: 3 and 2 give 5.
   */
  protected readonly photoCount = computed(() => {
    const shown = this.shown();
    return shown ? shown.images.length + this.putOffPhotos.countOf(this.galleryOf(shown)) : 0;
  });

  /**
   * A missing note becomes an empty string, because undefined would mean that no note is open.
   */
  private readonly storedNote = computed(() => this.shown()?.area.notes ?? '');
  /** The note as typed; undefined while the tasks are on show. One that isn't edited follows what is read after a sync. */
  protected readonly note = linkedSignal<string, string | undefined>({
    source: this.storedNote,
    // Opened at "Old" and untouched, the value equals its former source, so a stored "New"
    // replaces it; "Typed" is kept. On the first run there is no `before`, so the screen starts
    // with the tasks, and a closed note stays closed through a sync because undefined never equals
    // a stored string.
    computation: (stored, before) => (before && before.value === before.source ? stored : before?.value),
  });
  private readonly showAreaNotes = computed(() => this.note() !== undefined);

  constructor() {
    // Has an effect only if the area is there by now and may be read, since `editNotes` does
    // nothing otherwise and this runs once.
    if (inject(UIRouterGlobals).params['showNotes']) this.editNotes();
    const frame = inject(MemberFrame);
    // Reads whether a note is open and not its text, so typing doesn't fill the frame again with
    // every key.
    effect(() => {
      this.state.showHeader.set(this.showAreaNotes() ? '' : 'short');
      frame.fill(this.showAreaNotes() ? this.noteHeader() : this.tasksHeader());
    });
    // Closing the note loses no tick.
    inject(CheckChangesService).follow(() =>
      this.showAreaNotes() ? this.note() !== this.storedNote() : this.ticks.changed().length > 0,
    );
  }

  protected progressOf({ area, tasks }: ShownArea): string {
    return progressText(this.ticks.count(), tasks.length, this.state.nameLanguage(area, this.areaLanguage));
  }

  protected toggleLanguage(): void {
    for (const language of [this.taskLanguage, this.areaLanguage, this.noteLanguage]) language.toggle();
  }

  /**
   * Starts from the stored text, so the note counts as unedited until something is typed.
   */
  protected editNotes(): void {
    if (this.mayRead && this.shown()) this.note.set(this.storedNote());
  }

  /**
   * The question comes before the check for a connection, so a user who declines gets no notice
   * about being offline.
   */
  protected deleteTasksNote(): Promise<void> {
    return this.saveNote(null, {
      check: async () => (await this.modals.openOkCancelModal('Delete Note?').result) && this.maySave(),
      busyText: 'Deleting',
      failureText: 'The note could not be deleted. Please try again.',
    });
  }

  protected async addImage(): Promise<void> {
    const shown = this.shown()!;
    // This screen ends meanwhile, and the photos may replace the blueprint by its copy.
    if (this.isPhoneApp) this.remembered.keep(this.ticks.byTask());
    // The gallery gets an array of its own, so adding to it or removing from it leaves the shown
    // area's list as it is.
    await this.photos.openGallery({
      ...this.galleryOf(shown),
      imageList: [...shown.images],
      readOnly: !this.mayWrite,
    });
  }

  /**
   * Counting the put-off photos and opening the gallery both use this, so they mean the same type
   * and id.
   */
  private galleryOf({ area }: ShownArea) {
    const typeData = { checklist: this.state.checklist, area, ticketId: this.state.params.ticketId };
    return { type: 'Checklists', id: area.id, typeData } as const;
  }

  private tasksHeader() {
    const back = { displayBack: true, overwriteArrow: this.mayWrite, click: undefined };
    return {
      headerContent: { template: 'Checklist' },
      navigationDisplay: { ...back, innerText: this.mayWrite ? 'Cancel' : '' },
      menuOption: this.mayWrite ? { innerText: 'Save', click: () => this.saveTasks() } : {},
    };
  }

  private noteHeader() {
    // Going back only closes the note: the typed text is dropped, and the tasks return with their
    // ticks.
    const back = { displayBack: true, overwriteArrow: this.mayWrite, click: () => this.note.set(undefined) };
    return {
      headerContent: { template: 'Note' },
      navigationDisplay: { ...back, innerText: this.mayWrite ? 'Cancel' : '' },
      menuOption: this.mayWrite ? { innerText: 'Save', click: () => this.saveNotes() } : {},
    };
  }

  private async saveTasks(): Promise<void> {
    // Without a changed tick the screen is left at once, with no check for a connection and no
    // write, so a blueprint isn't copied for nothing.
    if (!this.ticks.changed().length) return this.history.goBack();
    await this.saving.run({
      check: () => this.maySave(),
      write: () => this.work.save(),
      leave: () => this.history.goBack(),
      failureText: 'Your ticks could not be saved. Please try again.',
    });
  }

  private async saveNotes(): Promise<void> {
    const note = this.note()!;
    const isChanged = note !== this.storedNote();
    if (!isChanged && this.state.kind === 'blueprint') return;
    // Text of nothing but spaces becomes null and so deletes the note; other text is saved as
    // typed, with its outer spaces.
    const text = note.trim() ? note : null;
    // The ticks are saved in any case.
    await this.saveNote(isChanged ? text : undefined, {
      check: () => this.maySave(),
      failureText: 'The note could not be saved. Please try again.',
    });
  }

  /**
   * Undefined leaves the stored note alone, null deletes it and a string replaces it. Unlike
   * `saveTasks`, this gives no `leave` step: without a copy, the user is back at the tasks of the
   * same area.
   */
  private saveNote(note: string | null | undefined, steps: NoteSteps): Promise<void> {
    return this.saving.run({
      write: () => this.work.save(note),
      update: (copy) => (copy ? this.goOnWith(copy) : this.note.set(undefined)),
      ...steps,
    });
  }

  /** The copy has a screen of its own, to which nothing leads back through the blueprint's. */
  private goOnWith({ checklist, area }: ChecklistCopyArea): Promise<void> {
    // The null keeps a `showNotes` of the present screen from opening the note on the copy's.
    const params = { checklistId: checklist.id, checklistAreasToChecklist: area, showNotes: null };
    return this.history.goToNoHistory('member.checklists.details.tasks', params);
  }

  /** A blueprint can be copied only online. */
  private maySave(): boolean {
    // Other kinds pass even without a connection, and without a notice.
    return this.state.kind !== 'blueprint' || this.online.onlineOrNotice();
  }
}
