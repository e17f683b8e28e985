/*
 * Starts the Angular app with standalone bootstrapping. The providers serve the whole app: HTTP
 * with its interceptors, the router, start-up, cached reads, sync and error handling. Nothing
 * starts when the page is found to be inside the site page.
 */
import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { ErrorHandler, importProvidersFrom, provideBrowserGlobalErrorListeners } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { UIRouterModule } from '@uirouter/angular';
import { App } from './app';
import { replyCheckStep } from './common/Account/Steps/replyCheckStep';
import { tokenStep } from './common/Account/Steps/tokenStep';
import { timeLimitStep } from './common/Requests/timeLimitStep';
import { wholeBodyStep } from './common/Requests/wholeBodyStep';
import { isInsideSitePage } from './device/insideSitePage';
import { provideSync } from './domain/Sync/provideSync';
import { provideRecordReads } from './offline/cachedLists';
import { responseInterceptor } from './offline/responseInterceptor';
import { AppErrorHandler } from './startUp/appErrorHandler';
import { provideStartUp } from './startUp/provideStartUp';
import { configureRouter } from './wiring/states/configureRouter';
import { states } from './wiring/states/states';

/**
 * A request passes the interceptors in the listed order, from replyCheckStep to timeLimitStep, so
 * moving one changes what it sees in both directions. AppErrorHandler replaces Angular's default
 * handler, and so also gets the uncaught browser errors that the global listeners pass on.
 */
const app = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    // A reply meets the last step first.
    provideHttpClient(
      withInterceptors([replyCheckStep, tokenStep, responseInterceptor, wholeBodyStep, timeLimitStep]),
    ),
    importProvidersFrom(UIRouterModule.forRoot({ states, useHash: true, config: configureRouter })),
    provideStartUp(),
    provideRecordReads(),
    provideSync(),
    { provide: ErrorHandler, useClass: AppErrorHandler },
  ],
};

// A page of the web site that leads back here is closed by the app around it, which goes on by itself.
if (!isInsideSitePage()) {
  // A failed start rejects this promise, and would be an unhandled rejection without the catch.
  bootstrapApplication(App, app).catch((error: unknown) => console.error(error));
}
