/*
 * Feeds a start state and a series of connection changes through a fake device and counts the
 * syncs. With wifi, then none, then cellular, the flag goes from true to false to true, and that
 * last step is the one sync.
 */
import { TestBed } from '@angular/core/testing';
import { DeviceNetwork, type ConnectionType } from '@/device/deviceNetwork';
import { SyncService } from '@/domain/Sync/syncService';
import { Connection } from './connection';

it.each<[string, ConnectionType, ConnectionType[], number]>([
  ['once when the signal comes back', 'wifi', ['none', 'cellular'], 1],
  ['once after a start without a signal', 'none', ['cellular'], 1],
  ['not when only the kind of connection changes', 'wifi', ['cellular', 'wifi'], 0],
])('syncs %s', async (_rule, atStart, changes, times) => {
  let change!: (type: ConnectionType) => void;
  const device = {
    connectionType: async () => atStart,
    onChange: (callback: typeof change) => (change = callback),
  };
  const sync = vi.fn(async () => undefined);
  TestBed.configureTestingModule({
    providers: [
      { provide: DeviceNetwork, useValue: device },
      { provide: SyncService, useValue: { sync } },
    ],
  });
  // `watch` registers the callback before it first awaits, so `change` is set once this resolves.
  await TestBed.inject(Connection).watch();
  changes.forEach(change);
  // The sync sits behind the same dynamic import; awaiting it and one more microtask lets the call
  // happen before the count.
  await import('@/domain/Sync/syncService');
  await Promise.resolve();
  expect(sync).toHaveBeenCalledTimes(times);
});
