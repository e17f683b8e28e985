/*
 * Shows one screen in two modes, chosen at construction by whether the route carries a note.
 * Without one, the header offers "Cancel" and "Add", and the text goes to the store and then into
 * the shared timeline. With one, the header offers the way back and, if the user has the right,
 * "Delete". The store is written first and the timeline changed afterwards, so the lists that read
 * the timeline don't show a change that failed.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { UIRouterGlobals } from '@uirouter/angular';
import { ConfirmWriteDialog } from '@/common/Dialogs/confirmWrite/confirmWriteDialog';
import { ModalService } from '@/common/Dialogs/modalService';
import { endTyping } from '@/common/Forms/endTyping';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { pause } from '@/common/Utils/pause';
import { runOnce } from '@/common/Utils/runOnce';
import { Autofocus } from '@/common/Widgets/autofocus/autofocus';
import { TicketHistoryStore, type TimeLineEntry } from '@/domain/Tickets/offline/ticketHistoryStore';
import { ListTranslations } from '@/domain/Translation/listTranslations';
import { TICKET } from '@/wiring/ticketSizes';
import { mayDeleteNote } from '../ticketRights';
import { TicketScreenState } from '../ticketScreenState';
import { TicketTimeline } from '../ticketTimeline';
import { TicketTools } from '../tools/ticketTools';

/**
 * The wait in `cancel` between ending the typing and going back.
 */
const keyboardCloses = 500;

/** One note to read and delete, or without `comment` a new one to write. */
@Component({
  selector: 'sv-ticket-comment',
  templateUrl: './ticketComment.html',
  styleUrls: ['../tab.scss', './ticketComment.scss'],
  imports: [Autofocus, FormsModule, TicketTools],
  host: { '[style.--around-box.px]': 'aroundBox' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketCommentCtrl {
  private readonly state = inject(TicketScreenState);
  private readonly timeline = inject(TicketTimeline);
  private readonly store = inject(TicketHistoryStore);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly confirm = inject(ConfirmWriteDialog);
  private readonly history = inject(HistoryService);
  private readonly screen = inject(DestroyRef);

  /**
   * The cast isn't checked at run time; the screen relies on the caller passing a whole timeline
   * entry, or null for a new note.
   */
  protected readonly note = inject(UIRouterGlobals).params['comment'] as TimeLineEntry | null;
  protected readonly language = inject(ListTranslations).shownLanguage('commentTranslate');
  protected readonly text = signal('');
  protected readonly aroundBox = TICKET.WORKTYPES_HEIGHT_ADJUST;

  constructor() {
    const { note } = this;
    const frame = inject(MemberFrame);
    frame.fill({ headerContent: { template: 'Note' }, tabSettings: { hideTabs: true } });
    if (!note) {
      frame.fill({
        navigationDisplay: { innerText: 'Cancel', click: () => this.cancel() },
        menuOption: { innerText: 'Add', click: () => this.add() },
      });
      // Ends the setup for a new note; the code below needs an existing one for its author and for
      // deleting.
      return;
    }
    const askToDelete = runOnce(() => this.delete(note));
    // Worked out once, on opening, from the note's author and the ticket's status at that time. A
    // later change of status doesn't alter the menu.
    const mayDelete = mayDeleteNote(this.state.user, note.userAccessId, this.state.ticket().status);
    frame.fill({
      navigationDisplay: { displayBack: true },
      menuOption: mayDelete ? { innerText: 'Delete', click: () => void askToDelete() } : {},
    });
  }

  private add(): Promise<void> {
    return this.saving.run({
      check: () => {
        // A note of nothing but spaces counts as empty. The message is opened here, and the false
        // below reports that the check has failed.
        if (!this.text().trim()) this.modals.openErrorModal('Enter note');
        return !!this.text().trim();
      },
      // The ticket is read when the write runs, not when the screen opens. The text is stored as
      // typed, with any spaces around it.
      write: () =>
        this.store.add(this.state.ticket(), { type: 'comment', comment: this.text(), scheduledDate: null }),
      // Without an entry from the store there is nothing to put in the timeline, so it stays as it
      // is.
      update: (entry) => entry && this.timeline.addEntry(entry),
      leave: async () => {
        // Going back comes first, so that the notification opens over the screen the user returns
        // to.
        await this.history.goBack();
        this.modals.openNotificationModal('Note added');
      },
      failureText: 'The note could not be added to the ticket. Please try again.',
    });
  }

  /** The screen before it is laid out for the full height, so the keyboard goes first. */
  private async cancel(): Promise<void> {
    endTyping();
    await pause(keyboardCloses);
    // Both are tested after the pause, because in the meantime the user may have left or a save
    // may have begun. Going back then would skip a further screen or abandon the save.
    if (!this.screen.destroyed && !this.saving.busy()) await this.history.goBack();
  }

  /** The screen is left after "Cancel" too. */
  private async delete(note: TimeLineEntry): Promise<void> {
    const dialog = this.confirm.open('deleteCommentModal', {
      message: 'Delete Note?',
      write: () => this.store.remove(note),
      failureText: 'The note could not be deleted. Please try again.',
    });
    // A dialog that is dismissed may reject; that is read as false, so the entry stays in the
    // timeline.
    if (await dialog.result.catch(() => false)) this.timeline.removeEntry(note);
    // If the screen has gone while the dialog was open, another step back would leave the wrong
    // screen.
    if (!this.screen.destroyed) await this.history.goBack();
  }
}
