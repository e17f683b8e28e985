import { inject, provideAppInitializer, type EnvironmentProviders } from '@angular/core';
import { isInsideSitePage } from '@/device/insideSitePage';
import { StartUp } from './startUp';

export function provideStartUp(): EnvironmentProviders {
  return provideAppInitializer(() => {
    if (isInsideSitePage()) return new Promise<void>(() => undefined);
    inject(StartUp).run();
    return undefined;
  });
}
