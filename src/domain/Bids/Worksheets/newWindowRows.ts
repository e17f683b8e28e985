import type { GutterLine, ProposalFloor } from '../Records/priceRows';
import { countedKinds } from './floorCounts';

// A window bid has one of these rows for each floor, or for each cleaning type on it. The first price makes them all.

export const gutterKey = ({ floor }: Partial<GutterLine>): string => String(floor);
export const proposalFloorKey = ({ floor, cleaningtype_id }: Partial<ProposalFloor>): string =>
  `${floor}-${cleaningtype_id}`;

const noPrice = '.00';

// Before anything was entered in them.
export const newGutter: Omit<GutterLine, 'report_id' | 'floor'> = {
  accessibility: 3,
  gutter: 0,
  gutter_range: noPrice,
  gutter_price: noPrice,
};
export const newProposalFloor: Partial<ProposalFloor> = Object.fromEntries(
  countedKinds.flatMap((kind) => [
    [kind, 0],
    [`${kind}_range`, noPrice],
    [`${kind}_price`, noPrice],
  ]),
);
