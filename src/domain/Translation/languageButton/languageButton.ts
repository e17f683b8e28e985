import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Icon } from '@/common/Widgets/icon/icon';
import type { ShownLanguage } from '../listTranslations';

/** Switches a list between its translation and the texts as written. Shows nothing while there is no translation. */
@Component({
  selector: 'sv-language-button',
  template: `@if (language().canTranslate()) {
    <button type="button" matButton (click)="language().toggle()">
      <sv-icon name="translate" />
      {{ language().isTranslated() ? 'Original' : 'Translate' }}
    </button>
  }`,
  styles: ':host { display: contents; } sv-icon { vertical-align: middle; }',
  imports: [Icon, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LanguageButton {
  readonly language = input.required<ShownLanguage>();
}
