import { Injectable, signal } from '@angular/core';

/** The one drop-down whose list is open, in a dialog or on the screen under it. */
@Injectable({ providedIn: 'root' })
export class OpenSelect {
  readonly current = signal<object | undefined>(undefined);
}
