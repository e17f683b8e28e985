import { computed, DestroyRef, inject, Injectable, signal, type Signal } from '@angular/core';
import { afterPaint } from '@/common/Utils/afterPaint';
import { AppEvents } from '@/common/Utils/appEvents';
import { TranslationService } from './translationService';

type ListName = {
  [Name in keyof TranslationService]: TranslationService[Name] extends (
    rows: readonly object[],
  ) => Promise<void>
    ? Name
    : never;
}[keyof TranslationService];

/** One screen's choice between the reader's language and the texts as they were written. */
export class ShownLanguage {
  private readonly wantsOriginal = signal(false);
  readonly isTranslated = computed(() => this.canTranslate() && !this.wantsOriginal());

  constructor(
    readonly canTranslate: Signal<boolean>,
    private readonly progress: Signal<unknown>,
  ) {}

  toggle(): void {
    this.wantsOriginal.update((now) => !now);
  }

  /** Whether any of these has a translation to switch to. */
  isOfferedFor<Row extends object>(rows: readonly Row[], field: keyof Row & string): boolean {
    this.progress();
    const isTranslated = (texts: Record<string, unknown>) =>
      !!texts[`${field}Translated`] && texts[`${field}Translated`] !== texts[field];
    return this.canTranslate() && rows.some((row) => isTranslated(row as Record<string, unknown>));
  }

  text<Row extends object>(row: Row, field: keyof Row & string): string {
    // Translations are written into the rows, so a view has to be told when more have come.
    this.progress();
    const texts = row as Record<string, string | null | undefined>;
    return (this.isTranslated() ? texts[`${field}Translated`] : undefined) ?? texts[field] ?? '';
  }
}

/** The translations of the lists of one record. Provided by the screen that holds its tabs. */
@Injectable()
export class ListTranslations {
  private readonly translations = inject(TranslationService);
  private readonly flags = signal<Record<string, boolean>>({});
  private readonly progress = signal(0);
  private isTelling = false;

  constructor() {
    const setFlags = (flags: Record<string, boolean>) => this.flags.update((now) => ({ ...now, ...flags }));
    inject(AppEvents).on('translationTrigger', setFlags, inject(DestroyRef));
  }

  /** In the background: each row is shown as written until its translation has come. */
  translate(list: ListName, rows: readonly object[]): void {
    void this.translations[list](rows, () => void this.tell());
  }

  /** `flag` is the one that `TranslationService` raises for the lists on show, such as "commentTranslate". */
  shownLanguage(flag: string): ShownLanguage {
    return new ShownLanguage(
      computed(() => !!this.flags()[flag]),
      this.progress,
    );
  }

  /** Once a frame at most: translations that the phone has come by the hundred. */
  private async tell(): Promise<void> {
    if (this.isTelling) return;
    this.isTelling = true;
    await afterPaint();
    this.isTelling = false;
    this.progress.update((count) => count + 1);
  }
}
