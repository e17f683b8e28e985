/*
 * Checks that a photo left unsaved by a closed app survives while the server answers its author
 * with 403. Each case keeps one photo, opens the app three times under the refusal, then once as
 * another user and once more as the author. The phone's database, files and server outlast each
 * start, so a later start finds what an earlier one has left. The list of messages outlasts them
 * too, which shows that the user is told once and not at each start.
 */
import { importProvidersFrom } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { UIRouterModule } from '@uirouter/angular';
import { LoginService } from '@/common/Account/loginService';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { ModalService } from '@/common/Dialogs/modalService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { DeviceFiles } from '@/device/deviceFiles';
import { openTestSql } from '@/device/testing/openTestSql';
import { SyncService } from '@/domain/Sync/syncService';
import { startPhone, user, type Row } from '@/domain/Sync/testing/recordPhone';
import { TicketServer } from '@/domain/Tickets/offline/testing/ticketPhone';
import { userConst } from '@/wiring/storageKeys';
import type { ChecklistData } from '../imageScreens';
import { PhotoRecovery } from './photoRecovery';
import { UnsavedPhotos, type PhotoTarget } from './unsavedPhotos';

/** Has a customer, and a blueprint of a checklist that can be copied into a ticket. */
class OfficeServer extends TicketServer {
  /**
   * A field of the base class can't be reached through `super`, so the ticket tables come from a
   * second instance.
   */
  override readonly tables: Record<string, Row[]> = {
    ...new TicketServer().tables,
    Customer: [{ id: '12' }],
    ChecklistAreasToChecklist: [],
    ChecklistImagesToChecklistArea: [],
  };

  protected override act(action: string, table: string, body: Row): unknown {
    // The copy of the blueprint is checklist 31 with area 51, so a photo taken for area 4 has to
    // arrive under "51/".
    if (action === 'copyChecklist') return [{ id: '31' }];
    if (action === 'getChecklistByUserId') return [{ id: '31', ticketId: '5' }];
    if (action === 'getChecklistAreaToChecklistCopy') return [{ id: '51' }];
    return super.act(action, table, body);
  }
}

const harbor = { type: 'Customers', id: '12' } as const;
const ticket = { type: 'Tickets', id: '5', entryKey: 'visit' } as const;
const typeData = { checklist: { id: '3' }, area: { id: '4' }, ticketId: '5' } as ChecklistData;
const blueprint = { type: 'Checklists', id: '4', typeData, entryKey: 'visit' } as const;

function newPhone() {
  const [sql, server, files] = [openTestSql(), new OfficeServer(), new DeviceFiles()];
  const told: string[] = [];
  const modals = {
    openSaveModal: vi.fn(),
    openNotificationModal: vi.fn(),
    openSyncModal: () => new DialogHandle(),
    openErrorModal: (text: string) => {
      told.push(text);
      // Closed at once, as if the user had dismissed it, so that code waiting for the dialog goes
      // on.
      const dialog = new DialogHandle<void>();
      dialog.close();
      return dialog;
    },
    openMessage: (_: string, { message }: { message: string }) => (
      told.push(message),
      { result: Promise.resolve(0) }
    ),
  };
  const providers = [
    importProvidersFrom(UIRouterModule.forRoot({ useHash: true })),
    { provide: DeviceFiles, useValue: files },
    { provide: ModalService, useValue: modals },
  ];
  return {
    server,
    told,
    /** Opens the app, which signs in by itself and syncs. Gives how often the session was ended. */
    async start(userAccessId = user.userAccessId): Promise<number> {
      const { forceLogout } = startPhone(sql, server, new Map(), { providers });
      // The user has to be stored before the sign-in is announced, and decides whose unsaved
      // photos are found.
      TestBed.inject(LocalStorageService).set(userConst, { ...user, userAccessId });
      TestBed.inject(LoginService).setLoggedIn(true);
      const photos = await TestBed.inject(UnsavedPhotos).find();
      await Promise.all([
        TestBed.inject(PhotoRecovery).recover(photos),
        TestBed.inject(SyncService).sync(true),
      ]);
      // The recovery runs beside the first sync and may store its photos too late for it, so a
      // second one follows.
      await TestBed.inject(SyncService).sync();
      return forceLogout.mock.calls.length;
    },
  };
}

// `void` matters: Vitest would take a returned function, such as this spy, for a clean-up and call
// it after the test.
beforeEach(() => void vi.spyOn(console, 'warn').mockImplementation(() => undefined));

it.each<{ target: PhotoTarget; refused: string; place: string }>([
  { target: harbor, refused: 'POST saveImage.php', place: '12/12' },
  { target: harbor, refused: 'POST Customer/12', place: '12/12' },
  { target: ticket, refused: 'POST saveImage.php', place: '5/' },
  { target: ticket, refused: 'POST TicketHistory', place: '5/' },
  { target: blueprint, refused: 'POST Checklist/copyChecklist', place: '51/' },
])(
  'keeps a photo of $target.type whose author may no longer add it ($refused), and the session',
  async ({ target, refused, place }) => {
    const phone = newPhone();
    const { server, told } = phone;
    await phone.start();
    await TestBed.inject(UnsavedPhotos).keep(target, 'left');
    server.mishap = (call) => (call === refused ? 403 : undefined);
    for (let starts = 0; starts < 3; starts++) {
      expect(await phone.start()).toBe(0);
      // The message may come after the start has ended. As `told` is never emptied, a repeat in
      // the second or third start would make two entries and fail.
      await vi.waitFor(() =>
        expect(told).toEqual([expect.stringContaining('You are not allowed to do this')]),
      );
    }

    server.mishap = () => undefined;
    const arrived = () =>
      [...server.pictures].filter(([name]) => name.startsWith(place)).map(([, data]) => data);
    // Where only the row was refused, the picture itself may have arrived before. Without this it
    // would count as sent by the starts below.
    server.pictures.clear();
    // Another user on the same phone must neither send the photo nor use it up, as the author's
    // next start still has to find it.
    await phone.start('8');
    expect(arrived()).toEqual([]);
    await phone.start();
    expect(arrived()).toEqual(['left']);
    expect(await TestBed.inject(UnsavedPhotos).find()).toEqual([]);
    expect(told).toHaveLength(1);
  },
);
