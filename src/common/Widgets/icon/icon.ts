import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { icons, type IconName } from './icons';

/** A glyph by name. It is decoration: whatever it stands on carries the label. */
@Component({
  selector: 'sv-icon',
  template: '',
  host: { 'aria-hidden': 'true', '[innerHTML]': 'drawing()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Icon {
  readonly name = input.required<IconName>();

  private readonly sanitizer = inject(DomSanitizer);
  // Our own bundled drawings, never data.
  protected readonly drawing = computed(() => this.sanitizer.bypassSecurityTrustHtml(icons[this.name()]));
}
