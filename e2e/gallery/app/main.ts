/*
 * Starts an Angular app that gives each entry of `pages` a router state of its own, reached by a
 * hash URL. The contents page at `/` lists the same keys as links, and a URL that matches no state
 * leads back to it.
 */
import { provideHttpClient } from '@angular/common/http';
import { Component, importProvidersFrom } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { UIRouterModule, UIView } from '@uirouter/angular';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { screen } from '@/wiring/states/screen';
import { pages } from './pages';

@Component({ selector: 'sv-gallery', template: '<ui-view />', imports: [UIView], providers: [MemberFrame] })
class Gallery {}

@Component({
  template: `
    <div class="svPage">
      <nav class="svRows">
        @for (name of names; track name) {
          <a class="svRow" href="#/{{ name }}">{{ name }}</a>
        }
      </nav>
    </div>
  `,
})
class Contents {
  protected readonly names = Object.keys(pages);
}

/**
 * The entry `choices` becomes a state with the URL `/choices`, which is what the link `#/choices`
 * asks for.
 */
const states = [
  { name: 'contents', url: '/', component: Contents },
  ...Object.entries(pages).map(([name, load]) => ({ name, ...screen(`/${name}`, load) })),
];

bootstrapApplication(Gallery, {
  providers: [
    provideHttpClient(),
    importProvidersFrom(UIRouterModule.forRoot({ states, useHash: true, otherwise: '/' })),
  ],
}).catch((error: unknown) => console.error(error));
