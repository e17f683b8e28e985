/*
 * Lets the user step through pages, pick one of two versions for each, and hand the picks to a
 * save function from the route's parameters. The page turner holds the position and the choices
 * signal holds the picks; the option and the picture shown are derived from both. The frame's
 * header option is read on a click and written back by an effect. Cancel leaves at once, Save only
 * after the save function has succeeded.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, signal } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { toFailure } from '@/common/Requests/requestFailure';
import { HighlightPage, type PageImage } from './highlightPage';
import { injectPageTurner } from './injectPageTurner';

/** Which version of a page is chosen: the standard one, or the alternate one. */
interface Selection {
  selected: 0 | 1;
}

interface ChoiceParams {
  imageListAlt: readonly PageImage[] | null;
  defaultList: readonly Selection[] | null;
  saveFunction: (list: Selection[]) => unknown;
}

/** The service highlights, each in the two versions that the user chooses from. */
@Component({
  selector: 'sv-view-select-highlight',
  template: `
    @if (page(); as page) {
      <sv-highlight-page
        [page]="page"
        [label]="'Page ' + (turner.position() + 1) + ', option ' + (selected() + 1)"
        [hasOthers]="turner.pages.length > 1"
        (turned)="turner.turn($event)"
      />
    }
  `,
  styles: ':host { position: relative; }',
  imports: [HighlightPage],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ViewSelectHighlightController {
  private readonly params = { ...inject(UIRouterGlobals).params } as unknown as ChoiceParams;
  private readonly frame = inject(MemberFrame);
  private readonly saving = inject(ScreenSave);
  private readonly online = inject(OnlineGuard);
  protected readonly turner = injectPageTurner();

  private readonly choices = signal<readonly Selection[]>(this.params.defaultList ?? []);
  /**
   * A page without an entry shows its standard version.
   */
  protected readonly selected = computed(() => this.choices().at(this.turner.position())?.selected ?? 0);
  /**
   * Both lists use the same position: position 1 with option 1 is the second alternate page.
   * Nothing is drawn when the list has no such page.
   */
  protected readonly page = computed(() => {
    const versions = [this.turner.pages, this.params.imageListAlt ?? []];
    return versions[this.selected()].at(this.turner.position());
  });

  constructor() {
    this.frame.fill({
      navigationDisplay: {
        displayBack: true,
        overwriteArrow: true,
        innerText: 'Cancel',
        class: 'leftButton',
        click: this.turner.leave,
      },
      headerContent: { type: 'options', click: () => this.choose(this.frame.headerContent().selected ?? 0) },
      menuOption: { innerText: 'Save', click: () => this.save() },
    });
    // Turning to another page can change the option too, so the header has to follow.
    effect(() => this.frame.fill({ headerContent: { selected: this.selected() } }));
  }

  /**
   * Builds a new list with a new entry, since the signal would not notify of a change made inside
   * the old one.
   */
  private choose(selected: 0 | 1): void {
    const position = this.turner.position();
    this.choices.update((list) => list.map((entry, at) => (at === position ? { selected } : entry)));
  }

  private save(): Promise<void> {
    // Copied before the wait, so a choice made during saving does not change what is saved.
    const list = this.choices().map((entry) => ({ ...entry }));
    // Answers false instead of rejecting, which keeps the user and the choices on the page.
    const isSaved = async () => {
      try {
        await this.params.saveFunction(list);
        return true;
      } catch (error) {
        this.online.showFailure(toFailure(error), 'Your choices could not be saved. Please try again.');
        return false;
      }
    };
    return this.saving.leaveAfter(isSaved, this.turner.leave, 'Saving');
  }
}
