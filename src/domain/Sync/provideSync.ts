import { inject, Injector, type Provider } from '@angular/core';
import { PREPARE_REPLAY, type PrepareReplay } from '@/offline/prepareReplay';

/** Tells the offline engine what it needs of the subjects. Their code is fetched when it is first asked for. */
export function provideSync(): Provider {
  return { provide: PREPARE_REPLAY, useFactory: translateTypedTexts };
}

function translateTypedTexts(): PrepareReplay {
  const injector = inject(Injector);
  return async (url, body) => {
    const { ReplayPreparations } = await import('@/domain/Translation/replayPreparations');
    return injector.get(ReplayPreparations).prepare(url, body);
  };
}
