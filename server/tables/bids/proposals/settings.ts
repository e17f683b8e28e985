import { actionsOf, storedMembers } from '../../../api/actions.ts';
import type { Fields, Row } from '../../../store/table.ts';
import { requireBid } from '../bids.ts';
import { bidIdIn } from '../spellings.ts';
import { bidsOf, janitorialBid } from '../tables.ts';
import { trades, type TradeName } from '../trades.ts';

/** The pages about the company's service, in the order in which they are printed. */
export const serviceHighlights = [
  'screening',
  'supplies',
  'uniform',
  'badge',
  'supervision',
  'sameday',
  'testing',
  'disinfect',
] as const;

const texts = ['ps_proposal', 'ps_measurement', 'ps_job', 'ps_area'];
/** Answered with the others, but never sent with them. */
const unsentTexts = ['ps_task', 'ps_building'];
const flags = `
  jobPromo timesheetPromo ticketPromo inspectionPromo includeTimesheet includeTicket includeInspection
  showService showSystem`
  .trim()
  .split(/\s+/);

/** What the proposal of a janitorial bid holds, complete also for a bid that nobody has chosen for yet. */
export function janitorialSettings(bid: Row): Row {
  const { reportid, ticketId, inspectionid: inspectionId } = bid;
  return {
    reportid,
    ...Object.fromEntries([...texts, ...unsentTexts].map((name) => [name, bid[name] ?? 'N'])),
    ...Object.fromEntries(flags.map((name) => [name, bid[name] ?? '0'])),
    ticketId,
    inspectionId,
    ...highlightTexts(bid),
  };
}

/** The state of each highlight page as JSON. One that nobody has chosen yet isn't printed. */
export const highlightTexts = (row: Row): Row =>
  Object.fromEntries(
    serviceHighlights.map((name, order) => [
      `${name}Data`,
      row[`${name}Data`] ?? JSON.stringify({ checked: false, order, isAlt: 0 }),
    ]),
  );

const settable = [...texts, ...flags, 'ticketId', ...serviceHighlights.map((name) => `${name}Data`)];

export const janitorialSettingsActions = actionsOf(janitorialBid, {
  getProposalSettingsByReportId: ({ records, body }) =>
    janitorialSettings(requireBid(records, 'Janitorial', bidIdIn(body))),
  setReportProposalData: ({ records, body }) => {
    const data = Object(body['data']) as Fields;
    const { id } = requireBid(records, 'Janitorial', bidIdIn(data));
    records.save(janitorialBid, id, { ...storedMembers(data, settable), inspectionid: data['inspectionId'] });
  },
});

type SheetSettings = Record<'proposal' | 'measurement' | 'work' | 'view', string>;

const usualColumns: SheetSettings = {
  proposal: 'ps_proposal',
  measurement: 'ps_measurement',
  work: 'ps_work',
  view: 'taskView',
};

/** The columns of a bid in which the other trades keep their choices. A reply has the same names. */
export const settingColumns = (trade: TradeName): SheetSettings =>
  trade === 'Disinfect'
    ? { proposal: 'useProposal', measurement: 'useMeasurement', work: 'useWorkSpecs', view: 'workSpecs' }
    : usualColumns;

/** A request names two of them differently. */
const sentNames = (trade: TradeName): SheetSettings => ({
  proposal: 'proposal',
  measurement: 'measurement',
  ...(trade === 'Disinfect'
    ? { work: 'useWorkspecs', view: 'workSpecs' }
    : { work: 'work', view: 'taskView' }),
});

export const settingsActions = trades
  .map(({ moduleName }) => moduleName)
  .filter((trade) => trade !== 'Janitorial')
  .map((trade) => {
    const columns = Object.entries(settingColumns(trade)) as [keyof SheetSettings, string][];
    const sent = sentNames(trade);
    return actionsOf(bidsOf[trade], {
      getProposalSettingsByReportId: ({ records, body }) => {
        const bid = requireBid(records, trade, bidIdIn(body));
        return Object.fromEntries(columns.map(([, column]) => [column, bid[column]]));
      },
      setProposalSettingsByReportId: ({ records, body }) => {
        const { id } = requireBid(records, trade, bidIdIn(body));
        const chosen = columns.map(([name, column]) => [column, body[sent[name]]]);
        records.save(bidsOf[trade], id, Object.fromEntries(chosen) as Fields);
      },
    });
  });
