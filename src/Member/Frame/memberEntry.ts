import { NgComponentOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  DestroyRef,
  inject,
  signal,
  type Type,
} from '@angular/core';
import { TransitionService, UIView, type Transition } from '@uirouter/angular';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { isPublicScreen } from '@/common/Navigation/isPublicScreen';
import { screenChangeOrder } from '@/common/Navigation/screenChangeOrder';

let frame: Type<unknown> | null = null;

/** Fetches the frame for a screen that has one. */
export async function fetchFrame(change: Transition): Promise<void> {
  if (!isPublicScreen(change.to().name, change.params())) frame ??= (await import('./member')).MemberCtrl;
}

/**
 * A signed-in screen in its frame; or the review that a customer opens from an e-mail, which has none: on a slow link
 * the frame's code would take longer than the review's own.
 */
@Component({
  selector: 'sv-member-entry',
  template: `
    @let shown = content();
    @if (shown === 'screen') {
      <div>
        <main><ui-view /></main>
      </div>
    } @else {
      <ng-container [ngComponentOutlet]="shown" />
    }
  `,
  styles: `
    div {
      container: page / inline-size;
    }

    main {
      display: flex;
      flex-direction: column;
      height: 100dvh;
      padding-inline: var(--sv-safe-left) var(--sv-safe-right);
      padding-bottom: var(--sv-safe-bottom);
      overflow: auto;
      background: var(--sv-backdrop);
    }
  `,
  imports: [NgComponentOutlet, UIView],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MemberEntry {
  private readonly screen = inject(CurrentScreen);
  private readonly view = inject(ChangeDetectorRef);
  protected readonly content = signal(this.contentNow());

  constructor() {
    const changes = inject(TransitionService);
    const within = { retained: 'member' };
    const stops = [
      changes.onSuccess(within, () => this.clear(), { priority: screenChangeOrder.frame }),
      changes.onSuccess(within, () => this.content.set(this.contentNow()), { priority: -1 }),
    ];
    inject(DestroyRef).onDestroy(() => stops.forEach((stop) => stop()));
  }

  /** The router would build the new screen where the old one was, and a screen fails without its frame. */
  private clear(): void {
    if (this.content() === this.contentNow()) return;
    this.content.set(null);
    this.view.detectChanges();
  }

  private contentNow(): Type<unknown> | 'screen' | null {
    return this.screen.isPublic() ? 'screen' : frame;
  }
}
