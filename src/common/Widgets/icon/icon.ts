import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { icons, type IconName } from './icons';

/** A glyph by name. It is hidden from screen readers, so its button needs a label. */
@Component({
  selector: 'sv-icon',
  template: '',
  host: { 'aria-hidden': 'true', '[innerHTML]': 'drawing()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Icon {
  readonly name = input.required<IconName>();

  private readonly sanitizer = inject(DomSanitizer);
  // Safe: these are our own bundled SVG files, never user data.
  protected readonly drawing = computed(() => this.sanitizer.bypassSecurityTrustHtml(icons[this.name()]));
}
