/*
 * Opens a room for editing and keeps two states of it: `room` as last saved and `draft` with the
 * user's changes. `save` passes both to `access.change`, so `room` may move on only when a save
 * has not failed.
 */
import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { RoomAccess } from '@/Member/Bids/Bid/Measuring/roomAccess';
import { draftOf, roomOf } from '@/Member/Bids/Bid/Measuring/roomDraft';
import { Units } from '@/Member/Bids/Bid/Measuring/units';
import { BidShell } from '@/Member/Bids/Bid/bidShell';
import { moduleLookupConst } from '@/wiring/tradeTable';
import type { Form } from './forms';

const feet = new Units(false);

/** The editor of a room of a carpet bid. */
export async function openRoom(id: string, areaId: string): Promise<Form | undefined> {
  const shell = { trade: moduleLookupConst.carpet, bid: () => ({ id: '504' }) };
  const screen = createEnvironmentInjector(
    [RoomAccess, { provide: BidShell, useValue: shell }],
    TestBed.inject(EnvironmentInjector),
  );
  const access = screen.get(RoomAccess);
  const area = { id: areaId };
  let room = (await access.list(area)).find((each) => each.id === id);
  // The area's list doesn't have this room, so there is no form to open.
  if (!room) return undefined;
  let draft = draftOf(room, 'rooms', feet);
  return {
    shown: () => ({ ...draft, qty: String(draft.qty) }),
    change: (fields) => (draft = { ...draft, ...fields }),
    save: async () => {
      const result = await access.change(area, room!, draft, feet);
      // The next save starts from these values. After a failure the old ones stay, and the draft
      // is kept for another try.
      if (result.outcome !== 'failed') room = { ...room, ...roomOf(draft, 'rooms', feet) };
      return result;
    },
  };
}
