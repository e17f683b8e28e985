import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  output,
  untracked,
} from '@angular/core';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { PageBackground } from '@/common/Navigation/pageBackground';
import { runOnce } from '@/common/Utils/runOnce';
import { CheckChanges } from '@/common/Widgets/checkChanges/checkChanges';
import { Icon } from '@/common/Widgets/icon/icon';
import type { IconName } from '@/common/Widgets/icon/icons';
import { MemberFrame } from '../memberFrame';
import { CrossUsers } from './crossUsers';
import { headerAction } from './headerAction';
import { HeaderCentre } from './headerCentre';
import { HeaderOption } from './headerOption';
import { PreviewMode } from './previewMode';

interface LeftPart {
  class: string;
  label?: string;
  icon?: IconName;
  text?: string;
}

/** The header bar. It shows what the screen has said to the frame, and turns taps into the screen's actions. */
@Component({
  selector: 'sv-main-menu-mobile',
  templateUrl: './mainMenuMobile.html',
  styleUrl: './mainMenuMobile.scss',
  imports: [CheckChanges, HeaderCentre, HeaderOption, Icon],
  providers: [CrossUsers, PreviewMode],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MainMenuMobile {
  /** The drawer button was tapped. */
  readonly toggleNavMenu = output<void>();

  protected readonly frame = inject(MemberFrame);
  protected readonly preview = inject(PreviewMode);
  private readonly history = inject(HistoryService);
  private readonly saving = inject(ScreenSave);
  /** The screen whose buttons are rendered. After a change of screen it is the old one until the next render. */
  private renderedScreen = this.frame.screenNumber();

  protected readonly left = computed((): LeftPart | undefined => {
    const { displayNav, displayBack, overwriteArrow, ...own } = this.frame.navigationDisplay();
    if (displayNav) return { class: 'navMenuButton', icon: 'menu', label: 'Main menu', text: own.innerText };
    if ((displayBack || this.preview.isCombined()) && !overwriteArrow) {
      return { class: 'backButton', icon: 'chevron_left', label: 'Back' };
    }
    return own.icon || own.innerText ? { class: own.class, icon: own.icon, text: own.innerText } : undefined;
  });
  protected readonly leftAction = headerAction(computed(() => this.frame.navigationDisplay().click));

  constructor() {
    // A screen with the drawer button is a new beginning: nothing lies behind it.
    effect(() => {
      if (this.frame.navigationDisplay().displayNav) untracked(() => this.history.clearHistory());
    });
    effect(() => (this.renderedScreen = this.frame.screenNumber()));

    this.tellColour();

    // In the capture phase, so that it holds for every part of the header.
    const stopTap = (tap: Event) => {
      if (this.isOutdated() || this.saving.busy()) tap.stopPropagation();
    };
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('click', stopTap, true);
  }

  protected tapLeft(): void {
    const { displayNav, displayBack, click } = this.frame.navigationDisplay();
    if (displayNav && !click) return this.toggleNavMenu.emit();
    if (this.preview.isCombined() || (displayBack && !click)) void this.goBack();
    if (click) void this.leftAction.run();
  }

  protected readonly goBack = runOnce(async () => {
    if (this.isOutdated() || this.preview.goBack()) return;
    const { goBackState, backParams } = this.frame.navigationDisplay();
    await (goBackState ? this.history.go(goBackState, backParams) : this.history.goBack());
  });

  private tellColour(): void {
    const { header } = inject(PageBackground);
    const colour = computed(() => {
      const { display, invertColors } = this.frame.menuSettings();
      return display ? (invertColors ? 'light' : 'dark') : null;
    });
    header.set(colour);
    // The next frame's header can be there before this one goes.
    inject(DestroyRef).onDestroy(() => header.update((shown) => (shown === colour ? null : shown)));
  }

  private isOutdated(): boolean {
    return this.renderedScreen !== this.frame.screenNumber();
  }
}
