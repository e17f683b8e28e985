import { ChangeDetectionStrategy, Component, computed, input, model, output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { Autofocus } from '@/common/Widgets/autofocus/autofocus';
import { LanguageButton } from '@/domain/Translation/languageButton/languageButton';
import type { ShownLanguage } from '@/domain/Translation/listTranslations';
import type { NamedArea } from '../../shownArea';

/** The note of an area, on the whole screen. A translation can only be read. */
@Component({
  selector: 'sv-area-note',
  templateUrl: './areaNote.html',
  styleUrl: './areaNote.scss',
  imports: [Autofocus, FormsModule, LanguageButton, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AreaNote {
  /** With the note as it is saved. */
  readonly area = input.required<NamedArea>();
  readonly text = model.required<string | undefined>();
  readonly language = input.required<ShownLanguage>();
  readonly mayWrite = input.required<boolean>();
  readonly remove = output<void>();

  /** The note of another area may have a translation, and this one none. */
  protected readonly hasTranslation = computed(() => this.language().isOfferedFor([this.area()], 'notes'));
  /** What somebody has begun to write stays on show, also when the translation comes only then. */
  private readonly isChanged = computed(() => this.text() !== (this.area().notes ?? ''));
  protected readonly isTranslated = computed(
    () => this.hasTranslation() && this.language().isTranslated() && !this.isChanged(),
  );
}
