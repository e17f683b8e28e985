/*
 * Syncs a fixed load of offline work again and again, stopped at different steps, and checks that
 * the server ends up with the same contents. `workOffline` fills the phone once, `contentsOf`
 * reduces a server to comparable text, and `stopAtEachStep` gets the phone's data, a factory for
 * servers and the check.
 */
import { TestBed } from '@angular/core/testing';
import { dataOrThrow } from '@/common/Requests/saveResult';
import { openTestSql } from '@/device/testing/openTestSql';
import { setSignal } from '@/offline/testing/fakePhone';
import { startPhone } from '@/domain/Sync/testing/recordPhone';
import { stopAtEachStep, troubled } from '@/domain/Sync/testing/stoppedSync';
import { addPhotos, createTicket, newTicket, TicketServer } from './testing/ticketPhone';
import { TicketHistoryStore } from './ticketHistoryStore';
import { TicketOfflineDBService } from './ticketOfflineDBService';
import { TicketStore } from './ticketStore';
import { TicketSyncService } from './ticketSyncService';

/** Two new tickets, one of them completed, and work on one that the server has. */
async function workOffline(): Promise<void> {
  const [tickets, history] = [TestBed.inject(TicketStore), TestBed.inject(TicketHistoryStore)];
  const spill = await createTicket('Spill');
  await history.add(spill, { type: 'created' });
  await history.add(spill, { type: 'comment', comment: 'By the door' });
  await addPhotos(spill, 'a', 'b', 'c', 'd');
  await tickets.save(await createTicket('Leak'), { status: 'Completed' });
  const old = dataOrThrow(await tickets.save({ ...newTicket('Old'), id: '5' }, { status: 'Skipped' }));
  await history.add(old, { type: 'skipped' });
  // Entry 6 has been on the server from the start, so without a signal its removal waits for the
  // sync as well.
  await history.remove({ id: '6' });
  await addPhotos(old, 'e');
}

/** Each ticket with its entries, and the bytes of their pictures. */
function contentsOf({ tables, pictures }: TicketServer) {
  // The picture is looked up by the ticket of its entry and its own name. One that was stored
  // under another ticket joins as an empty string and fails the comparison.
  const photosOf = (entry: Record<string, unknown>) =>
    tables['TicketImage']
      .filter((image) => image['ticketHistoryId'] === entry['id'])
      .map((image) => pictures.get(`${String(entry['ticketId'])}/${String(image['name'])}`));
  const ticketOf = ({ id, name, status }: Record<string, unknown>) => {
    const entries = tables['TicketHistory'].filter((entry) => entry['ticketId'] === id);
    const lines = [
      ...entries.map((entry) => entry['comment'] ?? entry['type']),
      ...entries.flatMap(photosOf),
    ];
    return `${String(name)} ${String(status)}: ${lines.sort().join(', ')}`;
  };
  return [
    ...tables['Ticket'].map(ticketOf).sort(),
    tables['TicketHistory'].length,
    tables['TicketImage'].length,
  ];
}

it.each([
  ['a sound server', () => new TicketServer()],
  ['a server in trouble', () => troubled(new TicketServer())],
])(
  'gives %s each ticket, entry and photo once and closes a checklist, wherever the sync is stopped',
  async (_, newServer) => {
    vi.spyOn(console, 'warn').mockImplementation(() => undefined);
    const [sql, files] = [openTestSql(), new Map<string, string>()];
    // Serves only while the work is done, without a signal. The servers that are checked come from
    // `newServer`.
    const noServer = new TicketServer();
    startPhone(sql, noServer, files);
    setSignal(noServer, false);
    await workOffline();

    const check = async (server: TicketServer) => {
      expect(contentsOf(server)).toEqual([
        'Leak Completed: ',
        'Old Skipped: images added, picture e, skipped',
        'Spill Open: By the door, created, images added, picture a, picture b, picture c, picture d',
        5,
        5,
      ]);
      // Old has 1000 already. 1001 and 1002 with no gap show that no number was lost to a stop.
      expect(server.tables['Ticket'].map((ticket) => ticket['ticketNumber']).sort()).toEqual([
        '1000',
        '1001',
        '1002',
      ]);
      expect(server.tables['Checklist']).toMatchObject([{ isResults: '1' }]);
      // Spill was created first, so its local id is 1. `toEqual` passes over an undefined `local`
      // but not a filled one: the row must be gone, while the local id still leads to the server
      // id.
      const spill = server.tables['Ticket'].find(({ name }) => name === 'Spill');
      expect(await TestBed.inject(TicketOfflineDBService).findTicket({ localId: 1 })).toEqual({
        id: spill?.['id'],
      });
    };
    // The rows are three tickets, five new entries, one removal and five photos.
    const stops = await stopAtEachStep({ sql, files, uploader: TicketSyncService, newServer, check });
    // Each of the 14 rows is at least read, sent and removed, with a stop before and after each.
    expect(stops).toBeGreaterThan(14 * 6);
  },
  300_000,
);
