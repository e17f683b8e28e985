import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { changedNames, withPartners } from '@/common/Forms/changedFields';
import type { SaveSteps } from '@/common/Forms/screenSave';
import { UnclearFields } from '@/common/Forms/unclearFields';
import type { SaveResult } from '@/common/Requests/saveResult';
import { AreaService, roomCacheSets } from '@/domain/Bids/Areas/areaService';
import { areaIdOf, BidAreas, roomTableOf } from '@/domain/Bids/Areas/bidAreas';
import { RoomLists } from '@/domain/Bids/Areas/roomLists';
import { SiteCopies } from '@/domain/Bids/Areas/siteCopies';
import { catalogueIds, type BidArea, type RoomMeasurement } from '@/domain/Bids/Records/bidArea';
import { areasOf, measureOf } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { draftOf, roomOf, type RoomDraft, type RoomKind } from './roomDraft';
import { problemOf, type RoomRules } from './roomRules';
import type { Units } from './units';

/** Reads and writes what an area of the open bid holds, be it rooms or stairwells. Provided by the screen. */
@Injectable()
export class RoomAccess {
  private readonly shell = inject(BidShell);
  private readonly areas = inject(BidAreas);
  private readonly service = inject(AreaService);
  private readonly lists = inject(RoomLists);
  private readonly siteCopies = inject(SiteCopies);
  private readonly modals = inject(ModalService);

  private readonly trade = this.shell.trade;
  private readonly bidId = this.shell.bid().id;
  private readonly unclear = new UnclearFields();
  readonly isJanitorial = measureOf(this.trade).isJanitorial;
  readonly roomKey = areasOf(this.trade).roomKey;

  kindOf(area: BidArea | undefined): RoomKind {
    if (area?.area__id === catalogueIds.stairwells) return 'stairwells';
    if (this.isJanitorial) return 'densityRooms';
    return areasOf(this.trade).kind === 'layout' ? 'layoutRooms' : 'rooms';
  }

  list(area: BidArea): Promise<RoomMeasurement[]> {
    return this.kindOf(area) === 'stairwells'
      ? this.lists.getStairwells(this.bidId)
      : this.lists.getRooms(this.trade, areaIdOf(this.trade, area));
  }

  /** A room that waits in the queue has no key yet, so a change would make a second one. Tells the user so. */
  mayEdit(room: RoomMeasurement): boolean {
    if (!room[this.roomKey]) this.modals.openErrorModal('This room can be changed once it has been sent.');
    return !!room[this.roomKey];
  }

  /** Tells the user what is missing. */
  isComplete(draft: RoomDraft, area: BidArea, rules: RoomRules): boolean {
    const problem = problemOf(draft, this.kindOf(area), rules);
    if (problem) this.modals.openErrorModal(problem);
    return !problem;
  }

  /** A new entry of the measurement form, as it stands. Gives its key. */
  add(area: BidArea, entry: RoomMeasurement): Promise<SaveResult<string>> {
    return this.kindOf(area) === 'stairwells'
      ? this.service.saveStairs({ stairInfo: entry }, { shown: {} })
      : this.service.addMeasurementToRoom({ ...roomTableOf(this.trade), measurementInfo: entry });
  }

  /** Changes a stored room. What nobody typed over stays as it is by now, and exact however it was shown. */
  async change(area: BidArea, room: RoomMeasurement, draft: RoomDraft, units: Units): Promise<SaveResult> {
    const [kind, key] = [this.kindOf(area), room[this.roomKey]];
    const [now, before] = [draft, draftOf(room, kind, units)].map((each) => roomOf(each, kind, units));
    const changed = [...changedNames(now, before), ...this.unclear.of(key)];
    if (!changed.length) return { outcome: 'saved', data: undefined };
    const changes = withPartners(now, changed, [['length', 'width', 'sqft']]);
    return this.unclear.follow(
      key,
      changes,
      this.save(area, { [this.roomKey]: key, ...changes }, now.description),
    );
  }

  /** Creates the room when it has no key. Of a stored one it takes the key and what was changed; a notice needs its name. */
  save(area: BidArea, room: RoomMeasurement, name?: string): Promise<SaveResult> {
    const areaid = areaIdOf(this.trade, area);
    if (this.kindOf(area) !== 'stairwells') return this.areas.saveRoom(this.trade, areaid, room, name);
    const links = { areaid, reportid: this.bidId };
    return this.service.saveStairs(
      { stairInfo: { ...room, ...links } },
      { shown: { stairInfo: links }, asked: { reportId: this.bidId } },
      name,
    );
  }

  /** The steps of a delete up to the write, for `ScreenSave`. */
  deletion(area: BidArea, room: RoomMeasurement): SaveSteps<unknown> {
    const key = room[this.roomKey] ?? '';
    return {
      busyText: 'Deleting',
      failureText: 'The room could not be deleted. Please try again.',
      check: () => this.modals.openOkCancelModal('Delete Room?').result,
      write: () =>
        this.kindOf(area) === 'stairwells'
          ? this.service.deleteStairs({ roomid: key })
          : this.areas.deleteRoom(this.trade, key),
      afterWrite: this.dropSiteCache,
    };
  }

  /** Follows every write. */
  readonly dropSiteCache = async (): Promise<void> => {
    if (this.isJanitorial) await this.siteCopies.drop(this.bidId, roomCacheSets);
  };
}
