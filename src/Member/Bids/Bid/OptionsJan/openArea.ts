import { inject } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { areaIdOf, catalogueIdOf } from '@/domain/Bids/Areas/bidAreas';
import { catalogueIds, type BidArea } from '@/domain/Bids/Records/bidArea';
import { measureOf } from '@/wiring/tradeTable';
import { areaTitleOf } from '../AreaList/areaTitleOf';
import { BidShell } from '../bidShell';

/** `rooms` is every area or layout that isn't one of the special ones. */
export type AreaKind = 'rooms' | 'stairwells' | 'otherRequirements' | 'dayPorter';

export interface OpenArea {
  /** The screen's parameter. */
  areaInfo: BidArea;
  id: string;
  catalogueId: string;
  bidId: string;
  title: string;
  kind: AreaKind;
  /** Else it is a layout of a moving bid. */
  isJanitorial: boolean;
}

const janitorialKinds: Record<string, AreaKind | undefined> = {
  [catalogueIds.stairwells]: 'stairwells',
  [catalogueIds.dayPorter]: 'dayPorter',
};

/** The area whose options are on show. Needs an injection context. */
export function injectOpenArea(): OpenArea {
  const { trade, bid } = inject(BidShell);
  const areaInfo = inject(UIRouterGlobals).params['areaInfo'] as BidArea;
  const { isJanitorial, otherRequirements } = measureOf(trade);
  const catalogueId = catalogueIdOf(trade, areaInfo);
  const special = isJanitorial ? janitorialKinds[catalogueId] : undefined;
  return {
    areaInfo,
    id: areaIdOf(trade, areaInfo),
    catalogueId,
    bidId: bid().id,
    title: areaTitleOf(areaInfo),
    kind: special ?? (otherRequirements.includes(catalogueId) ? 'otherRequirements' : 'rooms'),
    isJanitorial,
  };
}
