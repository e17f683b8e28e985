/*
 * Fills the frame around the home screen: company name, menu button and colours at once, the logo
 * when it has arrived. The logo's name starts a request whose result goes into a signal, and an
 * effect passes that on to the menu button. A failed request leaves the signal empty, and so the
 * button without a picture.
 */
import { ChangeDetectionStrategy, Component, effect, inject, signal } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { PageBackground } from '@/common/Navigation/pageBackground';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { escapeMarkup, msg } from '@/common/Utils/msg';
import { Icon } from '@/common/Widgets/icon/icon';
import { ImageViewService } from '@/domain/Images/imageViewService';
import { passResetConst } from '@/wiring/storageKeys';

@Component({
  selector: 'sv-home',
  templateUrl: './home.html',
  styleUrl: './home.scss',
  imports: [Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomeCtrl {
  private readonly images = inject(ImageViewService);
  private readonly logo = signal('');

  /** Said once, on the first home screen after the reset. */
  protected readonly isPasswordNew = inject(LocalStorageService).takeOnce(passResetConst) === '1';

  constructor() {
    const frame = inject(MemberFrame);
    const user = inject(SignedInUser).record;
    inject(PageBackground).svBackgroundClass.set('svBlueBackground');
    frame.fill({
      navigationDisplay: { displayNav: true, selectedTab: 'home' },
      headerContent: { class: 'companyTitle', template: escapeMarkup(user.companyname) },
      menuOption: { class: 'companyImage' },
      menuSettings: { invertColors: true, customHeight: 50 },
    });
    // A company without a logo causes no request.
    if (user.logo) void this.loadLogo(user.userid, user.logo);
    // Ends with this screen, so that a late logo doesn't show in the header of the next one.
    effect(() => {
      // While the signal holds the empty string, so does the button. The image is only built once
      // there is something to put in it.
      const innerText = this.logo() && msg`<img src="${this.logo()}" height="40" alt="Company logo">`;
      frame.fill({ menuOption: { innerText } });
    });
  }

  private async loadLogo(userId: string, imageName: string): Promise<void> {
    try {
      // If this comes after the screen has gone, the signal still changes, but no effect is left
      // to fill the frame.
      this.logo.set(await this.images.getImage({ userId, imageType: 'Logo', imageName }));
    } catch {
      // The header does without it.
    }
  }
}
