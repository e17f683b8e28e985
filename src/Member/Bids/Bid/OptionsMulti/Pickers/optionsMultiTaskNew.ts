/*
 * Takes a text from the user and writes it as a task of the worktype, after storing it in the
 * settings if the box is ticked. The settings come first because the id they give goes along with
 * the task. `saved` keeps that id from one attempt to the next.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { UIRouterGlobals } from '@uirouter/angular';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { dataOrThrow } from '@/common/Requests/saveResult';
import { Autofocus } from '@/common/Widgets/autofocus/autofocus';
import { Field } from '@/common/Widgets/field/field';
import { GrowTextArea } from '@/common/Widgets/growTextArea/growTextArea';
import { WorkWrites } from '@/domain/Bids/Work/workWrites';
import { WorkOptions } from '../workOptions';
import type { TaskPickerParams } from './pickerParams';

/** Adds a task that the user writes, and may keep for later bids. */
@Component({
  selector: 'sv-options-multi-task-new',
  template: `
    <div class="svPage">
      <h2>{{ work.description }}</h2>
      <div class="svCard">
        <sv-field label="New Task">
          <textarea svGrowTextArea svAutofocus [(ngModel)]="text"></textarea>
        </sv-field>
        <mat-checkbox [(ngModel)]="savesInSettings">Save in Settings</mat-checkbox>
      </div>
      <button matButton="filled" (click)="addNewTask()">Add</button>
    </div>
  `,
  styleUrl: './pickers.scss',
  imports: [Autofocus, Field, FormsModule, GrowTextArea, MatButton, MatCheckbox],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OptionsMultiTaskNewController {
  private readonly options = inject(WorkOptions);
  private readonly writes = inject(WorkWrites);
  private readonly history = inject(HistoryService);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);

  protected readonly work = inject(UIRouterGlobals).params[
    'selectedWork'
  ] as TaskPickerParams['selectedWork'];
  private readonly place = this.options.placeOf(this.work.area);
  protected readonly text = signal('');
  protected readonly savesInSettings = signal(false);
  /** So that a second attempt doesn't put the task into the settings twice. */
  private saved?: { text: string; id: string };

  constructor() {
    this.options.setAddMenu(() => this.addNewTask());
  }

  protected addNewTask(): Promise<void> {
    // Trimmed and fixed once, so the check and both writes use the same text even if the user
    // types on. Spaces alone count as empty.
    const text = this.text().trim();
    return this.saving.run({
      failureText: 'Failed to Add New Task',
      check: () => {
        if (!text) this.modals.openErrorModal('Enter Task');
        return !!text;
      },
      write: async () => {
        // If the settings can't be written, `dataOrThrow` throws and the task isn't added to the
        // bid either. Without the tick, the id is undefined.
        const savedId = this.savesInSettings() ? await this.saveInSettings(text) : undefined;
        return this.writes.addWrittenTask(this.place, this.work, text, savedId);
      },
      leave: () => {
        // Past the task picker.
        this.history.popHistory();
        // The picker's entry has to be dropped before this step, which would otherwise stop there.
        return this.history.goBack();
      },
    });
  }

  private async saveInSettings(text: string): Promise<string> {
    // The id is reused as long as the text is the same. "Dust" tried twice is stored once; changed
    // to "Dust desks", it is stored as a further entry, and the new id replaces the old. On the
    // first attempt `saved` is undefined, which differs from any text.
    if (this.saved?.text !== text) {
      // The field is assigned only after `dataOrThrow` has returned, so a failed write leaves no
      // id behind and the next attempt stores the text again.
      this.saved = {
        text,
        id: dataOrThrow(await this.writes.saveTaskInSettings(this.place, this.work, text)),
      };
    }
    return this.saved.id;
  }
}
