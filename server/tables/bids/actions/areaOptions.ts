/*
 * Changes the settings of a bid's areas and stairwells: print order, cleaning frequency, day
 * porter hours and the hours a user enters. Frequencies are looked up in the catalogue with
 * `entry` before they are saved, and numbers pass through `amount`. Print orders are kept as texts
 * with two decimals and day porter hours with one.
 */
import { actionsOf } from '../../../api/actions.ts';
import type { Fields, Row } from '../../../store/table.ts';
import { sameId } from '../../../store/values.ts';
import { amount } from '../amount.ts';
import { specialAreas } from '../catalogue/buildings.ts';
import { entry } from '../catalogue/entries.ts';
import { buildingFrequencies } from '../catalogue/frequencies.ts';
import { areasOfBid } from '../footage.ts';
import { setAreaFrequency } from '../janitorialWork.ts';
import { areasOf, areaTrades, janitorialProposal, stairwell } from '../partTables.ts';
import { bidIdIn, firstOf } from '../spellings.ts';
import { janitorialBid } from '../tables.ts';

export const areaOrderActions = areaTrades.map((trade) => {
  const { areas } = areasOf[trade];
  return actionsOf(areas, {
    updateAreaOrder: ({ records, body }) => {
      // Anything but a list counts as an empty one, and nothing is saved.
      const sent = Array.isArray(body['areas']) ? (body['areas'] as Fields[]) : [];
      for (const row of sent) {
        const id = firstOf(row, 'u_a2b__id', 'id');
        const printOrder = amount(firstOf(row, 'u_a2b__printorder', 'printOrder', 'printorder')).toFixed(2);
        // An order from the phone's queue may name an area that has been deleted since.
        if (records.get(areas, id)) records.save(areas, id, { printOrder });
      }
    },
  });
});

const { areas } = areasOf.Janitorial;
const lastAreas = [specialAreas.dayPorter, specialAreas.other];
/**
 * Gives -1 for an ordinary area, 0 for the day porter and 1 for the other special area, so an
 * ascending sort puts those two last, in that order.
 */
const rankOf = (area: Row) => lastAreas.findIndex((id) => sameId(id, area['catalogueId']));

export const janitorialAreaActions = actionsOf(areas, {
  updateFrequency: ({ records, body }) => {
    const { id } = entry(buildingFrequencies, body['frequencyid']);
    setAreaFrequency(records.forChangeOf(areas, body['id']), body['id'], id);
  },
  getDayPorter: ({ records, body }) => {
    const porter = records.first(areas, { bidId: bidIdIn(body), catalogueId: specialAreas.dayPorter });
    return porter ? { frequencyid: porter['frequencyId'] } : null;
  },
  setDayPorterPrintOrder: ({ records, body }) => {
    // The sort is stable, so ordinary areas keep their order among themselves. A bid with other,
    // office and day porter becomes office 1.00, day porter 2.00 and other 3.00.
    const inOrder = areasOfBid(records, 'Janitorial', bidIdIn(body)).sort((a, b) => rankOf(a) - rankOf(b));
    inOrder.forEach(({ id }, at) => records.save(areas, id, { printOrder: (at + 1).toFixed(2) }));
  },
});

export const stairFrequencyActions = actionsOf(stairwell, {
  saveStairFrequency: ({ records, body }) => {
    // Looked up once before the loop, as all stairwells of the bid get the same frequency.
    const frequencyid = entry(buildingFrequencies, body['frequencyId']).id;
    for (const { id } of records.find(stairwell, { reportid: bidIdIn(body) })) {
      records.save(stairwell, id, { frequencyid });
    }
  },
});

export const dayPorterActions = actionsOf(janitorialBid, {
  // Null means that the bid was not found or has no hours yet.
  getDayPorterHours: ({ records, body }) =>
    records.get(janitorialBid, bidIdIn(body))?.['dayPorterHrs'] ?? null,
  saveDayPorterHours: ({ records, body }) => {
    records.save(janitorialBid, bidIdIn(body), { dayPorterHrs: amount(body['dayPorterHrs']).toFixed(1) });
  },
});

export const userHoursActions = actionsOf(janitorialProposal, {
  getUserHours: ({ records, body }) => {
    const proposal = records.first(janitorialProposal, { reportid: bidIdIn(body) });
    // The id returned is the proposal's, and `setUserHours` needs that one in its body, not the id
    // of the bid.
    return proposal ? { id: proposal['id'], userhours: proposal['userhours'] } : null;
  },
  setUserHours: ({ records, body }) => {
    records.save(janitorialProposal, body['id'], { userhours: amount(body['userhours']) });
  },
});
