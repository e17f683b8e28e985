import { inject, Injector, type Provider } from '@angular/core';
import { PREPARE_REPLAY, type PrepareReplay } from '@/offline/prepareReplay';

/** Tells the offline engine what it needs of the subjects. Their code is fetched when it is first asked for. */
export function provideSync(): Provider {
  return { provide: PREPARE_REPLAY, useFactory: prepareReplay };
}

function prepareReplay(): PrepareReplay {
  const injector = inject(Injector);
  return async (url, body) => {
    const [{ ReplayPreparations }, { QueuedFrequencies }, { WorksheetLists }, { QueuedMoves }] =
      await Promise.all([
        import('@/domain/Translation/replayPreparations'),
        import('@/domain/Bids/Trades/queuedFrequencies'),
        import('@/domain/Bids/Worksheets/worksheetLists'),
        import('@/domain/FollowUps/queuedMoves'),
      ]);
    // Services that declare actions with `writeWhole` have to exist before the queue goes out. The first of these
    // needs all those of bids, the second that of follow-ups.
    injector.get(WorksheetLists);
    const finishMove = await injector.get(QueuedMoves).prepare(url, body);
    const translated = await injector.get(ReplayPreparations).prepare(url, body);
    const { body: whole, finish } = await injector.get(QueuedFrequencies).prepare(url, translated);
    return {
      body: whole,
      finish: async () => {
        await finishMove?.();
        await finish?.();
      },
    };
  };
}
