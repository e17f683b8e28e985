/*
 * Checks that counts on the items form and the panes form stay right when a sync ends and the form
 * reads its list again. `CountServer` keeps one count and one set of lines, answers reads from
 * them and lets writes change them. With `hold` a test parks a chosen request, so that a tap, a
 * sync event and a reply overlap in a fixed order. Each test starts the app through `open`, which
 * also makes a new server. The later tests do the same for a floor's first lines, the optional
 * item and the question how to enter the panes.
 */
import { HttpResponse, type HttpRequest } from '@angular/common/http';
import {
  createEnvironmentInjector,
  EnvironmentInjector,
  signal,
  type Provider,
  type Type,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { UIRouterGlobals } from '@uirouter/angular';
import { ScreenSave, type SaveSteps } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { AppEvents } from '@/common/Utils/appEvents';
import { openTestSql } from '@/device/testing/openTestSql';
import { countOf } from '@/domain/Bids/Areas/itemCount';
import { linesOf } from '@/domain/Bids/Panes/paneRules';
import { FakeServer, setSignal, startApp } from '@/offline/testing/fakePhone';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { BidDialogs } from '@/domain/Bids/Dialogs/bidDialogs';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { FormItems } from '../Form/formItems';
import { ExpressChooser } from '../modals/areaExpressModal/expressChooser';
import { PanesController } from '../Panes/panes';
import { PanesStore } from '../Panes/panesStore';
import { BidShell } from '../bidShell';
import { AreasFormStore } from '../Form/areasFormStore';
import { FormItemsStore } from '../Form/formItemsStore';
import { PanesFormStore } from '../Panes/Form/panesFormStore';

/** Has one item and the lines of one floor, each counted 8 times. */
class CountServer extends FakeServer {
  /**
   * One number for both forms: it is the item's quantity and the screens of each line, so a save
   * by either form ends up here.
   */
  count = 8;
  lines: object[] = [{ id: '1', report_floor_id: '3', windowtype_id: '1' }];
  /**
   * Holds that still wait for their request, oldest first. Each serves one request.
   */
  private readonly held: { part: string; arrived: () => void; released: Promise<void> }[] = [];

  /** Keeps back the reply to the next such request, which is made up by then. */
  hold(part: string) {
    // A promise runs its executor at once, so both placeholders are replaced before they are
    // handed out.
    let [arrived, release] = [() => {}, () => {}];
    const arrival = new Promise<void>((resolve) => (arrived = resolve));
    this.held.push({ part, arrived, released: new Promise((resolve) => (release = resolve)) });
    return { arrival, release };
  }

  /**
   * A read is composed before the wait, a write is applied after it. So a held list reply carries
   * the count of its arrival, and a held save leaves the count alone until it is released.
   */
  override async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    const { url } = request;
    const reply = /\/get/.test(url) ? this.read(url) : undefined;
    const at = this.held.findIndex(({ part }) => url.includes(part));
    // Taken out as it is matched: a second request with the same part passes, or meets the next
    // hold.
    const [held] = at < 0 ? [] : this.held.splice(at, 1);
    held?.arrived();
    await held?.released;
    if (reply) return reply;
    const { qty, value, paneInfo } = JSON.parse(String(request.body)) as Record<string, object>;
    // A body with `paneInfo` makes a line, numbered from the lines there are. Other writes set the
    // count, and leave it as it is when they have neither `qty` nor `value`.
    if (paneInfo) this.lines.push({ id: String(this.lines.length + 1), ...paneInfo });
    else this.count = Number(qty ?? value ?? this.count);
    return super.answer(request);
  }

  private read(url: string): HttpResponse<string> {
    const answers: Record<string, object[]> = {
      getItems_byAreaid: [{ id: '1', userqty: this.count }],
      getNewItems_byItemId: [{ itemid: '5', itemdesc: 'Fan' }],
      getFloors: [{ id: '3', floorName: '1st' }],
      getFloorServiceTypesForBid: this.lines.map((line) => ({ ...line, screens: this.count })),
    };
    // The last part of the URL picks the list. An action without an entry gets an empty one.
    const data = answers[url.split('/').at(-1)!] ?? [];
    return new HttpResponse({ url, body: JSON.stringify({ data }) });
  }
}

let server: CountServer;
/**
 * One signal for the whole file, which `open` does not make anew. The test of the optional item
 * moves it to area 2, and the tests after it start from there.
 */
const selectedArea = signal({ u_a2b__id: '1', area__id: '6' });

function open<Store>(store: Type<Store>, ...more: Provider[]): Store {
  server = new CountServer();
  startApp(openTestSql(), server, {
    providers: [
      store,
      { provide: AreasFormStore, useValue: { selectedArea, areaTotal: () => 100 } },
      { provide: BidShell, useValue: shell },
      { provide: UIRouterGlobals, useValue: { params: {} } },
      { provide: ScreenSave, useValue: { run } },
      ...more,
    ],
  });
  setSignal(server, true);
  return TestBed.inject(store);
}

/**
 * Declared below `open`, which works because `open` is first called when the tests run and the
 * whole module has been evaluated.
 */
const shell = {
  trade: moduleLookupConst.window,
  bid: () => ({ id: '501' }),
  update: () => undefined,
  checkExists: () => undefined,
};
/**
 * Runs just the write and the leaving. Other steps, such as a check, are passed over.
 */
const run = async ({ write, leave }: SaveSteps<unknown>) => {
  await write();
  await leave?.(undefined);
};

function openItems() {
  const store = open(FormItemsStore);
  const item = () => store.items().at(0);
  return {
    load: store.load,
    // Undefined until the list has been read, so waiting for 8 also waits for the load.
    shown: () => item() && countOf(item()!),
    tap: () => store.updateCount(item()!, 1),
    list: 'getItems',
    save: 'saveQuantity',
  };
}

function openPanes() {
  const store = open(PanesFormStore);
  const line = () => linesOf(store.floors.value() ?? []).at(0);
  return {
    load: store.floors,
    shown: () => line() && Number(line()!.screens),
    // Not awaited, since its save may be on hold while the test goes on.
    tap: () => void store.updateCount('1', 'screens', 1),
    list: 'getFloorServiceTypes',
    save: 'saveCount',
  };
}

const endSync = (event: 'syncComplete' | 'quietSyncComplete' = 'syncComplete') =>
  TestBed.inject(AppEvents).emit(event);
/**
 * For checks that nothing changes: `vi.waitFor` would pass at once there, before a wrong change
 * had time to show.
 */
const aMoment = () => new Promise((resolve) => setTimeout(resolve, 20));

describe.each([
  ['items', openItems],
  ['panes', openPanes],
])('the count of %s', (_, openForm) => {
  it.each(['syncComplete', 'quietSyncComplete'] as const)(
    'goes on from what a colleague has made it: %s',
    async (event) => {
      const form = openForm();
      await vi.waitFor(() => expect(form.shown()).toBe(8));
      server.count = 12;
      endSync(event);
      await vi.waitFor(() => expect(form.shown()).toBe(12));
      // Counting on from the old 8 would save 9 here instead of 13.
      form.tap();
      await vi.waitFor(() => expect(server.count).toBe(13));
    },
  );

  it.each(['before the list is read again', 'while it is'])('keeps a tap %s', async (when) => {
    const form = openForm();
    await vi.waitFor(() => expect(form.shown()).toBe(8));
    // Set before the tap, or the save could already have passed.
    const save = server.hold(form.save);
    if (when === 'before the list is read again') {
      form.tap();
      await save.arrival;
      endSync();
    } else {
      const list = server.hold(form.list);
      endSync();
      // The reply is made up with 8 by now, so it is older than the tap that follows.
      await list.arrival;
      form.tap();
      await save.arrival;
      list.release();
    }
    await aMoment();
    // The save is still held, so a list read by now says 8. The tap has to stay on top of it.
    expect(form.shown()).toBe(9);
    save.release();
    await vi.waitFor(() => expect(form.load.busy()).toBe(false));
    expect([form.shown(), server.count]).toEqual([9, 9]);
  });
});

it('makes the first lines of a floor once, though a sync ends meanwhile', async () => {
  const store = open(PanesFormStore);
  // Emptied before anything is awaited, so that the first read already finds a floor without
  // lines.
  server.lines = [];
  const save = server.hold('savePaneCount');
  await save.arrival;
  endSync();
  await aMoment();
  save.release();
  await vi.waitFor(() => expect(store.floors.state()).toBe('filled'));
  endSync();
  await vi.waitFor(() => expect(store.floors.busy()).toBe(false));
  // One round makes three lines. A second round, begun after either sync, would add to them.
  expect(server.lines).toHaveLength(3);
});

it.each(['getFloorServiceTypes', 'savePaneCount'])(
  'makes them once, though the form is left during %s and opened again',
  async (request) => {
    // Only starts the app. `PanesFormStore` gets an injector of its own below, and destroying that
    // is how the form is left.
    open(FormItemsStore);
    server.lines = [];
    const openForm = () => createEnvironmentInjector([PanesFormStore], TestBed.inject(EnvironmentInjector));
    // One hold for each form. When no second request comes, releasing its hold changes nothing.
    const held = [server.hold(request), server.hold(request)];
    const first = openForm();
    first.get(PanesFormStore);
    await held[0].arrival;
    first.destroy();
    // Opened while the first form's request is still out, so both forms could find the floor empty
    // and fill it.
    const { floors } = openForm().get(PanesFormStore);
    await aMoment();
    for (const { release } of held) release();
    await vi.waitFor(() => expect(floors.state()).toBe('filled'));
    await aMoment();
    expect([server.lines.length, linesOf(floors.value()!).length]).toEqual([3, 3]);
  },
);

it('keeps an optional item that is chosen and not added yet, but not for another area', async () => {
  open(FormItemsStore);
  const screen = TestBed.createComponent(FormItems);
  await screen.whenStable();
  const button = () => (screen.nativeElement as HTMLElement).querySelector<HTMLElement>('.svSelectButton')!;
  // Throws while the button is not there yet, and is then tried again.
  await vi.waitFor(() => button().click());
  await screen.whenStable();
  // Looked up in the whole document, as the options need not be inside the component's element.
  document.querySelector<HTMLElement>('[role=option]')!.click();
  await screen.whenStable();
  endSync();
  await aMoment();
  await screen.whenStable();
  expect(button().textContent).toContain('Fan');

  selectedArea.set({ u_a2b__id: '2', area__id: '6' });
  await TestBed.inject(FormItemsStore).changeArea();
  await screen.whenStable();
  expect(button().textContent).toContain('Optional item...');
});

it('asks once how to enter the panes, and again when all were removed', async () => {
  const chooser = { open: vi.fn() };
  open(
    PanesStore,
    MemberFrame,
    { provide: HistoryService, useValue: { setCurrentParam: () => undefined } },
    { provide: ExpressChooser, useValue: chooser },
    { provide: BidDialogs, useValue: { openOptionsMenu: async () => 'remove' } },
  );
  // With nothing counted the question comes up. Set in the same turn as `open`, before the first
  // read is answered.
  server.count = 0;
  const screen = TestBed.createComponent(PanesController);
  await vi.waitFor(() => expect(chooser.open).toHaveBeenCalledTimes(1));
  endSync();
  await aMoment();
  await screen.whenStable();
  expect(chooser.open).toHaveBeenCalledTimes(1);
  // Leads to the options menu, which answers `remove` at once here.
  const [goTo] = (screen.nativeElement as HTMLElement).querySelectorAll('button');
  goTo.click();
  await vi.waitFor(() => expect(chooser.open).toHaveBeenCalledTimes(2));
});

it('offers to enter the panes anew as soon as their counts are on show', async () => {
  const store = open(PanesStore);
  // Never released: entering anew must be on offer while this reply is still out.
  server.hold('getCounts_forRecord');
  await vi.waitFor(() => expect(store.floors.state()).toBe('filled'));
  expect(store.canReenter()).toBe(true);
});
