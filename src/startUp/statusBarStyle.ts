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
    const header = this.page.header();
    // Before the sign-in every screen begins with the dark logo.
    if (!header) return 'dark';
    if (this.drawer.isOpen()) return 'light';
    return header() ?? (this.page.svBackgroundClass() === 'svDefaultBackground' ? 'light' : 'dark');
  });

  follow(): void {
    const follow = () => void this.bar.suit(this.top()).catch(() => undefined);
    effect(follow, { injector: this.injector });
  }
}
