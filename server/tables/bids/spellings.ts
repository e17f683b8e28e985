import type { Fields, Row } from '../../store/table.ts';
import type { AreaTrade } from './partTables.ts';

/** For each name in a reply, the stored column that fills it. */
type Spelling = Record<string, string>;

const names = { id: 'id', description: 'description', originalDescription: 'originalDescription' };
const usualArea = { ...names, report_id: 'bidId', area_id: 'catalogueId', printorder: 'printOrder' };

const areaSpellings: Partial<Record<AreaTrade, Spelling>> = {
  Janitorial: {
    id: 'id',
    u_a2b__id: 'id',
    report__id: 'bidId',
    area__id: 'catalogueId',
    area__areadesc: 'description',
    areadesc: 'originalDescription',
    u_a2b__printorder: 'printOrder',
    frequency__id: 'frequencyId',
  },
  Disinfect: { ...names, bidId: 'bidId', areaId: 'catalogueId', printOrder: 'printOrder' },
  Moving: { ...names, report_id: 'bidId', layout_id: 'catalogueId', printOrder: 'printOrder' },
};

const areaLinks: Partial<Record<AreaTrade, string>> = {
  Janitorial: 'areaid',
  Disinfect: 'bidAreaId',
  Moving: 'report_layout_id',
};

/** The name under which a trade's rooms carry their area's id, in requests and replies. */
export const areaLinkOf = (trade: AreaTrade) => areaLinks[trade] ?? 'report_area_id';

export function areaRow(trade: AreaTrade, area: Row): Row {
  const spelling = Object.entries(areaSpellings[trade] ?? usualArea);
  return Object.fromEntries(spelling.map(([name, column]) => [name, area[column]]));
}

export function roomRow(trade: AreaTrade, { bidAreaId, ...room }: Row): Row {
  return { ...room, [areaLinkOf(trade)]: bidAreaId };
}

/** The bid that a request is about, however it spells that. */
export function bidIdIn(body: Fields): unknown {
  const report = Object(body['report']) as Fields;
  return (
    firstOf(body, 'reportId', 'report_id', 'reportid', 'bidId', 'record_id') ??
    firstOf(report, 'Report__id', 'report__reportid', 'DisinfectBid__id')
  );
}

/** The value of the first of these fields that a request has. */
export const firstOf = (body: Fields, ...fields: string[]) =>
  fields.map((field) => body[field]).find((value) => value != null);
