/*
 * Asks for a text in a dialog and gives it to the opener as the dialog's result. The options
 * choose between a single text and a list of e-mail chips; `save` makes one text of either and has
 * `problemWith` check it. It then closes the dialog with the text, or leaves it open under an
 * error message so that the entry can be corrected.
 */
import { ChangeDetectionStrategy, Component, inject, signal, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { escapeMarkup } from '@/common/Utils/msg';
import { runOnce } from '@/common/Utils/runOnce';
import { joinAddresses, splitAddresses } from '@/common/Widgets/emailChips/addresses';
import { EmailChips } from '@/common/Widgets/emailChips/emailChips';
import { Field } from '@/common/Widgets/field/field';
import { DialogHandle } from '../dialogHandle';
import { DIALOG_DATA } from '../dialogOpener';
import { DialogTitle } from '../dialogTitle/dialogTitle';
import { ModalService } from '../modalService';

export interface TextInputOptions {
  title: string;
  label?: string;
  initial?: string | null;
  /** Shown when nothing was entered. */
  errorMessage?: string;
  /** The e-mail address check, as `EmailService` has it: it rejects with what is wrong. */
  validateEmail?: (text: string) => Promise<void>;
  /** A list of e-mail addresses in place of one line of text. */
  isEmailChips?: boolean;
}

/** Asks for a line of text, or for e-mail addresses. */
@Component({
  selector: 'sv-text-input',
  templateUrl: './textInput.html',
  imports: [FormsModule, MatButton, DialogTitle, EmailChips, Field],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TextInputModalController {
  protected readonly handle = inject<DialogHandle<string | null>>(DialogHandle);
  protected readonly options = inject(DIALOG_DATA) as TextInputOptions;
  private readonly modals = inject(ModalService);
  private readonly chips = viewChild(EmailChips);

  protected readonly text = signal(this.options.initial ?? '');
  /**
   * Both signals start from the same initial text, but `save` reads only the one that
   * `isEmailChips` selects.
   */
  protected readonly addresses = signal(splitAddresses(this.options.initial));

  protected readonly save = runOnce(async () => {
    // An address still being typed is no chip yet and would be missing from `addresses`. Without
    // chips the query gives undefined and nothing happens.
    this.chips()?.addTyped();
    const text = this.options.isEmailChips ? joinAddresses(this.addresses()) : this.text();
    const problem = await this.problemWith(text);
    // The check may take a while, and the dialog may have been closed or dismissed meanwhile.
    if (this.handle.ended) return;
    // Error messages are shown as markup, and the problem may quote what was typed.
    if (problem) this.modals.openErrorModal(escapeMarkup(problem));
    else this.handle.close(text);
  });

  private async problemWith(text: string): Promise<string | undefined> {
    // With a validator even an empty text is left to it, and `errorMessage` is not used.
    if (!this.options.validateEmail) {
      return text ? undefined : this.options.errorMessage || 'Please enter text';
    }
    try {
      await this.options.validateEmail(text);
      return undefined;
    } catch (error) {
      return (error as Error).message || 'An error occurred contacting the server';
    }
  }
}
