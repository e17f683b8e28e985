import type { TradeModule } from '@/wiring/tradeTable';
import type { CombinedStatus } from '../Combined/combinedBid';

export interface BidOption {
  name: string;
  value: 'copy' | 'delete' | 'options' | 'form' | 'reenter';
}

export const bidOptions = {
  copy: { name: 'create copy', value: 'copy' },
  delete: { name: 'delete', value: 'delete' },
  options: { name: 'options', value: 'options' },
  form: { name: 'form', value: 'form' },
  reenter: { name: 're-enter', value: 'reenter' },
} as const satisfies Record<BidOption['value'], BidOption>;

export interface OptionsMenuData {
  options: readonly BidOption[];
  trade: TradeModule;
  /** Handed on to the copy screen and to the worktype options. */
  bidInfo: { id: string; name: string; module?: string; userAccessId?: string };
  /** Needed by "delete". */
  combined?: CombinedStatus;
}

/** What is left to the opener: to delete the bid, to show its form, or to remove its measurements. */
export type OptionsMenuResult = 'deleted' | 'form' | 'remove' | undefined;
