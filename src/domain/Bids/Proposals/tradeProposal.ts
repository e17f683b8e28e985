import type { Change } from '@/common/Requests/changes';
import type { MeasuredChoice, ProposalSetting } from '@/wiring/tradeColumns/proposalColumns';
import type { TradeModule } from '@/wiring/tradeTable';
import type { Fields } from '../Records/wire';
import { isOne, isYes, toOneZero, toYesNo } from './flags';

/** What the proposal of any bid but a janitorial one holds. */
export interface TradeProposal {
  proposal: boolean;
  work: boolean;
  measurement: boolean;
  /** The work specifications of the whole building, or by area. */
  taskView: 'B' | 'A';
}

const settings: ProposalSetting[] = ['proposal', 'measurement', 'work', 'taskView'];

export function readProposal({ proposal: { settings } }: TradeModule, stored: Fields): TradeProposal {
  const isSet = settings.flags === 'YN' ? isYes : isOne;
  return {
    proposal: isSet(stored[settings.read.proposal]),
    work: isSet(stored[settings.read.work]),
    measurement: isSet(stored[settings.read.measurement]),
    taskView: stored[settings.read.taskView] === 'A' ? 'A' : 'B',
  };
}

/** The members of the request that saves it. */
export function toSave({ proposal: { settings } }: TradeModule, chosen: TradeProposal): Fields {
  const toFlag = settings.flags === 'YN' ? toYesNo : toOneZero;
  return {
    [settings.saved.proposal]: toFlag(chosen.proposal),
    [settings.saved.measurement]: toFlag(chosen.measurement),
    [settings.saved.work]: toFlag(chosen.work),
    [settings.saved.taskView]: chosen.taskView,
  };
}

/** The bid whose settings a write changes, and their new values as they are read. */
export function writtenSettings(
  trade: TradeModule,
  { target, fields }: Change,
): { id: string; fields: Fields } | undefined {
  if (target === 'setReportProposalData') {
    const data = fields['data'] as Fields;
    return { id: String(data['reportid']), fields: data };
  }
  if (target !== 'setProposalSettingsByReportId') return undefined;
  const { read, saved } = trade.proposal.settings;
  const written = settings.filter((name) => fields[saved[name]] !== undefined);
  const pairs = written.map((name) => [read[name], fields[saved[name]]]);
  return { id: String(fields['reportId']), fields: Object.fromEntries(pairs) as Fields };
}

/** Without measurements, a proposal holds nothing that is made from them. */
export function withoutMeasured<P extends object>({ proposal }: TradeModule, chosen: P): P {
  const cleared = proposal.measuredChoices.map((choice: MeasuredChoice) => [choice, false]);
  return { ...chosen, ...Object.fromEntries(cleared) };
}
