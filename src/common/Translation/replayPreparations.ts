import { inject, Injector, type Provider } from '@angular/core';
import { REPLAY_PREPARATIONS, type ReplayPreparation } from '@/offline/requestReplay';
import { api } from '@/wiring/settings';

/** Changes made without a connection whose text nobody could translate then. */
const typedOffline = [
  { address: `${api}/Janitorial/InspectionInspect/`, rest: /^[1-9]/, field: 'name' },
  { address: `${api}/Janitorial/InspectionInspectToItem/saveComment`, rest: /^$/, field: 'comment' },
];

/** A text that takes this long shows a service in trouble. The queue then goes on without it for a while. */
const patience = 8_000;
const pauseAfterTrouble = 60_000;

function translateBeforeReplay(): ReplayPreparation[] {
  const injector = inject(Injector);
  let askAgainAt = 0;

  async function addTranslation(body: Record<string, unknown>, field: string) {
    const started = Date.now();
    if (started < askAgainAt) return { ...body, [`${field}Lang`]: 'en', [`${field}En`]: body[field] };
    const { TranslationService } = await import('./translationService');
    const translated = { ...body };
    await injector.get(TranslationService).addTranslations(translated, { [field]: undefined });
    if (Date.now() - started >= patience) askAgainAt = Date.now() + pauseAfterTrouble;
    return translated;
  }

  return typedOffline.map(({ address, rest, field }) => ({
    applies: (url) => url.startsWith(address) && rest.test(url.slice(address.length)),
    // A save may change other fields only.
    prepare: async (body) => (body[field] === undefined ? body : addTranslation(body, field)),
  }));
}

export const provideReplayPreparations = (): Provider => ({
  provide: REPLAY_PREPARATIONS,
  useFactory: translateBeforeReplay,
});
