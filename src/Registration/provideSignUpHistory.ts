import { inject, provideAppInitializer } from '@angular/core';
import { HistoryService } from '@/common/Navigation/historyService';
import { StoredHistory } from '@/common/Navigation/storedHistory';

const nowhere: Pick<StoredHistory, 'read' | 'write'> = { read: () => [], write: () => undefined };

/**
 * The back history, recorded from the first page on and in memory only: the pages' parameters hold the password, and the
 * stored history is the app's, whose screens this bundle doesn't have.
 */
export function provideSignUpHistory() {
  return [
    { provide: StoredHistory, useValue: nowhere },
    provideAppInitializer(() => void inject(HistoryService)),
  ];
}
