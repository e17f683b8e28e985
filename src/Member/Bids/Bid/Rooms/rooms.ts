/*
 * Lists the rooms of the area that the route hands over, and edits one of them at a time on the
 * same screen. One signal decides which of the two is on show: while it holds a room, the header
 * offers cancel and save, and otherwise it is the list's. A save or deletion leads back through a
 * reload of the rooms and the area's total, and a sync refreshes the same two. The rules of access
 * and the writing itself lie with RoomAccess.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { UIRouterGlobals } from '@uirouter/angular';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { NetworkService } from '@/common/Utils/networkService';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { areaIdOf, BidAreas } from '@/domain/Bids/Areas/bidAreas';
import { BidRecords } from '@/domain/Bids/bidRecords';
import type { BidArea, RoomMeasurement } from '@/domain/Bids/Records/bidArea';
import type { Numeric } from '@/domain/Bids/Records/wire';
import { BidShell } from '../bidShell';
import { afterSync } from '../Measuring/afterSync';
import { BigFigure } from '../Measuring/bigFigure';
import { RoomAccess } from '../Measuring/roomAccess';
import { draftOf, newDraft, roomOf } from '../Measuring/roomDraft';
import { RoomEditor } from '../Measuring/roomEditor';
import { firstNameOf, roomTotal, sumOf, toTenth } from '../Measuring/roomFigures';
import { RoomList } from '../Measuring/roomList';
import { roomsScreenRules } from '../Measuring/roomRules';
import { figure, injectUnits } from '../Measuring/units';
import { editHeader, listHeader } from '../Measuring/viewHeaders';

/** The rooms of one area or layout, or the stairwells of a janitorial bid. */
@Component({
  selector: 'sv-rooms',
  templateUrl: './rooms.html',
  styleUrl: './rooms.scss',
  imports: [BigFigure, Icon, MatButton, PageState, RoomEditor, RoomList],
  providers: [RoomAccess],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RoomsController {
  private readonly shell = inject(BidShell);
  private readonly access = inject(RoomAccess);
  private readonly areas = inject(BidAreas);
  private readonly records = inject(BidRecords);
  private readonly saving = inject(ScreenSave);
  private readonly network = inject(NetworkService);

  /**
   * The area comes as a route parameter and is read once, so the fields below, which are built
   * from it, must stay in this order.
   */
  private readonly area = inject(UIRouterGlobals).params['areaInfo'] as BidArea & { total?: Numeric | null };
  protected readonly kind = this.access.kindOf(this.area);
  protected readonly rules = roomsScreenRules;
  protected readonly units = injectUnits();

  protected readonly rooms = new PageLoad(() => this.loadRooms());
  /** The room in the editor; one without a key is new. */
  protected readonly edited = signal<RoomMeasurement | undefined>(undefined);
  /**
   * Tells a change from an addition: the empty object of a new room has no key, so it counts as
   * not stored.
   */
  protected readonly isStored = computed(() => !!this.edited()?.[this.access.roomKey]);
  protected readonly draft = signal(this.newDraft());

  /** Unset where the server's figure is out of reach: offline it would lack what waits in the queue. */
  private readonly serverTotal = signal(this.network.isOfflineApp() ? undefined : this.area.total);
  /**
   * Stairwells and an empty list have no total. Otherwise the server's figure comes first, and the
   * sum of the rooms replaces it when it is null or undefined. Rooms of 100.2 and 50.5 give 150.7,
   * rounded to 151 before the units are applied, just as the server's figure is rounded when it is
   * read.
   */
  protected readonly total = computed(() => {
    const rooms = this.rooms.value() ?? [];
    if (!rooms.length || this.kind === 'stairwells') return undefined;
    return this.units.shown(this.serverTotal() ?? Math.round(sumOf(rooms, roomTotal))).toFixed(1);
  });

  constructor() {
    const frame = inject(MemberFrame);
    const title = firstNameOf(this.area);
    const actions = { cancel: () => this.edited.set(undefined), save: () => this.saveRoom() };
    // Runs again each time the edited room is set or cleared, so nothing else has to switch the
    // header.
    effect(() => frame.fill(this.edited() ? editHeader(title, actions) : listHeader(title)));
    // Its figures may be a colleague's by now, and a change of one side sends the other along.
    afterSync(() => void this.follow(this.rooms.readAgain()));
  }

  /**
   * A room that may not be edited is ignored without a message. Called without a room, it opens
   * the editor for a new one.
   */
  protected showEditRoom(room?: RoomMeasurement): void {
    if (room && !this.access.mayEdit(room)) return;
    // The draft is filled before the editor opens, so the editor never starts with the figures of
    // the room before.
    this.draft.set(room ? draftOf(room, this.kind, this.units) : this.newDraft());
    // The empty object is truthy, which opens the editor, yet has no key, which makes the save an
    // addition.
    this.edited.set(room ?? {});
  }

  /**
   * The draft is checked as it stands in the user's units; the units are passed on when it is
   * turned into a room. Whether to change or add is decided at the time of writing, from the key
   * of the edited room.
   */
  protected saveRoom(): Promise<void> {
    const { access, area } = this;
    return this.saving.run({
      check: () => access.isComplete(this.draft(), area, this.rules),
      write: async () =>
        this.isStored()
          ? access.change(area, this.edited()!, this.draft(), this.units)
          : access.save(area, await this.newRoom()),
      afterWrite: access.dropSiteCache,
      leave: () => this.showList(),
    });
  }

  /**
   * The access supplies the steps of the deletion; this screen adds only what follows, the same
   * return to the list as after a save.
   */
  protected deleteRoom(room: RoomMeasurement): Promise<void> {
    return this.saving.run({ ...this.access.deletion(this.area, room), leave: () => this.showList() });
  }

  /**
   * Stairwells carry two more fields than other rooms: a density, "average" if the draft has none,
   * and the bid's frequency. The frequency has to be read first, which is why building a room is
   * asynchronous.
   */
  private async newRoom(): Promise<RoomMeasurement> {
    const room = roomOf(this.draft(), this.kind, this.units);
    if (this.kind !== 'stairwells') return room;
    const frequencyid = await this.records.readFrequency(this.shell.bid());
    return { ...room, density: this.draft().density ?? 'average', frequencyid };
  }

  private newDraft() {
    return newDraft(firstNameOf(this.area), 'carpet', this.kind);
  }

  private async loadRooms(): Promise<RoomMeasurement[]> {
    const rooms = await this.access.list(this.area);
    // Copies each room with its area as a number to one decimal, as the server may send it as
    // text.
    return rooms.map((room) => ({ ...room, sqft: toTenth(figure(room.sqft)) }));
  }

  private async showList(): Promise<void> {
    // The editor closes after the reload, so the list appears with the saved room already in it.
    await this.follow(this.rooms.reload());
    this.edited.set(undefined);
  }

  /** Keeps the total in step with the rooms. */
  private async follow(rooms: Promise<void>): Promise<void> {
    // Both requests run side by side, and the total is set once both are done. A total that can't
    // be read becomes undefined, which makes the screen add up the rooms instead of keeping an
    // outdated figure.
    const [total] = await Promise.all([this.readTotal().catch(() => undefined), rooms]);
    this.serverTotal.set(total);
  }

  private async readTotal(): Promise<number | undefined> {
    // Offline the sum of the rooms is used, as they are what the device knows.
    if (this.network.isOfflineApp()) return undefined;
    const { trade, bid } = this.shell;
    return Math.round(await this.areas.getAreaTotal(trade, bid().id, areaIdOf(trade, this.area)));
  }
}
