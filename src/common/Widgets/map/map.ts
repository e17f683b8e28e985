import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  effect,
  type ElementRef,
  input,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { linkStyleSheet } from '@/common/Utils/linkStyleSheet';
import type { MapContents } from './mapContents';

/** A place on a map, filling the height that its parent gives it: `<sv-map [contents]="place" label="Check-in" />` */
@Component({
  selector: 'sv-map',
  template: `
    <div #canvas class="canvas" role="img" [attr.aria-label]="label()"></div>
    @if (hasFailed()) {
      <p role="alert">The map could not be loaded</p>
    }
  `,
  styleUrl: './map.scss',
  // The library draws the markers and labels.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SvMap {
  readonly contents = input.required<MapContents>();
  /** For screen readers, to whom a map says nothing. */
  readonly label = input.required<string>();
  /** Can't be moved or zoomed. */
  readonly still = input(false, { transform: booleanAttribute });

  private readonly canvas = viewChild.required<ElementRef<HTMLElement>>('canvas');
  protected readonly hasFailed = signal(false);

  constructor() {
    effect((onCleanup) => {
      const { nativeElement } = this.canvas();
      const [contents, still] = [this.contents(), this.still()];
      let remove: (() => void) | undefined;
      let isGone = false;
      // The library measures what it draws, so its style sheet has to be there first.
      Promise.all([import('./drawMap'), linkStyleSheet('leaflet.css')]).then(
        ([{ drawMap }]) => {
          if (!isGone) remove = drawMap(nativeElement, contents, { still });
        },
        () => this.hasFailed.set(true),
      );
      onCleanup(() => {
        isGone = true;
        remove?.();
      });
    });
  }
}
