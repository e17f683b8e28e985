/*
 * Keeps the list of e-mails sent of the open checklist up to date by polling, and opens the
 * dialogs to send another or to look at an earlier one, which it finds by id in that list.
 */
import { DestroyRef, inject, Injectable } from '@angular/core';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { runOnce } from '@/common/Utils/runOnce';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { ChecklistEmailService } from '@/domain/Checklists/email/checklistEmailService';
import { EmailService } from '@/domain/Email/emailService';
import { ChecklistScreenState } from './checklistScreenState';

/**
 * In milliseconds, so one minute.
 */
const pollTime = 60_000;

/** Mails a result, and knows the e-mails that were sent of it. */
@Injectable()
export class ChecklistMail {
  private readonly state = inject(ChecklistScreenState);
  private readonly mail = inject(ChecklistEmailService);
  private readonly questions = inject(EmailService);
  private readonly online = inject(OnlineGuard);

  /** After a failed poll they stay as they are, and aren't asked for again. */
  readonly emails = new PageLoad(() =>
    this.mail.getEmailsByChecklistId({
      userAccessId: this.state.user.userAccessId,
      checklistId: this.state.checklist.id,
    }),
  );

  readonly emailResult = runOnce(async () => {
    if (!this.online.onlineOrNotice()) return;
    const question = this.questions.openIncludeModal(['Include notes and images?']);
    // A rejected result becomes undefined and ends without an e-mail, while false goes on and is
    // passed along as the choice.
    const answer = await question.result.catch(() => undefined);
    // "Cancel" declines the notes and photos, not the e-mail.
    if (answer !== undefined)
      await this.mail.openEmailForMobile(this.state.checklist, answer && answer.firstRadio);
  });

  constructor() {
    const poll = setInterval(() => {
      if (this.emails.failure() === undefined) void this.emails.reload();
      else clearInterval(poll);
    }, pollTime);
    // A timer outlives the service, so without this it would keep asking for a checklist that was
    // left.
    inject(DestroyRef).onDestroy(() => clearInterval(poll));
  }

  openEmailHistoryModal(id: string): void {
    const email = this.emails.value()?.find((each) => each.id === id);
    const prefs = this.state.load.value()?.prefs;
    // The connection is checked last, so the offline notice comes only when the e-mail and the
    // date preferences are there to show.
    if (!email || !prefs || !this.online.onlineOrNotice()) return;
    void this.mail.openEmailHistoryModal(email, prefs.datePref, prefs.timezonePref);
  }
}
