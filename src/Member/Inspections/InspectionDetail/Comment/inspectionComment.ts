/*
 * Lets a user write, change or delete a single note on a screen of its own, and leaves the storing
 * to NoteOnScreen. The text starts from the route's parameters, and two computed rights decide
 * what may be typed and what may be deleted. Saving and deleting both end in write, which hands
 * ScreenSave the call to make along with the steps that differ between them. NoteOnScreen is
 * provided by the component, so every opening of the screen starts with a draft of its own.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { hasFullInspectionAccess, hasInspectionAccess } from '@/common/Account/rights';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave, type SaveSteps } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { Autofocus } from '@/common/Widgets/autofocus/autofocus';
import { InspectionScreenState } from '../inspectionScreenState';
import { needSelection } from '../needSelection';
import { NoteOnScreen } from './noteOnScreen';

/** The note of a rated item, or of an entry of the history. Whoever may inspect may add one where there is none. */
@Component({
  selector: 'sv-inspection-comment',
  templateUrl: './inspectionComment.html',
  styleUrl: './inspectionComment.scss',
  imports: [Autofocus, FormsModule, MatButton],
  providers: [NoteOnScreen],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InspectionCommentController {
  private readonly state = inject(InspectionScreenState);
  private readonly note = inject(NoteOnScreen);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly history = inject(HistoryService);

  protected readonly text = signal(this.note.params.comment ?? '');
  protected readonly mayDelete = computed(
    () => hasFullInspectionAccess(this.state.user) || this.state.startedInspection(),
  );
  /**
   * Without the right to delete, a user may fill in an empty note but not alter one that came with
   * text. The test is on the comment the screen was opened with, so typing doesn't lock the field.
   */
  private readonly isEditable = computed(() => this.mayDelete() || !this.note.params.comment);
  protected readonly mayType = computed(() => this.isEditable() && hasInspectionAccess(this.state.user));

  constructor() {
    needSelection(() => this.note.exists());
    const frame = inject(MemberFrame);
    frame.fill({
      navigationDisplay: { innerText: 'Cancel', click: () => this.history.goBack() },
      headerContent: { template: 'Note' },
      tabSettings: { hideTabs: true },
    });
    const save = { innerText: 'Save', click: () => this.saveComment() };
    // Runs again whenever isEditable changes; an empty label without a click then takes the place
    // of Save.
    effect(() => frame.fill({ menuOption: this.isEditable() ? save : { innerText: '', click: undefined } }));
  }

  protected deleteComment(): Promise<void> {
    return this.write(null, {
      check: () => this.modals.openOkCancelModal('Delete Note?').result,
      leave: () => this.history.goBack(),
      busyText: 'Deleting',
      failureText: 'The note could not be deleted. Please try again.',
    });
  }

  private saveComment(): Promise<void> {
    // Text of blanks alone counts as none and becomes null, which removes the note. Other text
    // goes out untrimmed.
    return this.write(this.text().trim() ? this.text() : null, {
      leave: async () => {
        // Awaited, so the message comes up only once the way back is done.
        await this.history.goBack();
        this.modals.openNotificationModal('Note saved');
      },
      failureText: 'The note could not be saved. Please try again.',
    });
  }

  private write(comment: string | null, steps: Omit<SaveSteps<unknown>, 'write'>): Promise<void> {
    return this.saving.run({ write: () => this.note.save(comment), ...steps });
  }
}
