/*
 * Has Angular run the start-up work while the app initialises.
 */
import { inject, provideAppInitializer, type EnvironmentProviders } from '@angular/core';
import { StartUp } from './startUp';

export function provideStartUp(): EnvironmentProviders {
  return provideAppInitializer(() => inject(StartUp).run());
}
