import { NgComponentOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  effect,
  inject,
  signal,
  type Type,
} from '@angular/core';
import { TransitionService, UIView } from '@uirouter/angular';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { screenChangeOrder } from '@/common/Navigation/screenChangeOrder';

let frame: Type<unknown> | undefined;

export async function loadFrame(): Promise<Type<unknown>> {
  return (frame ??= (await import('./member')).MemberCtrl);
}

/**
 * A signed-in screen in its frame; or the review that a customer opens from an e-mail, which has none: on a slow link
 * the frame's code would take longer than the review's own.
 */
@Component({
  selector: 'sv-member-entry',
  template: `
    @if (isPublic()) {
      <div>
        <main><ui-view /></main>
      </div>
    } @else {
      <ng-container [ngComponentOutlet]="frame()" />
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
  protected readonly isPublic = signal(this.screen.isPublic());
  protected readonly frame = signal(frame ?? null);

  constructor() {
    const follow = () => this.isPublic.set(this.screen.isPublic());
    const priority = screenChangeOrder.frame;
    const stop = inject(TransitionService).onSuccess({ retained: 'member' }, follow, { priority });
    inject(DestroyRef).onDestroy(() => stop());
    // Only whoever comes from a mailed review hasn't fetched it on the way here.
    effect(() => {
      if (!this.isPublic() && !this.frame()) void loadFrame().then((loaded) => this.frame.set(loaded));
    });
  }
}
