import { ChangeDetectionStrategy, Component, effect, inject, signal } from '@angular/core';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { ImageViewService } from '@/common/Images/imageViewService';
import { PageBackground } from '@/common/Navigation/pageBackground';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { escapeMarkup, msg } from '@/common/Utils/msg';
import { Icon } from '@/common/Widgets/icon/icon';
import { passResetConst, userConst, userIdConst } from '@/wiring/storageKeys';

@Component({
  selector: 'sv-home',
  templateUrl: './home.html',
  styleUrl: './home.scss',
  imports: [Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomeCtrl {
  private readonly storage = inject(LocalStorageService);
  private readonly images = inject(ImageViewService);
  private readonly logo = signal('');

  /** Said once, on the first home screen after the reset. */
  protected readonly isPasswordNew = this.storage.takeOnce(passResetConst) === '1';

  constructor() {
    const frame = inject(MemberFrame);
    const user = this.storage.get(userConst);
    inject(PageBackground).svBackgroundClass.set('svBlueBackground');
    frame.fill({
      navigationDisplay: { displayNav: true, selectedTab: 'home' },
      headerContent: { class: 'companyTitle', template: escapeMarkup(user?.companyname) },
      menuOption: { class: 'companyImage' },
      menuSettings: { invertColors: true, customHeight: 50 },
    });
    if (user?.logo) void this.loadLogo(user.logo);
    // Ends with this screen, so that a late logo doesn't show in the header of the next one.
    effect(() => {
      const innerText = this.logo() && msg`<img src="${this.logo()}" height="40" alt=" ">`;
      frame.fill({ menuOption: { innerText } });
    });
  }

  private async loadLogo(imageName: string): Promise<void> {
    const userId = this.storage.get(userIdConst) ?? '';
    try {
      this.logo.set(await this.images.getImage({ userId, imageType: 'Logo', imageName }));
    } catch {
      // The header does without it.
    }
  }
}
