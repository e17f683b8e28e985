import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { importProvidersFrom, provideBrowserGlobalErrorListeners } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { UIRouterModule } from '@uirouter/angular';
import { App } from './app';
import { states } from './wiring/states/states';

bootstrapApplication(App, {
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideHttpClient(withInterceptors([])),
    importProvidersFrom(UIRouterModule.forRoot({ states, useHash: true })),
  ],
}).catch((error: unknown) => console.error(error));
