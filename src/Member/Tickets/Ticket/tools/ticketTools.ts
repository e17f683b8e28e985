/*
 * Passes the hosting tab's inputs to the template along with the injected ticket screen state, and
 * reports back to the tab through a single event.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Icon } from '@/common/Widgets/icon/icon';
import { LanguageButton } from '@/domain/Translation/languageButton/languageButton';
import type { ShownLanguage } from '@/domain/Translation/listTranslations';
import { TicketScreenState } from '../ticketScreenState';

/** The buttons above a tab's list: `<sv-ticket-tools note photo [language]="language" />` */
@Component({
  selector: 'sv-ticket-tools',
  templateUrl: './ticketTools.html',
  styleUrl: './ticketTools.scss',
  imports: [Icon, LanguageButton, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketTools {
  /**
   * The bare attribute arrives as an empty string, which booleanAttribute turns into true; the
   * text "false" gives false.
   */
  readonly note = input(false, { transform: booleanAttribute });
  readonly photo = input(false, { transform: booleanAttribute });
  /**
   * Undefined when the tab passes no language.
   */
  readonly language = input<ShownLanguage>();
  /** Before the note screen opens. */
  readonly addingNote = output<void>();

  protected readonly state = inject(TicketScreenState);
}
