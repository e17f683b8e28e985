/*
 * Shows an e-mail's text and pictures from the router's parameters, without loading anything. They
 * are read once, on construction, so both fields stay fixed for the life of the screen and need no
 * signals.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { PageState } from '@/common/Widgets/pageState/pageState';
import type { EmailBody } from '@/domain/Email/emailBody/bodyMarkup';
import { EmailBodyView } from '@/domain/Email/emailBody/emailBodyView';

/** The body of a sent e-mail. */
@Component({
  selector: 'sv-view-email',
  template: `
    <sv-page-state [state]="isEmpty ? 'empty' : 'filled'" emptyText="No text to show" emptyIcon="mail">
      <div class="svPage"><sv-email-body-view class="svCard" [body]="body" /></div>
    </sv-page-state>
  `,
  imports: [EmailBodyView, PageState],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ViewEmailController {
  protected readonly body: EmailBody;
  protected readonly isEmpty: boolean;

  constructor() {
    const { emailBody: message, logoSrc, photoSrc, isCKEditor } = inject(UIRouterGlobals).params;
    this.body = { message, logoSrc, photoSrc, isCKEditor };
    // A logo or photo alone is enough to show the body. `isCKEditor` doesn't count, as it only
    // goes along with the text.
    this.isEmpty = !message && !logoSrc && !photoSrc;
    inject(MemberFrame).fill({
      navigationDisplay: { displayBack: true },
      headerContent: { template: 'Email' },
    });
  }
}
