import { Injectable, signal, type Signal } from '@angular/core';

export type BackgroundClass = 'svDefaultBackground' | 'svBlueBackground' | 'svBlackBackground';

/** The background of the whole page. It goes back to the default before each new screen starts. */
@Injectable({ providedIn: 'root' })
export class PageBackground {
  readonly svBackgroundClass = signal<BackgroundClass>('svDefaultBackground');
  /** How the frame's header looks, which says null while it is hidden. Null where there is no frame. */
  readonly header = signal<Signal<'dark' | 'light' | null> | null>(null);
}
