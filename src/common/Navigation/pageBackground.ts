import { Injectable, signal, type Signal } from '@angular/core';

export type BackgroundClass = 'svDefaultBackground' | 'svBlueBackground' | 'svBlackBackground';

/** The background of the whole page. It goes back to the default before each new screen starts. */
@Injectable({ providedIn: 'root' })
export class PageBackground {
  readonly svBackgroundClass = signal<BackgroundClass>('svDefaultBackground');
  /** How the header looks that lies over it; null while it is hidden, and where there is none. */
  readonly header = signal<Signal<'dark' | 'light' | null> | null>(null);
}
