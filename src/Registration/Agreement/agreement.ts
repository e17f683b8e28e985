/*
 * Shows the page at agreementPage in a sandboxed iframe that fills the screen below the mobile
 * menu. The component provides its own MemberFrame, and its constructor hands that frame the title
 * and the back button.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { MainMenuMobile } from '@/common/Frame/mainMenuMobile/mainMenuMobile';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { agreementPage } from '@/wiring/makers';

/** The terms as the web site publishes them, shown here so that what was typed stays while they are read. */
@Component({
  selector: 'sv-agreement',
  template: `
    <sv-main-menu-mobile />
    <iframe title="Privacy Policy and User Agreement" sandbox [src]="page"></iframe>
  `,
  styles: `
    :host {
      position: fixed;
      inset: 0;
      display: flex;
      flex-direction: column;
      background: var(--sv-surface);
    }

    iframe {
      flex: 1;
      border: 0;
    }
  `,
  imports: [MainMenuMobile],
  providers: [MemberFrame],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AgreementController {
  /**
   * Angular throws when a plain string is bound to an iframe's src, so the constant is wrapped as
   * a resource URL. Nothing from the route or the user goes into it, and that must stay so,
   * because the wrapping skips Angular's checks.
   */
  protected readonly page = inject(DomSanitizer).bypassSecurityTrustResourceUrl(agreementPage);

  constructor() {
    inject(MemberFrame).fill({
      navigationDisplay: { displayBack: true },
      headerContent: { template: 'Agreement' },
    });
  }
}
