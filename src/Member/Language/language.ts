import { ChangeDetectionStrategy, Component, inject, linkedSignal } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UserAccessService } from '@/common/Account/userAccessService';
import { UsersService } from '@/common/Account/usersService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { languageOptions, optionFor, type LanguageOption } from './languageOptions';

@Component({
  selector: 'sv-language',
  templateUrl: './language.html',
  styleUrl: './language.scss',
  imports: [FilterSelect, PageState],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LanguageCtrl {
  private readonly userAccess = inject(UserAccessService);
  private readonly users = inject(UsersService);
  private readonly saving = inject(ScreenSave);
  private readonly userAccessId = inject(SignedInUser).userAccessId;

  protected readonly languageOptions = languageOptions;
  protected readonly saved = new PageLoad(async () => {
    const [access] = await this.userAccess.getGeneralAccessData({ accessId: this.userAccessId });
    return optionFor(access?.language);
  });
  protected readonly chosen = linkedSignal((): LanguageOption | null => this.saved.value() ?? null);

  constructor() {
    inject(MemberFrame).fill({
      navigationDisplay: { displayNav: true, selectedTab: 'language' },
      menuOption: { class: 'rightButton', innerText: 'Save', click: () => this.save() },
    });
    inject(CheckChangesService).follow(() => this.isChanged());
  }

  private isChanged(): boolean {
    return this.chosen()?.value !== this.saved.value()?.value;
  }

  private async save(): Promise<void> {
    const chosen = this.chosen();
    if (!chosen || !this.isChanged()) return;
    await this.saving.run({
      write: () => this.userAccess.updateLanguage({ userAccessId: this.userAccessId, value: chosen.value }),
      afterWrite: () => this.users.updateLocalStorage({ language: chosen.value }),
      update: () => this.saved.value.set(chosen),
      failureText: 'The language could not be saved. Please try again.',
    });
  }
}
