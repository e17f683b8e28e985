/*
 * Runs the translation service in an app with a test database, against a fake server that plays
 * the language services as well as the one that takes the saves. It follows texts from a single
 * save to whole records, changes completed when the offline queue is sent, and lists shown in the
 * reader's language. Tests steer the fake through its fields, then read `asked` for what reached
 * the language services and `arrived` for the bodies that were saved.
 */
import { HttpErrorResponse, HttpResponse, type HttpRequest } from '@angular/common/http';
import { computed } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AppEvents } from '@/common/Utils/appEvents';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { NetworkService } from '@/common/Utils/networkService';
import { openTestSql } from '@/device/testing/openTestSql';
import { provideSync } from '@/domain/Sync/provideSync';
import { FakeServer, sendQueue, startApp, write } from '@/offline/testing/fakePhone';
import type { Language, SessionUser } from '@/wiring/sessionUser';
import { secondaryApi } from '@/wiring/settings';
import { userConst } from '@/wiring/storageKeys';
import { ListTranslations } from './listTranslations';
import { TranslationService } from './translationService';

/** Answers every text in capitals, and finds out languages from the table below. */
class LanguageSite extends FakeServer {
  readonly asked: string[] = [];
  /**
   * The last part of a URL, 'detectLanguage' or 'toEnglish', whose requests fail as if the
   * connection were lost.
   */
  failing?: string;
  /**
   * The same, for requests that never settle, so that only the caller's own time limit can end the
   * wait.
   */
  hanging?: string;
  /**
   * How far the clock jumps before such a failure. It makes a failure slow without any real
   * waiting.
   */
  secondsToFail = 0;

  override async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    if (!request.url.startsWith(secondaryApi)) return super.answer(request);
    if (!this.reachable) throw new HttpErrorResponse({ status: 0, url: request.url });
    const { Text } = JSON.parse(String(request.body)) as { Text: string };
    const action = request.url.split('/').at(-1)!;
    // Noted after the check of the connection but before any failure, so requests that fail or
    // hang count as asked.
    this.asked.push(`${action} ${Text}`);
    if (action === this.hanging) return new Promise(() => undefined);
    if (action === this.failing) {
      if (this.secondsToFail) vi.setSystemTime(Date.now() + this.secondsToFail * 1000);
      throw new HttpErrorResponse({ status: 0, url: request.url });
    }
    const codes = detected[Text] ?? ['en'];
    // Each language gets the same score, so only the order of the codes can decide between them.
    const answer =
      action === 'detectLanguage'
        ? codes.map((LanguageCode) => ({ LanguageCode, Score: 0.5 }))
        : { message: Text.toUpperCase() };
    return new HttpResponse({ status: 200, url: request.url, body: JSON.stringify(answer) });
  }
}

const detected: Record<string, string[]> = {
  sucio: ['es', 'en'],
  sale: ['de', 'fr', 'en'],
  schmutzig: ['de'],
};

describe('translation', () => {
  const sql = openTestSql();
  let site: LanguageSite;
  let translations: TranslationService;

  beforeEach(async () => {
    site = new LanguageSite();
    startApp(sql, site, { providers: [provideSync()] });
    setOnline(true);
    translations = TestBed.inject(TranslationService);
    // Kept answers would otherwise pass from one test to the next, and `asked` would come out too
    // short.
    await sql.execute('DELETE FROM Requests').catch(() => undefined);
  });

  // The server and the app's idea of the connection have to change together, or the app would send
  // to a server that can't be reached.
  function setOnline(online: boolean): void {
    site.reachable = online;
    TestBed.inject(NetworkService).setOnline(online);
  }

  // The first detected language that the app speaks wins: 'sale' gives German, French and English,
  // and is saved as 'fr-CA'. German alone falls back to 'en', with the text itself as its English
  // copy.
  it.each([
    ['sucio', 'es-MX', 'SUCIO'],
    ['sale', 'fr-CA', 'SALE'],
    ['schmutzig', 'en', 'schmutzig'],
    ['', 'en', ''],
    [null, 'en', ''],
  ])('saves %j as %s with the English copy %j', async (text, detectedLang, translatedEnglish) => {
    expect(await translations.translateForSave(text)).toEqual({ detectedLang, translatedEnglish });
  });

  it('saves what is known when a service fails', async () => {
    site.failing = 'toEnglish';
    const saved = { detectedLang: 'es-MX', translatedEnglish: 'sucio' };
    expect(await translations.translateForSave('sucio')).toEqual(saved);
    // Goes on with another text, because the language of 'sucio' is kept by now and wouldn't be
    // asked for again.
    site.failing = 'detectLanguage';
    expect(await translations.translateForSave('sale')).toEqual({
      detectedLang: 'en',
      translatedEnglish: 'sale',
    });
  });

  it('saves what is known after four seconds with a service that hangs', async () => {
    site.hanging = 'toEnglish';
    // Has to come before the save, whose time limit is then set on the faked clock.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    const saving = translations.translateForSave('sucio');
    // The language must be known before time moves on, or the save would have no 'es-MX' to keep.
    await vi.waitFor(() => expect(site.asked).toContain('toEnglish sucio'));
    vi.advanceTimersByTime(4000);
    vi.useRealTimers();
    expect(await saving).toEqual({ detectedLang: 'es-MX', translatedEnglish: 'sucio' });
  });

  it('asks for the same thing once, and knows it without a connection', async () => {
    const saved = await translations.translateForSave('sucio');
    expect(await translations.translateForSave('sucio')).toEqual(saved);
    setOnline(false);
    expect(await translations.translateForSave('sucio')).toEqual(saved);
    // Three saves, one request of each kind: the second and third were served from the kept
    // answers.
    expect(site.asked).toEqual(['detectLanguage sucio', 'toEnglish sucio']);
  });

  describe('of a record', () => {
    // A function, since translations are written into the record itself. The expected value needs
    // a copy that no save has touched.
    const note = () => ({ id: '5', name: 'sucio', nameLang: 'es-MX', nameEn: 'Dirty', extra: 1 });
    const service = { create: vi.fn(), save: vi.fn() };

    // The third column is the text before the edit. The fake answers in capitals, so 'SUCIO' is a
    // fresh translation and 'Dirty' the copy that the record came with.
    it.each([
      ['a new text', true, 'limpio', { nameLang: 'es-MX', nameEn: 'SUCIO' }],
      ['an unchanged text', true, 'sucio', { nameLang: 'es-MX', nameEn: 'Dirty' }],
      ['a text typed offline', false, 'limpio', { nameLang: 'es-MX', nameEn: 'Dirty' }],
    ])('saves %s', async (_kind, online, before, companions) => {
      setOnline(online);
      const record = note();
      await translations.translateAndSave(record, service, { name: before });
      expect(service.save).toHaveBeenLastCalledWith('5', { ...note(), ...companions });
    });

    it('never relabels an unchanged text, even when the record comes without its language', async () => {
      // Had the save asked for the language, this failure would have labelled the Spanish text
      // 'en'.
      site.failing = 'detectLanguage';
      await translations.translateAndSave({ id: '5', name: 'sucio' }, service, { name: 'sucio' });
      expect(service.save).toHaveBeenLastCalledWith('5', { id: '5', name: 'sucio' });
    });

    // Only the right address with its text field is completed: a change of the score alone goes
    // out as it was, and so does 'getAll', which isn't an id. Companions that are null are filled
    // in.
    it.each([
      ['InspectionInspect/5', { name: 'sucio' }, { name: 'sucio', nameLang: 'es-MX', nameEn: 'SUCIO' }],
      ['InspectionInspect/5', { score: 3 }, { score: 3 }],
      [
        'InspectionInspectToItem/saveComment',
        { comment: 'sale' },
        { comment: 'sale', commentLang: 'fr-CA', commentEn: 'SALE' },
      ],
      [
        'ChecklistAreasToChecklist/5',
        { notes: 'sucio', notesLang: null, notesEn: null },
        { notes: 'sucio', notesLang: 'es-MX', notesEn: 'SUCIO' },
      ],
      ['InspectionInspect/getAll', { name: 'sucio' }, { name: 'sucio' }],
    ])('is made up for when %s %j is sent later', async (path, typed, sent) => {
      setOnline(false);
      expect(await write(`Janitorial/${path}`, typed)).toEqual({ outcome: 'queued' });
      setOnline(true);
      await sendQueue();
      expect(site.arrived.map((body) => JSON.parse(body) as unknown)).toEqual([sent]);
    });

    it('does not hold up what waits when its service hangs', async () => {
      setOnline(false);
      // The texts differ, so a kept answer can't be the reason why the second and third aren't
      // asked about.
      for (const id of [1, 2, 3]) await write(`Janitorial/InspectionInspect/${id}`, { name: `sucio ${id}` });
      setOnline(true);
      site.failing = 'detectLanguage';
      // Longer than the three seconds of patience in `ReplayPreparations`, so the first failure
      // starts its pause of a minute.
      site.secondsToFail = 4;
      // Only the date is faked. Timers stay real, so the queue can run on.
      vi.useFakeTimers({ toFake: ['Date'] });
      await sendQueue();
      vi.useRealTimers();
      expect(site.arrived).toHaveLength(3);
      // All three changes arrived, but the pause spared the other two their request.
      expect(site.asked).toEqual(['detectLanguage sucio 1']);
    });
  });

  it("puts a list into the reader's language and says so once", async () => {
    const storage = TestBed.inject(LocalStorageService);
    const read = async (language: Language) => {
      storage.set(userConst, { ...storage.get(userConst), language } as SessionUser);
      const notes = [
        { comment: 'sucio', commentLang: 'es-MX', commentEn: 'Dirty' },
        { comment: 'clean', commentLang: 'en', commentEn: 'clean' },
        { comment: 'late', commentLang: 'en', commentEn: 'late' },
      ];
      // Adds `commentTranslated` to the rows in place, which is why the result is read from the
      // same objects.
      await translations.ticketNotes(notes);
      return notes.map((note) => (note as { commentTranslated?: string }).commentTranslated);
    };
    const heard = vi.fn();
    TestBed.inject(AppEvents).on('translationTrigger', heard);
    expect(await read('es-MX')).toEqual(['sucio', 'CLEAN', 'LATE']);
    // One event for the whole list, not one for each row.
    expect(heard.mock.calls).toEqual([[{ commentTranslate: true, notesOriginalLang: false }]]);
    site.asked.length = 0;
    // English needs no service, because each row brings its own English copy.
    expect(await read('en')).toEqual(['Dirty', 'clean', 'late']);
    expect(site.asked).toEqual([]);
  });

  it('shows each text of a list while the next is being translated', async () => {
    const storage = TestBed.inject(LocalStorageService);
    storage.set(userConst, { ...storage.get(userConst), language: 'es-MX' } as SessionUser);
    const notes = ['clean', 'late', 'wet'].map((comment) => ({ comment, commentLang: 'en' }));
    // The class injects its services and isn't provided in the root, so it is made by hand within
    // an injection context.
    const lists = TestBed.runInInjectionContext(() => new ListTranslations());
    const language = lists.shownLanguage('commentTranslate');
    // The rows are plain objects that no signal watches. This is computed anew only because `text`
    // reads the progress signal.
    const shown = computed(() => notes.map((note) => language.text(note, 'comment')).join());
    const seen: string[] = [];
    const answer = site.answer.bind(site);
    // Each reply is held back until the list looks different from the last time. If the texts were
    // shown only at the end, the second request would wait in vain and the test would fail.
    vi.spyOn(site, 'answer').mockImplementation(async (request) => {
      // It is shown with the next frame, which a busy machine paints late.
      await vi.waitFor(() => expect(shown()).not.toBe(seen.at(-1)));
      seen.push(shown());
      return answer(request);
    });
    lists.translate('ticketNotes', notes);
    // `translate` returns nothing to await, so the end shows only in the texts.
    await vi.waitFor(() => expect(shown()).toBe('CLEAN,LATE,WET'));
    expect(seen).toEqual(['clean,late,wet', 'CLEAN,late,wet', 'CLEAN,LATE,wet']);
  });

  // The stored '1 day / wk' takes the table's spelling even in English. Without a language the
  // label stays as it is, and null stays null.
  it.each([
    ['1 day / wk', 'es-MX', '1 día/sem.'],
    ['1 day / wk', 'en', '1 day/wk.'],
    ['Semi-annual', 'fr-CA', 'Semestriel'],
    ['Twice per mo.', null, 'Twice per mo.'],
    ['Now and then', 'es-MX', 'Now and then'],
    [null, 'es-MX', null],
  ] as const)('calls the frequency %s in %s %s', (label, language, expected) => {
    expect(translations.translateFrequency(label, language)).toBe(expected);
  });
});
