// The web site's sign-up: a bundle of its own, served beside the app, which carries none of it.
import { provideHttpClient } from '@angular/common/http';
import {
  importProvidersFrom,
  provideAppInitializer,
  provideBrowserGlobalErrorListeners,
} from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { UIRouterModule } from '@uirouter/angular';
import { App } from './app';
import { provideSignUpHistory } from './Registration/provideSignUpHistory';
import { limitSources } from './startUp/limitSources';
import { offerNewStart, removeStartPicture } from './startUp/startPicture';
import { configureSignUpRouter, signUpStates } from './wiring/states/registration';

bootstrapApplication(App, {
  providers: [
    provideBrowserGlobalErrorListeners(),
    // None of the app's request steps: nobody is signed in, and nothing is kept for later.
    provideHttpClient(),
    importProvidersFrom(
      UIRouterModule.forRoot({ states: signUpStates, useHash: true, config: configureSignUpRouter }),
    ),
    provideSignUpHistory(),
    provideAppInitializer(() => limitSources(document)),
  ],
}).then(removeStartPicture, (error: unknown) => {
  console.error(error);
  offerNewStart();
});
