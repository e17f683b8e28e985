/*
 * Plays a video in an iframe inside a dialog. The dialog's opener hands over the URL as dialog
 * data, and the button closes the dialog through its handle.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';

/** Plays the introduction. Its URL is trusted, so it must be a setting and never come from outside. */
@Component({
  selector: 'sv-video-box',
  template: `
    <button type="button" class="svSignInLink" aria-label="Close" (click)="handle.close()">X</button>
    <iframe
      id="video"
      title="Introduction"
      width="854"
      height="480"
      scrolling="no"
      allow="autoplay; encrypted-media"
      allowfullscreen
      [src]="url"
    ></iframe>
  `,
  styles: `
    :host {
      display: block;
    }

    button {
      min-width: var(--sv-touch);
      margin-left: auto;
    }

    iframe {
      display: block;
      width: 100%;
      height: auto;
      aspect-ratio: 854 / 480;
      border: 0;
      border-radius: var(--sv-radius);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VideoBoxController {
  /**
   * The template calls close() on it directly, so it can't be private.
   */
  protected readonly handle = inject<DialogHandle>(DialogHandle);
  /**
   * Angular throws when a plain string is bound to an iframe's src, hence the wrapping. The cast
   * isn't checked at run time: an opener has to pass an object with a url. It is read once, so a
   * later change to that object has no effect.
   */
  protected readonly url = inject(DomSanitizer).bypassSecurityTrustResourceUrl(
    (inject(DIALOG_DATA) as { url: string }).url,
  );
}
