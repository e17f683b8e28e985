/*
 * Lets the signed-in user choose a language and stores it through the user access service. The
 * stored one is loaded into saved, and chosen starts from it until the user picks another. The
 * frame's Save button sends the choice only if the two differ. After a success the local copy, the
 * mark for unsaved changes and saved are brought into line, so the page counts as unchanged again.
 */
import { ChangeDetectionStrategy, Component, inject, linkedSignal, signal } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UserAccessService } from '@/common/Account/userAccessService';
import { UsersService } from '@/common/Account/usersService';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { LoadingBars } from '@/common/Widgets/loading/loadingBars';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { languageOptions, optionFor, type LanguageOption } from './languageOptions';

@Component({
  selector: 'sv-language',
  templateUrl: './language.html',
  styleUrl: './language.scss',
  imports: [FilterSelect, LoadingBars, PageState],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LanguageCtrl {
  private readonly userAccess = inject(UserAccessService);
  private readonly users = inject(UsersService);
  private readonly changes = inject(CheckChangesService);
  private readonly modals = inject(ModalService);
  private readonly guard = inject(OnlineGuard);
  private readonly userAccessId = inject(SignedInUser).userAccessId;

  protected readonly languageOptions = languageOptions;
  protected readonly saved = new PageLoad(async () => {
    // Only the first row counts. An empty answer leaves access undefined, and optionFor then gets
    // undefined.
    const [access] = await this.userAccess.getGeneralAccessData({ accessId: this.userAccessId });
    return optionFor(access?.language);
  });
  /**
   * Can be set by the user, but falls back to the saved option whenever that changes; null until
   * it is loaded.
   */
  protected readonly chosen = linkedSignal((): LanguageOption | null => this.saved.value() ?? null);
  protected readonly saving = signal(false);

  constructor() {
    inject(MemberFrame).fill({
      navigationDisplay: { displayNav: true, selectedTab: 'language' },
      menuOption: { class: 'rightButton', innerText: 'Save', click: () => this.save() },
    });
  }

  protected choose(option: LanguageOption | null | undefined): void {
    this.chosen.set(option ?? null);
    // Compares rather than counting clicks, so going back to the saved language clears the mark
    // again.
    this.changes.setCheckChanges(this.isChanged());
  }

  private isChanged(): boolean {
    return this.chosen()?.value !== this.saved.value()?.value;
  }

  private async save(): Promise<void> {
    // Held for the whole save: another choice during the request must not change what is stored
    // locally afterwards.
    const chosen = this.chosen();
    if (!chosen || !this.isChanged()) return;
    this.saving.set(true);
    const { userAccessId } = this;
    const result = await this.userAccess.updateLanguage({ userAccessId, value: chosen.value });
    this.saving.set(false);
    if (result.outcome === 'failed') {
      this.guard.showFailure(result.failure, 'The language could not be saved. Please try again.');
      // Leaves before the steps below, so the choice stays on show, still counts as changed and
      // can be saved again.
      return;
    }
    this.changes.setCheckChanges(false);
    this.users.updateLocalStorage({ language: chosen.value });
    // The new point of comparison: a second Save finds no change and sends nothing.
    this.saved.value.set(chosen);
    this.modals.openSaveModal(result.outcome);
  }
}
