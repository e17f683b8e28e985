/*
 * Shows the composer and joins loading, printing, sending, saving and leaving. The draft is loaded
 * once and held as one value, which edits replace and which sending and saving read again.
 * `isReady` guards both actions: it is false until the draft is there, while a print is running or
 * has failed, and after a successful send. The buttons belong to the member frame, so the
 * constructor hands over their handlers and an effect keeps their look in step.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ModalService } from '@/common/Dialogs/modalService';
import { RecordDraft } from '@/common/Forms/recordDraft';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { joinAddresses } from '@/common/Widgets/emailChips/addresses';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FollowUpPrefsService, type FollowUpPrefs } from '@/domain/FollowUps/followUpPrefsService';
import { CombinedPrint } from './combinedPrint';
import { ComposerExit } from './composerExit';
import { injectComposerParams } from './composerParams';
import { DraftLoader } from './draftLoader';
import type { MailDraft, MailText } from '@/domain/Email/compose/mailDraft';
import { MailForm } from '@/domain/Email/compose/mailForm';
import { MailSender } from '@/domain/Email/compose/mailSender';
import { PrintProgress } from './printProgress';

/** The composer: the one screen on which any kind of e-mail is written and sent. */
@Component({
  selector: 'sv-email',
  templateUrl: './email.html',
  styles: `
    .svPage {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--sv-space-4);
    }

    .buttons {
      display: grid;
      grid-auto-columns: 1fr;
      grid-auto-flow: column;
      gap: var(--sv-space-2);
    }
  `,
  imports: [MailForm, MatButton, PageState, PrintProgress],
  providers: [CombinedPrint, ComposerExit],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailController {
  private readonly loader = inject(DraftLoader);
  private readonly sender = inject(MailSender);
  private readonly templates = inject(FollowUpPrefsService);
  private readonly exit = inject(ComposerExit);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  protected readonly print = inject(CombinedPrint);
  /**
   * Has to stand before `draft`, whose load reads it, since fields are initialised in order.
   */
  protected readonly params = injectComposerParams();

  /** The follow-up's template, as its text was loaded. */
  private readonly template = new RecordDraft<Partial<FollowUpPrefs>>({});
  /**
   * The loaded text is marked as saved, so a later save writes just what differs from it:
   * switching off the logo stores `useLogo` alone.
   */
  protected readonly draft = new PageLoad(async () => {
    const draft = await this.loader.load(this.params);
    if (draft.emailData.type === 'combinedBid') this.startPrint(draft);
    this.template.markSaved(this.templateOf(draft));
    return draft;
  });

  /**
   * Stays true once set, so a sent draft can't go out again from this screen.
   */
  private readonly isSent = signal(false);
  protected readonly isReady = computed(
    () => !!this.draft.value() && this.print.state() === 'idle' && !this.isSent(),
  );

  constructor() {
    const frame = inject(MemberFrame);
    const { savePref } = this.params;
    // With `savePref`, "Save" takes the menu's place and "Send" moves to the header. Otherwise
    // "Send" is in the menu.
    frame.fill({
      navigationDisplay: { innerText: 'Cancel', click: () => this.exit.cancel() },
      headerContent: savePref ? { template: 'Send', click: this.send } : { template: 'Email' },
      menuOption: savePref
        ? { innerText: 'Save', click: this.save }
        : { innerText: 'Send', click: this.send },
    });
    // Passes only the look and the disabled state, and relies on `fill` to keep the labels and
    // handlers given above.
    effect(() => {
      const disabled = !this.isReady();
      const look = { class: disabled ? 'rightButton disabled' : 'rightButton' };
      frame.fill({ menuOption: { ...look, disabled }, headerContent: savePref ? look : {} });
    });
  }

  /**
   * Makes a new object, because a signal doesn't notify for a changed property. Before the draft
   * has loaded this does nothing.
   */
  protected change(fields: Partial<MailText>): void {
    this.draft.value.update((draft) => draft && { ...draft, ...fields });
  }

  /**
   * Not awaited, so the text can be edited during the print, while the print's state keeps "Send"
   * disabled.
   */
  protected startPrint({ emailData }: MailDraft): void {
    void this.print.run(this.params.cbId ?? '', emailData.itemId);
  }

  /**
   * An arrow function, as the frame calls it without an instance. The check also covers calls that
   * don't come through a disabled button.
   */
  protected readonly send = async (): Promise<void> => {
    if (!this.isReady()) return;
    const wait = async () => {
      if (!(await this.sender.send(this.current()))) return false;
      // Set before the confirmation opens, so that "Send" is locked behind that dialog and the
      // busy text changes from "Sending" to "Loading". A failed send returns earlier and leaves
      // the draft ready.
      this.isSent.set(true);
      await this.sender.confirmSent();
      return true;
    };
    const busyText = () => (this.isSent() ? 'Loading' : 'Sending');
    await this.saving.leaveAfter(wait, () => this.exit.afterSend(), busyText);
  };

  /** Stores the text as the follow-up's template. */
  protected readonly save = async (): Promise<void> => {
    // Only a draft with `imagePrefs` has a stored template, whose id is needed for the write.
    const template = this.draft.value()?.emailData.imagePrefs;
    if (!template || !this.isReady()) return;
    await this.saving.run({
      check: () => this.sender.maySave(this.current()),
      write: () => {
        const { id } = template;
        this.template.change(this.templateOf(this.current()));
        return this.template.save((changes) => this.templates.save(id, changes));
      },
      leave: async () => {
        await this.modals.openConfirmModal('Email Saved');
        await this.exit.done();
      },
      failureText: 'Failed to Save Email',
    });
  };

  /**
   * Used for the loaded and for the edited draft alike, so that the two are compared in the same
   * form.
   */
  private templateOf({ subject, to, bcc, message, useLogo, usePhoto }: MailDraft): Partial<FollowUpPrefs> {
    return this.templates.prepPrefForSave({
      sendEmail: joinAddresses(to),
      sendBcc: joinAddresses(bcc),
      sendSubject: subject,
      sendMessage: message,
      useLogo,
      usePhoto,
    });
  }

  /** Asked inside a save, which first makes a chip of an address that is still being typed. */
  private current(): MailDraft {
    // The cast holds because `send` and `save` first check `isReady`, which requires a loaded
    // draft.
    return this.draft.value() as MailDraft;
  }
}
