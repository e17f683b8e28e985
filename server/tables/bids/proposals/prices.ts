import { actionsOf } from '../../../api/actions.ts';
import { janitorialProposal } from '../partTables.ts';
import { bidColumnOf, sheetTrades, wordingOf } from '../priceTables.ts';
import { bidIdIn } from '../spellings.ts';
import { bidsOf } from '../tables.ts';

export const priceAnswers = sheetTrades.map((trade) =>
  actionsOf(bidsOf[trade], {
    hasPrice: ({ records, body }) =>
      records
        .find(wordingOf[trade], { [bidColumnOf(trade)]: bidIdIn(body) })
        // Prices are free text, such as "1,250" or "$420".
        .some(({ price }) => /[1-9]/.test(String(price))),
  }),
);

export const janitorialPriceAnswer = actionsOf(janitorialProposal, {
  // A wording of the user's own may do without the price; all others print it.
  getAndFindPrice: ({ records, body }) => {
    const price = records.first(janitorialProposal, { reportid: bidIdIn(body) });
    const isOwnWording = price?.['compensation'] === 'Y';
    return {
      finalprice: price?.['finalprice'] ?? '0',
      priceUsed: !isOwnWording || /\d/.test(String(price['compensationm1'])) ? '1' : '0',
    };
  },
});
