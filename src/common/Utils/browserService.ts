import { inject, Injectable } from '@angular/core';
import { desktopAppConst, mobileAppConst } from '@/wiring/storageKeys';
import { LocalStorageService } from './localStorageService';

/** Tells the three run modes apart: phone app, phone-size web site, desktop web site. */
@Injectable({ providedIn: 'root' })
export class BrowserService {
  private readonly storage = inject(LocalStorageService);

  isMobileApp(): boolean {
    return this.storage.get(mobileAppConst) === 'Y' && this.storage.get(desktopAppConst) !== 'Y';
  }

  isMobile(): boolean {
    return this.isMobileApp() || location.href.includes('Mobile/#/');
  }
}
