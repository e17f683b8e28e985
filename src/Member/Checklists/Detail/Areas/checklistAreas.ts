/*
 * Drives the screen that lists a checklist's areas with their progress, and lets the user open one
 * or delete the checklist. The data comes from `ChecklistScreenState`, and so do the ticks, so
 * progress is worked out from the shared state and not kept here. While it is constructed, it sets
 * up the header and the frame around it, offering to e-mail a result, and takes the remembered
 * ticks. Opening an area hands the area itself to the tasks screen as a route parameter.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { ChecklistOfflineDBService } from '@/domain/Checklists/offline/checklistOfflineDBService';
import { ChecklistService } from '@/domain/Checklists/checklistService';
import { LanguageButton } from '@/domain/Translation/languageButton/languageButton';
import { ListTranslations } from '@/domain/Translation/listTranslations';
import { ChecklistMail } from '../checklistMail';
import { ChecklistScreenState } from '../checklistScreenState';
import { countTicked, progressText, type ShownArea } from '../shownArea';
import { RememberedTicks } from '../Tasks/rememberedTicks';

/** The areas of a checklist, with how far each has come. */
@Component({
  selector: 'sv-checklist-areas',
  templateUrl: './checklistAreas.html',
  styleUrl: './checklistAreas.scss',
  imports: [Icon, LanguageButton, MatButton, PageState],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChecklistAreasCtrl {
  private readonly checklists = inject(ChecklistService);
  private readonly store = inject(ChecklistOfflineDBService);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly history = inject(HistoryService);
  protected readonly state = inject(ChecklistScreenState);

  protected readonly isResult = this.state.kind === 'result';
  /**
   * `allowWrite` may be missing, which counts as no. A blueprint can't be deleted here even with
   * it.
   */
  protected readonly mayDelete = !!this.state.params.allowWrite && this.state.kind !== 'blueprint';
  protected readonly language = inject(ListTranslations).shownLanguage('areaTranslate');

  constructor() {
    this.state.showHeader.set(this.isResult ? 'long' : 'short');
    const mail = inject(ChecklistMail);
    inject(MemberFrame).fill({
      headerContent: { template: 'Checklists' },
      navigationDisplay: { displayBack: true, selectedTab: 'checklists' },
      menuOption: this.isResult ? { innerText: 'Email', click: () => void mail.emailResult() } : {},
    });
    // Another area may have the same tasks.
    inject(RememberedTicks).take();
  }

  /**
   * Reads the `ticked` signal on each call, so a template that calls it is brought up to date when
   * a tick changes.
   */
  protected completedIn({ tasks }: ShownArea): number {
    return countTicked(tasks, this.state.ticked());
  }

  /**
   * The words follow the language in which the area's name is shown, so that one row doesn't mix
   * two languages.
   */
  protected progressOf(shown: ShownArea): string {
    const language = this.state.nameLanguage(shown.area, this.language);
    return progressText(this.completedIn(shown), shown.tasks.length, language);
  }

  protected goToTasks({ area }: ShownArea): void {
    void this.history.go('member.checklists.details.tasks', { checklistAreasToChecklist: area });
  }

  /**
   * The steps are handed over as functions, so nothing is deleted by building this object. The id
   * is read once, before any of them runs, so the request and the removal from the device's store
   * concern the same checklist.
   */
  protected deleteChecklist(): Promise<void> {
    const checklistId = this.state.checklist.id;
    return this.saving.run({
      check: () => this.modals.openOkCancelModal('Delete Checklist?').result,
      write: () => this.checklists.deleteChecklist({ checklistId }),
      afterWrite: () => this.store.deleteCachedChecklist(checklistId),
      leave: () => this.history.goBack(),
      busyText: 'Deleting',
      failureText: 'The checklist could not be deleted. Please try again.',
    });
  }
}
