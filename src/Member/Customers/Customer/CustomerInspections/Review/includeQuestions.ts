/*
 * Puts up to two questions and turns the answers into the two options of a review. Without the
 * link both are 0 and nothing is read. With it, the signature is looked up first, because the
 * second question depends on whether there is one. Undefined from any step means that the caller
 * should not go on.
 */
import { inject, Injectable } from '@angular/core';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import { toFailure } from '@/common/Requests/requestFailure';
import { EmailService } from '@/domain/Email/emailService';
import { InspectionSignaturesService } from '@/domain/Inspections/inspectionSignaturesService';
import type { ReviewOptions } from '@/domain/Inspections/review/inspectionReview';

type Included = Pick<ReviewOptions, 'linkToInsp' | 'notesAndImg'>;

/** Asks whether a review leads on to the report of its inspection, and what that report shows. */
@Injectable({ providedIn: 'root' })
export class IncludeQuestions {
  private readonly questions = inject(EmailService);
  private readonly signatures = inject(InspectionSignaturesService);
  private readonly screen = inject(ScreenSave);
  private readonly online = inject(OnlineGuard);

  /** Nothing on "Cancel". */
  async ask(inspectionId: string): Promise<Included | undefined> {
    // A dismissed dialog rejects its result. The 0 makes that a plain value, which can't be
    // confused with an answer, as that is an object.
    const answer = await this.questions
      .openIncludeModal(['Include link to Inspection?'])
      .result.catch(() => 0 as const);
    if (!answer) return undefined;
    if (!answer.firstRadio) return { linkToInsp: 0, notesAndImg: 0 };

    const isSigned = await this.readIsSigned(inspectionId);
    if (isSigned === undefined) return undefined;
    // Cancelling gives -1 because 0 is a valid choice: 0 leads to `{ linkToInsp: 1, notesAndImg: 0
    // }`, and -1 to undefined.
    const notesAndImg = await this.questions.openIncludeSelectModal(isSigned).result.catch(() => -1);
    return notesAndImg < 0 ? undefined : { linkToInsp: 1, notesAndImg };
  }

  /** Undefined when it can't be read, or when the user has left the screen meanwhile. */
  private async readIsSigned(inspectionId: string): Promise<boolean | undefined> {
    // Two variables keep a late reply apart from a usable one. `read` is set as soon as the reply
    // is there, `isSigned` only in the callback for a user who is still on the screen. After a
    // failure `read` stays undefined, whereas false means that the inspection has no signature.
    let read: boolean | undefined;
    let isSigned: boolean | undefined;
    await this.screen.leaveAfter(
      async () => {
        try {
          read = !!(await this.signatures.getSignatureByInspectionId({ inspectionId }));
        } catch (error) {
          this.online.showFailure(toFailure(error), 'The inspection could not be read. Please try again.');
        }
      },
      () => (isSigned = read),
    );
    return isSigned;
  }
}
