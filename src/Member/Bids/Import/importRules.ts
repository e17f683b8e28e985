/*
 * Turns the state of the import form into the messages that block it and into the data of the
 * request.
 */
import type { Fields } from '@/domain/Bids/Records/wire';
import type { TradeModule } from '@/wiring/tradeTable';
import type { Choice } from '../NewBid/choice';
import { messagesWhere, tradeMessages, type TradeChoices } from '../NewBid/tradeChoices';
import { importFields } from '../NewBid/workList';

export interface ImportForm {
  source?: TradeModule;
  existing?: Choice;
  name: string;
  choices: TradeChoices;
}

/**
 * `target` is the trade that gets the bid, not the source, and its columns decide which choices
 * are required. An empty result means that nothing is lacking.
 */
export function importMessages(
  target: TradeModule,
  { source, existing, name, choices }: ImportForm,
): string[] {
  return [
    ...messagesWhere({
      'Select Module to Import from': !source,
      'Select an Existing Bid': !existing,
      'Enter a Bid Name': !name,
    }),
    ...tradeMessages(target.newBid, choices),
  ];
}

/** The data of the request. What a trade doesn't ask for is undefined, and so is left out of the JSON. */
export function importData({ source, existing, name, choices }: ImportForm): Fields {
  // A trade without a work list yields no `numWorkTypes` and no rows. The count is taken out of
  // the rest so that it goes ahead of the baths and beds, while the ticked rows come last.
  const [work] = choices.work;
  const { numWorkTypes, ...ticked }: Fields = work ? importFields(work) : {};
  return {
    fromAngular: true,
    fromImport: source?.newBid.importName ?? source?.key,
    newName: name,
    reportId: existing?.id,
    frequency: choices.buildingFrequency?.id,
    numWorkTypes,
    Report__bathrooms: choices.baths?.value,
    Report__bedrooms: choices.beds,
    ...ticked,
  };
}
