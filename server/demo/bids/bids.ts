import type { Site } from '../../site.ts';
import type { Fields } from '../../store/table.ts';
import { bidsOf, customerColumn } from '../../tables/bids/tables.ts';
import { followUps } from '../../tables/followUps/tables.ts';
import { brightside } from '../account/people.ts';
import { daysFromNow } from '../days.ts';

interface Bid {
  trade: string;
  name: string;
  customer: string;
  building?: string;
  owner: string;
  more?: Fields;
}

const bids: Bid[] = [
  { trade: 'Janitorial', name: 'Main Street nightly', customer: '12', owner: '61' },
  { trade: 'Janitorial', name: 'North Clinic weekly', customer: '12', building: '12', owner: '62' },
  {
    trade: 'Janitorial',
    name: 'Old annex',
    customer: '12',
    owner: '61',
    more: { bulidingname: 'Annex (torn down)' },
  },
  { trade: 'Carpet', name: 'Waiting rooms', customer: '12', owner: '63' },
  { trade: 'Window', name: 'Glass front', customer: '12', building: '13', owner: '61' },
  { trade: 'Disinfect', name: 'Treatment rooms', customer: '12', owner: '61' },
  { trade: 'Maid', name: 'House B turnover', customer: '112', building: '14', owner: '62' },
  { trade: 'Moving', name: 'House C move-out', customer: '112', building: '15', owner: '61' },
  { trade: 'Construction', name: 'Paint shop rebuild', customer: '120', building: '16', owner: '61' },
  { trade: 'Tile', name: 'Showroom tiles', customer: '120', owner: '62' },
  {
    trade: 'Janitorial',
    name: 'Brewery floors',
    customer: '131',
    owner: '63',
    more: { linkType: 'prospect' },
  },
];

export function demoBids(site: Site) {
  const records = site.records(brightside);
  bids.forEach(({ trade, name, customer, building, owner, more }, at) => {
    const table = bidsOf[trade];
    const has = (column: string) => table.columns.includes(column);
    const row: Fields = {
      [customerColumn(table)]: customer,
      customerBuildingId: building,
      [has('reportname') ? 'reportname' : has('reportName') ? 'reportName' : 'bidName']: name,
      [has('userAccess_id') ? 'userAccess_id' : 'userAccessId']: owner,
      [has('datecreated') ? 'datecreated' : 'dateCreated']: daysFromNow(-40 + at * 3),
      ...(has('linkType') && { linkType: 'customer' }),
      ...more,
    };
    records.create(table, row, String(501 + at));
  });
  const followUp = { selected: '1', autoSend: '1', followUpType: 'first', useSecondaryBuilding: '0' };
  records.create(followUps, { ...followUp, reportId: '501', sendDate: daysFromNow(5) });
  records.create(followUps, {
    ...followUp,
    reportId: '502',
    sendDate: daysFromNow(7),
    useSecondaryBuilding: '1',
  });
}
