import { sameText } from '@/common/Utils/sameText';
import { catalogueIds } from '@/domain/Bids/Records/bidArea';
import type { FloorCheck } from '@/domain/Bids/Work/workLists';
import type { WorkPlace } from '@/domain/Bids/Work/workPlace';
import { worktypesOf } from '@/wiring/tradeTable';

const neverMeasured = [catalogueIds.otherRequirements, catalogueIds.residentialOtherRequirements];

/** Measured, but without the kind of floor that the trade cleans. */
export const lacksFloor = (check?: FloorCheck) => !!check && check.measured > 0 && check.floor === 0;

/** Why there is no work to do in a building or an area, if that is so. */
export function workNotice(
  { trade, catalogueArea }: Pick<WorkPlace, 'trade' | 'catalogueArea'>,
  worktypeCount: number,
  check?: FloorCheck,
): string | undefined {
  if (lacksFloor(check)) return worktypesOf(trade).floor?.missingText;
  if (neverMeasured.some((id) => sameText(id, catalogueArea))) return undefined;
  return (check ? check.measured : worktypeCount) === 0 ? 'No measurements entered' : undefined;
}
