import { sameText } from '@/common/Utils/sameText';
import type { CombinedMember } from '@/domain/Bids/Combined/combinedBid';
import { readCombinedBidData, type CombinedMemberView } from '@/domain/Bids/Combined/combinedMemberView';
import { serviceHighlights, systemPages } from '@/domain/Bids/Proposals/highlights';
import type { MeasuredChoice } from '@/wiring/tradeColumns/proposalColumns';
import { tradeNamed, type TradeModule } from '@/wiring/tradeTable';

/** A section that can be ticked for a member. */
export type SectionKey =
  'proposal' | 'job' | 'workspecs' | 'buildingmeasurement' | 'layoutmeasurement' | 'area';

export interface Section {
  key: SectionKey;
  label: string;
  /** It makes no sense before the bid is measured. */
  isMeasured?: boolean;
  /** It is for the whole building, or by area. */
  hasScope?: boolean;
}

/** One bid of the package, or an empty slot for one. */
export interface Member extends CombinedMemberView {
  /** Of the bid; unset for an empty slot. */
  trade?: TradeModule;
  name?: string;
  /** Below the name. */
  remark: string;
  /** Of a secondary bid, unset until its record was read. */
  customerId?: string;
  customerName: string;
  buildingId?: string | null;
  buildingName: string;
  isResidential: boolean;
  /** Unset until the server has answered. */
  hasMeasurements?: boolean;
}

export function readMember(row: CombinedMember): Member {
  const trade = row.reportId ? tradeNamed(row.module) : undefined;
  const view = readCombinedBidData(row);
  return {
    ...view,
    buildingmeasurement: view.buildingmeasurement && trade?.key !== 'moving',
    layoutmeasurement: view.layoutmeasurement && trade?.key === 'moving',
    // Both groups start closed, however they were left.
    system: false,
    service: false,
    trade,
    name: row.reportname,
    remark: remarkOf(row, trade),
    customerId: row.linkId,
    customerName: row.customerName ?? '',
    buildingId: row.customerBuildingId,
    buildingName: row.customerBuildingName ?? '',
    isResidential: !!Number(row.isResidential),
  };
}

/** Only the base of a package has highlights and samples. */
export function readSecondary(row: CombinedMember): Member {
  const none = [...systemPages, ...serviceHighlights].map(({ key }) => [key, undefined]);
  const member = { ...readMember(row), ...Object.fromEntries(none) } as Member;
  for (const [order, { key }] of serviceHighlights.entries()) member[key] = { checked: false, order };
  return member;
}

function remarkOf(row: CombinedMember, trade: TradeModule | undefined): string {
  if (trade?.key === 'maid')
    return `${row.buildingtypedesc ?? ''} ${Number(row.bedrooms)} bed ${Number(row.bathrooms)} bath`.trim();
  return trade?.key === 'janitorial' ? (row.frequencyStr ?? '') : '';
}

const measurementKey = ({ key }: TradeModule) =>
  key === 'moving' ? ('layoutmeasurement' as const) : ('buildingmeasurement' as const);

/** In the order shown, which differs for a janitorial base. */
export function sectionsOf(trade: TradeModule, isBase: boolean): Section[] {
  const proposal: Section = { key: 'proposal', label: 'Proposal' };
  const measurement: Section = {
    key: measurementKey(trade),
    label: trade.proposal.measurementLabel,
    isMeasured: true,
  };
  if (trade.key === 'janitorial') {
    const job: Section = { key: 'job', label: 'Job Specifications', isMeasured: true };
    const area: Section = { key: 'area', label: 'Area Hours Summary', isMeasured: true };
    return isBase ? [proposal, job, measurement, area] : [proposal, measurement, job, area];
  }
  const isMeasured = trade.proposal.measuredChoices.includes('work');
  const { hasTaskView: hasScope } = trade.proposal;
  return [proposal, { key: 'workspecs', label: 'Work Specifications', isMeasured, hasScope }, measurement];
}

/** Without measurements, a member holds nothing that is made from them. */
export function withoutMeasured(member: Member): Member {
  const { trade } = member;
  if (!trade || member.hasMeasurements !== false) return member;
  const names: Record<MeasuredChoice, keyof Member> = {
    measurement: measurementKey(trade),
    work: 'workspecs',
    job: 'job',
    area: 'area',
    includeTicket: 'includeTicket',
    includeInspection: 'includeInspection',
  };
  const cleared = trade.proposal.measuredChoices.map((choice) => [names[choice], false]);
  const scope = trade.proposal.hasTaskView && { taskView: { value: 'B' } };
  return { ...member, ...Object.fromEntries(cleared), ...scope };
}

const sectionKeys: SectionKey[] = [
  'proposal',
  'buildingmeasurement',
  'layoutmeasurement',
  'job',
  'workspecs',
  'area',
];
const hasSection = (member: Member) => sectionKeys.some((key) => member[key]);

/** It holds a bid that the server doesn't show this user, such as a colleague's. */
export const isHidden = ({ reportId, name }: Member): boolean => !!reportId && !name;

/** A colleague has moved one of them to another customer. A bid without one has "0", or nothing. */
export const isOfAnother = (base: Member, { customerId }: Member): boolean =>
  !!customerId && !sameText(customerId, base.customerId || '0');

/** Whether there is a package to print: something of the base, and of each bid that is to go with it. */
export function canPrint(base: Member, secondaries: readonly Member[]): boolean {
  const hasBase =
    hasSection(base) ||
    systemPages.some(({ key }) => base[key]) ||
    serviceHighlights.some(({ key }) => base[key]?.checked);
  const isBarred = (member: Member) => isHidden(member) || isOfAnother(base, member);
  if (!hasBase || !secondaries.length || secondaries.some(isBarred)) return false;
  if (secondaries.length === 1) return !!secondaries[0].reportId && hasSection(secondaries[0]);
  return secondaries.every((member) => !member.reportId || hasSection(member));
}
