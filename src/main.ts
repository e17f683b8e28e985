import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { importProvidersFrom, provideBrowserGlobalErrorListeners } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { UIRouterModule } from '@uirouter/angular';
import { App } from './app';
import { configureRouter } from './wiring/states/configureRouter';
import { replyCheckStep } from './common/Account/Steps/replyCheckStep';
import { tokenStep } from './common/Account/Steps/tokenStep';
import { provideStartUp } from './startUp/provideStartUp';
import { states } from './wiring/states/states';

bootstrapApplication(App, {
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideHttpClient(withInterceptors([replyCheckStep, tokenStep])),
    importProvidersFrom(UIRouterModule.forRoot({ states, useHash: true, config: configureRouter })),
    provideStartUp(),
  ],
}).catch((error: unknown) => console.error(error));
