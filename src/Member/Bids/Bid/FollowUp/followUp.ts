/*
 * Runs the Follow-up tab: it links the store, which holds the entries and saves them, with the
 * frame's header and Save button, the dialogs and the e-mail composer. Effects made in the
 * constructor keep the header, the button and the display of problems in step with the store.
 * Ticking a follow-up, setting a reminder and opening its text each wait for the store to prepare
 * the rows they need, and go no further if it can't. Entries are therefore read from the store
 * again after such a wait, not carried across it.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  Injector,
  signal,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatCheckbox, type MatCheckboxChange } from '@angular/material/checkbox';
import { MatRadioButton, MatRadioGroup } from '@angular/material/radio';
import { UIRouterGlobals } from '@uirouter/angular';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { AppEvents } from '@/common/Utils/appEvents';
import { msg } from '@/common/Utils/msg';
import { onChange } from '@/common/Utils/onChange';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { DateField } from '@/common/Widgets/dateField/dateField';
import { FoldingSection } from '@/common/Widgets/foldingSection/foldingSection';
import { PageState } from '@/common/Widgets/pageState/pageState';
import type { ComposerInputs } from '@/domain/Email/composerInputs';
import { FollowUpEmailAttachmentService } from '@/domain/FollowUps/followUpEmailAttachmentService';
import { followUpGroups, followUpTitles, type FollowUpType } from '@/domain/FollowUps/followUpTitles';
import { BidShell } from '../bidShell';
import { FollowUpReminderDialog } from '../modals/reminder/followUpReminderDialog';
import { withSelected } from './entry';
import { FollowUpStore } from './followUpStore';
import { SentFollowUps } from './sentFollowUps';

/** The Follow-up tab of a janitorial bid: what goes out after the proposal, when, and what became of it. */
@Component({
  selector: 'sv-follow-up',
  templateUrl: './followUp.html',
  styleUrl: './followUp.scss',
  imports: [
    DateField,
    FoldingSection,
    MatButton,
    MatCheckbox,
    MatRadioButton,
    MatRadioGroup,
    PageState,
    SentFollowUps,
  ],
  providers: [FollowUpStore],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BidsFollowUpController {
  protected readonly store = inject(FollowUpStore);
  private readonly shell = inject(BidShell);
  private readonly reminders = inject(FollowUpReminderDialog);
  private readonly attachments = inject(FollowUpEmailAttachmentService);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly changes = inject(CheckChangesService);
  private readonly history = inject(HistoryService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  /**
   * Each group has its own signal and starts open. showFirstProblem sets it again, so that a
   * folded group can't hide a problem.
   */
  protected readonly groups = followUpGroups.map((group) => ({ ...group, isOpen: signal(true) }));
  protected readonly titles = followUpTitles;
  protected readonly datePref = computed(() => `dddd ${this.store.page.value()?.dateOrder}`);

  constructor() {
    const frame = inject(MemberFrame);
    frame.fill({ navigationDisplay: { displayBack: true, click: this.shell.goBack } });
    // Runs again whenever the shell's bid changes, so a new name reaches the header. The bid's own
    // name serves when there is no primary building.
    effect(() => {
      const { primaryBuilding, name } = this.shell.bid();
      frame.fill({ headerContent: { template: msg`${primaryBuilding || name}` } });
    });
    // A computed passes on only a change of its value, so the button is filled in again when it
    // turns on or off, not at each edit.
    const hasNoChange = computed(() => !this.store.isChanged());
    effect(() => {
      const disabled = hasNoChange();
      const look = disabled ? 'rightButton disabled' : 'rightButton';
      frame.fill({
        menuOption: { innerText: 'Save', class: look, disabled, click: () => this.store.save() },
      });
    });
    this.changes.follow(() => this.store.isChanged());
    const events = inject(AppEvents);
    onChange(this.store.isChanged, (isChanged) => isChanged && events.emit('svLoadingCircleReset'));
    onChange(this.store.problems, () => this.showFirstProblem());

    if (inject(UIRouterGlobals).params['showFollowUpModal']) {
      // Not once more on the way back from a follow-up's text.
      this.history.setCurrentParam('showFollowUpModal', false);
      // Waits for the follow-ups to be read before it asks. It destroys itself first, because page
      // gets a new value at a later read and the question would come up again.
      const asking = effect(() => {
        if (!this.store.page.value()) return;
        asking.destroy();
        void this.askToSchedule();
      });
    }
  }

  protected async select(type: FollowUpType, { checked, source }: MatCheckboxChange): Promise<void> {
    // It stays unticked until the bid has its rows.
    source.checked = false;
    // If the bid can't be prepared, the box stays unticked and the entry is left alone. Unticking
    // needs no preparation.
    if (checked && !(await this.store.prepareBid())) return;
    source.checked = checked;
    // The entry is looked up after the wait, so the change builds on its latest schedule.
    // withSelected clears a date that has passed, which makes the user choose a new one.
    this.store.change(type, withSelected(this.store.entryOf(type).info, checked, this.store.tomorrow()));
  }

  protected toggleReminder(type: FollowUpType): void {
    // Switching off needs no dialog. Switching on does, since a reminder without a date doesn't
    // hold.
    if (this.store.entryOf(type).info.remind) this.store.change(type, { remind: false });
    else void this.remind(type);
  }

  protected async remind(type: FollowUpType): Promise<void> {
    // Ticks the reminder at once, before the wait and the dialog. The last step of this method
    // sets it to what really came of it.
    this.store.change(type, { remind: true });
    // A function, so that the schedule is read after prepare and the dialog gets the info that the
    // store holds by then.
    const open = () =>
      this.reminders.open({ ...this.store.entryOf(type).info, reportId: this.shell.bid().id });
    // A dialog that is dismissed rejects its result. That counts as nothing saved, just like a
    // failed prepare.
    const saved = (await this.store.prepare(type)) ? await open().result.catch(() => null) : null;
    if (saved) this.store.takeReminder(type, saved);
    // The date decides. Giving up on a new reminder unticks it again, while giving up on a change
    // to an existing one leaves it ticked, as its date is still there.
    this.store.change(type, { remind: !!this.store.entryOf(type).info.remindDate });
  }

  protected async view(type: FollowUpType): Promise<void> {
    // The composer is another screen, so its opening is handed to guard, as unsaved changes on
    // this one may be at stake.
    if (await this.store.prepare(type)) this.changes.guard(() => this.openComposer(type));
  }

  /** It may be far from what the user has changed, or folded away. */
  private showFirstProblem(): void {
    // This also runs when the last problem has gone. Then no group is opened and no element is
    // found, so nothing moves.
    const problems = this.store.problems();
    for (const { types, isOpen } of this.groups) if (types.some((type) => problems[type])) isOpen.set(true);
    const scroll = () => this.element.querySelector('.wrong')?.scrollIntoView({ block: 'center' });
    // A group that was just opened and the marks on its fields are in the page only after the next
    // render. The injector is passed because this runs outside the constructor.
    afterNextRender(scroll, { injector: this.injector });
  }

  private openComposer(type: FollowUpType): Promise<void> {
    const { template, info } = this.store.entryOf(type);
    const { id: itemId = '' } = info;
    // Filled by the first callback of leaveAfter and read by the second, so the attachments must
    // have been fetched before the inputs are built.
    let files: { name: string }[] = [];
    return this.saving.leaveAfter(
      async () => void (files = await this.attachments.getAttachmentInfo({ followUpId: itemId })),
      () => {
        // The ids marked with ! rest on view, which gets here only once prepare has succeeded for
        // this follow-up.
        const inputs: ComposerInputs = {
          savePref: true,
          imagePref: true,
          emailPref: { emailSubject: template.sendSubject, emailBody: template.sendMessage },
          emailData: {
            type: 'followUp',
            showBCC: true,
            recipients: template.sendEmail,
            bccRecipients: template.sendBcc,
            imagePrefs: { ...template, id: template.id!, userAccessId: template.userAccessId! },
            isFollowUp: true,
            itemId,
            attachments: files,
          },
          PDFService: 'BidPrintService',
        };
        return this.history.go('member.email', { ...inputs });
      },
    );
  }

  private async askToSchedule(): Promise<void> {
    const answer = this.modals.openOkCancelModal('Schedule Ready-to-Use Follow up?', '', {
      okLabel: 'Yes',
      cancelLabel: 'Later',
    });
    // Only a plain false, the answer "Later", leads on to the proposal. "Yes" stays on this tab,
    // and so does a dismissed dialog, whose rejection becomes undefined.
    const isLater = (await answer.result.catch(() => undefined)) === false;
    // The tab may have been left while the question was open, and then it must not navigate any
    // more.
    if (!isLater || this.destroyRef.destroyed) return;
    await this.history.goToNoHistory('member.bids.bid.proposal', {
      newTicketTemplateId: null,
      newInspectionTemplateId: null,
      openSystem: null,
      openService: null,
      emailHistoryId: null,
      fromEmail: true,
    });
  }
}
