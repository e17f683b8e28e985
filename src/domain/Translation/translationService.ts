import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { Id } from '@/common/Requests/resource';
import type { SaveResult } from '@/common/Requests/saveResult';
import { AppEvents } from '@/common/Utils/appEvents';
import { NetworkService } from '@/common/Utils/networkService';
import { pause } from '@/common/Utils/pause';
import type { Language } from '@/wiring/sessionUser';
import { frequencyLabel } from './frequencyLabel';
import { languageName, supportedLanguage } from './languages';
import { LanguageServer, type DetectedLanguage } from './languageServer';

type Text = string | null | undefined;

/** In ms. People wait for both answers when they save, and can do without them. */
const patience = 4_000;

/** What is saved beside a text that people typed. */
export interface SavedTranslation {
  detectedLang: Language;
  translatedEnglish: string;
}

/** What saves a record: any Resource. */
export interface RecordService<T> {
  create(record: Partial<T>): Promise<SaveResult<T>>;
  save(id: Id, record: Partial<T>): Promise<SaveResult<T>>;
}

/** The texts of a record as they were before the edit; without one, the language is found out anew. */
export type PreviousTexts<T> = { [field in keyof T & string]?: Text };

export interface TranslationKeys {
  text: string;
  language: string;
  english: string;
  /** Where the text goes in the reader's language. */
  target: string;
  /** Flags of the screen: some texts were translated, and whether the reader wants them as they were written. */
  translateFlag?: string;
  originalFlag?: string;
}

/**
 * Lets people who write English, Spanish and French work on the same records. A text F that somebody typed is
 * saved with its language (F + "Lang") and an English copy (F + "En"), and shown as F + "Translated".
 */
@Injectable({ providedIn: 'root' })
export class TranslationService {
  private readonly languages = inject(LanguageServer);
  private readonly user = inject(SignedInUser);
  private readonly network = inject(NetworkService);
  private readonly events = inject(AppEvents);

  getSupportedLang(detected: string): Language | '' {
    return supportedLanguage(detected) ?? '';
  }

  getFullLangName(language: string): string | undefined {
    return languageName(language);
  }

  async translate(text: string, from: string | null | undefined, to: Language): Promise<string> {
    return text && this.languages.translate(text, from, to);
  }

  /** Fails when the text is in the wanted language already. */
  async translateIfNeeded(
    text: Text,
    from: string | null | undefined,
    to: Language,
    english?: Text,
  ): Promise<string> {
    if (from === to) throw new Error('No translation is needed');
    if (!text) return '';
    return to === 'en' && english ? english : this.translate(text, from, to);
  }

  async detectLanguage(text: string): Promise<DetectedLanguage[]> {
    return text ? this.languages.detect(text) : [{ LanguageCode: 'en', Score: 0 }];
  }

  /** The first language of the answer that the app speaks, else English. */
  async detectMainLanguage(text: string): Promise<Language> {
    const detected = await this.detectLanguage(text);
    return detected.map(({ LanguageCode }) => supportedLanguage(LanguageCode)).find(Boolean) ?? 'en';
  }

  /** Never fails, nor takes long: what can't be found out is taken for English. */
  async translateForSave(text: Text, previous?: Text): Promise<SavedTranslation> {
    const saved: SavedTranslation = { detectedLang: 'en', translatedEnglish: text ?? '' };
    if (!text || text === previous) return saved;
    await Promise.race([this.findOut(text, saved), pause(patience)]);
    // What comes later is too late.
    return { ...saved };
  }

  private async findOut(text: string, saved: SavedTranslation): Promise<void> {
    try {
      saved.detectedLang = await this.detectMainLanguage(text);
      if (saved.detectedLang !== 'en') {
        saved.translatedEnglish = await this.translateIfNeeded(text, saved.detectedLang, 'en');
      }
    } catch {
      // The save itself goes ahead with what is known.
    }
  }

  /**
   * Writes the language and the English copy of each listed text into the record. A text that hasn't changed
   * keeps what was found out about it.
   */
  async addTranslations<T extends object>(record: T, previousTexts: PreviousTexts<T>): Promise<void> {
    const texts = Object.entries<Text>(previousTexts as Record<string, Text>);
    await Promise.all(
      texts.map(async ([field, previous]) => {
        const text = record[field as keyof T] as Text;
        if (previous != null && text === previous) return;
        const { detectedLang, translatedEnglish } = await this.translateForSave(text);
        Object.assign(record, { [`${field}Lang`]: detectedLang, [`${field}En`]: translatedEnglish });
      }),
    );
  }

  /** Saves the record with its translations. Without a connection they follow when the change is sent. */
  async translateAndSave<T extends { id?: Id | null }, R = T>(
    record: T,
    service: RecordService<T>,
    previousTexts: PreviousTexts<T>,
    saveInstead?: (record: T) => Promise<SaveResult<R>>,
  ): Promise<SaveResult<T | R>> {
    if (!this.network.isOfflineApp()) await this.addTranslations(record, previousTexts);
    if (saveInstead) return saveInstead(record);
    return record.id ? service.save(record.id, record) : service.create(record);
  }

  translateFrequency<Label extends Text>(
    label: Label,
    language: Language | null | undefined,
  ): Label | string {
    return label && language ? frequencyLabel(label, language) : label;
  }

  /**
   * Puts each record's text into the reader's language, one after another. The screen hears of it once, with the
   * first text that was translated. Never fails: a record that can't be translated shows its text as written.
   * `onRecord` is called after each, to show it while the next is still on its way.
   */
  async translateArray(
    records: readonly object[],
    keys: TranslationKeys,
    onRecord?: () => void,
  ): Promise<void> {
    const reader = this.user.find()?.language ?? 'en';
    let isAnnounced = false;
    for (const record of records as Record<string, Text>[]) {
      const text = record[keys.text];
      try {
        record[keys.target] = await this.translateIfNeeded(
          text,
          record[keys.language],
          reader,
          record[keys.english],
        );
        if (!isAnnounced) this.announce(keys);
        isAnnounced = true;
      } catch {
        record[keys.target] = text;
      }
      onRecord?.();
    }
  }

  readonly ticketAreas = this.list('areadesc', 'areaTranslate', 'areasOriginalLang');
  readonly ticketWorktypes = this.list('worktype_desc', 'workTaskTranslate', 'workOriginalLang');
  readonly ticketJanTasks = this.list('taskdesc', 'workTaskTranslate', 'workOriginalLang');
  readonly ticketTasks = this.list('task_desc', 'workTaskTranslate', 'workOriginalLang');
  readonly ticketNotes = this.list('comment', 'commentTranslate', 'notesOriginalLang');
  readonly inspTicketAreas = this.list('areadesc', 'inspectTranslate', 'inspOriginalLang');
  readonly inspTicketInspectAreas = this.list('name', 'inspectTranslate', 'inspOriginalLang');
  readonly inspTicketInspectItems = this.list(
    'itemDescription',
    'inspectionTranslate',
    'inspItemOriginalLang',
  );
  readonly inspTicketInspectRatings = this.list('ratingName', 'inspectionTranslate', 'inspItemOriginalLang');
  readonly inspTicketInspectComments = this.list('comment', 'inspectionTranslate', 'inspItemOriginalLang');
  readonly checklistAreasOriginal = this.list(
    'originalName',
    'areaTranslate',
    'areasOriginalLang',
    'nameTranslated',
  );
  readonly checklistAreasCustom = this.list(
    'customName',
    'areaTranslate',
    'areasOriginalLang',
    'nameTranslated',
  );
  readonly checklistAreasNotes = this.list('notes', 'noteTranslate', 'notesOriginalLang');
  readonly checklistTasks = this.list('taskDesc', 'taskTranslate', 'taskOriginalLang');

  private list(text: string, translateFlag: string, originalFlag: string, target = `${text}Translated`) {
    const keys = { text, language: `${text}Lang`, english: `${text}En`, target, translateFlag, originalFlag };
    return (records: readonly object[], onRecord?: () => void) =>
      this.translateArray(records, keys, onRecord);
  }

  private announce({ translateFlag, originalFlag }: TranslationKeys): void {
    if (translateFlag && originalFlag) {
      this.events.emit('translationTrigger', { [translateFlag]: true, [originalFlag]: false });
    }
  }
}
