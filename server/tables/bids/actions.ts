import { actionsOf } from '../../api/actions.ts';
import type { Call } from '../../api/call.ts';
import { atGrantedPlace } from '../../rights/rules.ts';
import type { Row } from '../../store/table.ts';
import { buildingName } from '../customers/places.ts';
import { bidsOf, customerColumn, janitorialBid, ownerOf } from './tables.ts';
import { tradeNamed } from './trades.ts';

export const janitorialBidActions = actionsOf(janitorialBid, {
  getBidsForCustomerByAccessAndModule: customerBids,
});

/** A customer's bids of one trade, as far as the asking user may see their owners' bids and their buildings. */
function customerBids({ records, user, body }: Call): Row[] {
  const trade = tradeNamed(body['moduleName']);
  if (!trade) return [];
  const bids = bidsOf[trade.moduleName];
  return records
    .find(bids, { [customerColumn(bids)]: body['customerId'] })
    .filter((bid) => atGrantedPlace(user, { ...bid, customerId: bid[customerColumn(bids)] }))
    .map((bid) => {
      const customerBuildingId = bid['customerBuildingId'];
      // Older bids keep a building's name of their own instead of naming one of the customer's buildings.
      const savedName = bid['bulidingname'] ?? bid['bulidingName'] ?? bid['buildingName'] ?? null;
      const isOldBid = Boolean(savedName) && !customerBuildingId;
      return {
        reportId: bid['id'],
        reportName: bid['reportname'] ?? bid['reportName'] ?? bid['bidName'],
        dateCreated: bid['datecreated'] ?? bid['dateCreated'],
        userAccessId: ownerOf(bid),
        module: trade.label,
        buildingName: isOldBid
          ? savedName
          : buildingName(records, { customerId: body['customerId'], customerBuildingId }),
        reportBuildingName: isOldBid ? savedName : null,
        customerBuildingId,
        isOldBid: isOldBid ? '1' : '0',
        isCombined: '0',
      };
    });
}
