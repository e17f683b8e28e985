/*
 * Shows the zoom widget with two kinds of content: a picture that its styles stretch to the
 * widget's full size, and five sections laid out at a page width of 840. The check boxes in the
 * sections show whether controls still react inside the widget.
 */
import { Component, signal } from '@angular/core';
import { MatCheckbox } from '@angular/material/checkbox';
import { PinchZoom } from '@/common/Widgets/pinchZoom/pinchZoom';

/** A picture that fills the widget, and a document of fixed width. */
@Component({
  template: `
    <sv-pinch-zoom
      class="svBlackBackground"
      label="Photo"
      (next)="photo.set(photo() + 1)"
      (previous)="photo.set(photo() - 1)"
    >
      <img src="icon.svg" alt="The app's icon" />
    </sv-pinch-zoom>
    <output>Photo {{ photo() }}</output>
    <sv-pinch-zoom label="Proposal" [pageWidth]="840">
      @for (number of [1, 2, 3, 4, 5]; track number) {
        <section class="svCard">
          <h2>Page {{ number }}</h2>
          <p>Empty all waste baskets, vacuum the carpets and mop the hard floors, five nights a week.</p>
          <mat-checkbox>Break after page {{ number }}</mat-checkbox>
        </section>
      }
    </sv-pinch-zoom>
  `,
  styles: `
    img {
      display: block;
      width: 100%;
      height: 100%;
      object-fit: contain;
    }
    output {
      text-align: center;
    }
    section {
      height: 600px;
      margin: var(--sv-space-4);
    }
  `,
  imports: [MatCheckbox, PinchZoom],
})
export class PinchZoomPage {
  /**
   * `next` and `previous` change only this number, from 1 to 2 and back; the picture stays the
   * same, so the output is what shows that an event arrived.
   */
  protected readonly photo = signal(1);
}
