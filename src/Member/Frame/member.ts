import { FocusMonitor, InputModalityDetector } from '@angular/cdk/a11y';
import { CdkScrollable } from '@angular/cdk/scrolling';
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  type ElementRef,
  inject,
  viewChild,
} from '@angular/core';
import { TransitionService, UIRouterGlobals, UIView } from '@uirouter/angular';
import { IdleTimeout } from '@/common/Account/idleTimeout/idleTimeout';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { ScreenSave } from '@/common/Forms/screenSave';
import { DrawerState } from '@/common/Frame/drawerState';
import { MainMenuMobile } from '@/common/Frame/mainMenuMobile/mainMenuMobile';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { screenChangeOrder } from '@/common/Navigation/screenChangeOrder';
import { LoadingBars } from '@/common/Widgets/loading/loadingBars';
import { AlertBannerController } from '@/domain/Alerts/alertBanner';
import { BottomMenu } from './bottomMenu/bottomMenu';
import { Drawer } from './drawer/drawer';
import { LogOut } from './drawer/logOut';
import { FramePolls } from './framePolls';

/**
 * The frame of every signed-in screen: header, screen and bottom bar, and beneath them the main menu, which shows
 * when the page slides aside.
 */
@Component({
  selector: 'sv-member',
  templateUrl: './member.html',
  styleUrl: './member.scss',
  imports: [
    AlertBannerController,
    BottomMenu,
    CdkScrollable,
    Drawer,
    IdleTimeout,
    LoadingBars,
    MainMenuMobile,
    UIView,
  ],
  providers: [MemberFrame],
  host: {
    // Clicks too, since iPhones don't move the focus to a button that is pressed. On the document, since a click
    // listener on the frame would make it a control for screen readers, which then leave out the names of dialogs.
    '(document:click)': 'remember($event)',
    '(document:focusin)': 'remember($event)',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MemberCtrl {
  protected readonly frame = inject(MemberFrame);
  protected readonly drawer = inject(DrawerState);
  protected readonly session = inject(LogOut);
  protected readonly saving = inject(ScreenSave);
  private readonly dialogs = inject(DialogOpener);
  private readonly globals = inject(UIRouterGlobals);
  private readonly current = inject(CurrentScreen);
  private readonly polls = inject(FramePolls);
  private readonly screen = viewChild<ElementRef<HTMLElement>>('screen');

  /** A move from the menu has built this frame: its page slides back with the new screen on it. */
  protected readonly isReturning = this.drawer.isOpen();
  /** While a save waits for the user's answer, the dialog is its cover. */
  protected readonly showsCover = computed(() => this.saving.busy() && !this.dialogs.isAnyOpen());

  /** The last button used on this screen. A save takes the focus from it, so its dialogs have none to give back. */
  private pressed: HTMLButtonElement | null = null;

  constructor() {
    const priority = screenChangeOrder.frame;
    // A change that leaves this frame or builds it anew is the next one's.
    const inside = { retained: 'member' };
    const stop = inject(TransitionService).onSuccess(inside, () => this.startScreen(), { priority });
    inject(DestroyRef).onDestroy(() => {
      stop();
      // A mailed review sends no token with its requests: the polls would all be refused.
      if (this.current.isPublic()) this.polls.stop();
    });
    this.startScreen();
    effect(() => {
      if (!this.frame.menuSettings().display) this.drawer.close();
    });
    // The header's buttons stay in the page when an editor closes, but do something else then.
    const headerAction = computed(() => this.frame.menuOption().click);
    effect(() => {
      headerAction();
      this.pressed = null;
    });
    const focus = inject(FocusMonitor);
    const input = inject(InputModalityDetector);
    afterRenderEffect(() => {
      // iPhones draw a ring around whatever a script gives the focus to, also after a finger.
      if (this.saving.busy() || this.dialogs.isAnyOpen() || input.mostRecentModality === 'touch') return;
      // As if by a mouse: a focus by script would leave the button pale.
      if (this.pressed && document.activeElement === document.body)
        focus.focusVia(this.pressed, 'mouse', { preventScroll: true });
    });
  }

  /** Fields are left out: one would open the keypad. */
  protected remember({ target }: Event): void {
    if (target instanceof Element && target.closest('sv-member')) this.pressed = target.closest('button');
  }

  /** Runs before the new screen does, so that whatever the screen says holds. */
  private startScreen(): void {
    this.frame.reset({ state: this.current.name(), fromButton: this.globals.params['fromButton'] === true });
    this.polls.refreshSoon();
    this.drawer.close();
    this.screen()?.nativeElement.scrollTo(0, 0);
    this.pressed = null;
  }
}
