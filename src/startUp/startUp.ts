import { effect, inject, Injectable, Injector, type EffectCleanupRegisterFn } from '@angular/core';
import { UrlService } from '@uirouter/angular';
import { LogoutService } from '@/common/Account/logoutService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { HistoryService } from '@/common/Navigation/historyService';
import { PageBackground } from '@/common/Navigation/pageBackground';
import { BrowserService } from '@/common/Utils/browserService';
import { isPhone } from '@/device/platform';
import { OfflineDatabaseService } from '@/offline/offlineDatabaseService';
import { AfterSignIn } from './afterSignIn';
import { Connection } from './connection';
import { limitSources } from './limitSources';
import { guardDoubleTaps } from './guardDoubleTaps';
import { guardLinks } from './guardLinks';
import { ScreenAfterReload } from './screenAfterReload';
import { ScreenChanges } from './screenChanges';

/** The way from an empty page to the first screen. Whatever can wait comes after it. */
@Injectable({ providedIn: 'root' })
export class StartUp {
  private readonly injector = inject(Injector);
  private readonly urls = inject(UrlService);
  private readonly screens = inject(ScreenChanges);
  private readonly reloaded = inject(ScreenAfterReload);
  private readonly connection = inject(Connection);
  private readonly afterSignIn = inject(AfterSignIn);
  private readonly background = inject(PageBackground);
  private readonly browser = inject(BrowserService);
  private readonly user = inject(SignedInUser);
  private readonly logouts = inject(LogoutService);
  private readonly database = inject(OfflineDatabaseService);

  /** Made here, since it records from the first screen on. */
  protected readonly history = inject(HistoryService);

  run(): void {
    this.openDatabases();
    limitSources(document);
    guardLinks(document);
    guardDoubleTaps(document);
    this.screens.watch();
    this.reloaded.giveParameters();
    this.afterSignIn.listen();
    this.followBackground();
    // Every start of the phone app passes through the login screen.
    if (isPhone()) this.urls.url('/login?app=Y', true);
    void this.goOn();
  }

  /** The first screen waits for both. They take about as long as its code, so they begin with that. */
  private openDatabases(): void {
    if (!this.browser.isMobileApp() || !this.user.find()) return;
    void this.logouts.restoreAfterKill();
    this.database.open().catch(() => undefined);
  }

  private async goOn(): Promise<void> {
    await Promise.all([this.connection.watch(), this.screens.firstScreen()]);
    const { DeviceShell } = await import('./deviceShell');
    this.injector.get(DeviceShell).start();
  }

  private followBackground(): void {
    const page = document.body.classList;
    const follow = (onCleanup: EffectCleanupRegisterFn) => {
      const name = this.background.svBackgroundClass();
      page.add(name);
      onCleanup(() => page.remove(name));
    };
    effect(follow, { injector: this.injector });
  }
}
