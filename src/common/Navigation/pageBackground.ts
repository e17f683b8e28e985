import { Injectable, signal } from '@angular/core';

export type BackgroundClass = 'svDefaultBackground' | 'svBlueBackground' | 'svBlackBackground';

/** The background of the whole page. It goes back to the default before each new screen starts. */
@Injectable({ providedIn: 'root' })
export class PageBackground {
  readonly svBackgroundClass = signal<BackgroundClass>('svDefaultBackground');
}
