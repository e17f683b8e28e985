import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { PageBackground } from '@/common/Navigation/pageBackground';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { escapeMarkup } from '@/common/Utils/msg';
import { Icon } from '@/common/Widgets/icon/icon';
import { passResetConst, userConst } from '@/wiring/storageKeys';

@Component({
  selector: 'sv-home',
  templateUrl: './home.html',
  styleUrl: './home.scss',
  imports: [Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomeCtrl {
  private readonly frame = inject(MemberFrame);
  private readonly storage = inject(LocalStorageService);

  /** Said once, on the first home screen after the reset. */
  protected readonly isPasswordNew = this.storage.takeOnce(passResetConst) === '1';

  constructor() {
    const user = this.storage.get(userConst);
    inject(PageBackground).svBackgroundClass.set('svBlueBackground');
    this.frame.fill({
      navigationDisplay: { displayNav: true, selectedTab: 'home' },
      headerContent: { class: 'companyTitle', template: escapeMarkup(user?.companyname) },
      menuOption: { class: 'companyImage' },
      menuSettings: { invertColors: true, customHeight: 50 },
    });
  }
}
