import { computed, effect, inject, Injectable, Injector } from '@angular/core';
import { DrawerState } from '@/common/Frame/drawerState';
import { PageBackground } from '@/common/Navigation/pageBackground';
import { StatusBar } from '@/device/statusBar';

/** Keeps the phone's status bar readable on whatever the top of the page shows. */
@Injectable({ providedIn: 'root' })
export class StatusBarStyle {
  private readonly injector = inject(Injector);
  private readonly bar = inject(StatusBar);
  private readonly page = inject(PageBackground);
  private readonly drawer = inject(DrawerState);

  private readonly top = computed(() => {
    if (this.drawer.isOpen()) return 'light';
    const behind = this.page.svBackgroundClass() === 'svDefaultBackground' ? 'light' : 'dark';
    return this.page.header()?.() ?? behind;
  });

  follow(): void {
    const follow = () => void this.bar.suit(this.top()).catch(() => undefined);
    effect(follow, { injector: this.injector });
  }
}
