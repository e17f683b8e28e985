/*
 * Turns a bid's saved choices into the request for its proposal's texts, and the array that comes
 * back into the inputs of the preview. Settings first pass through readSettings, so that the rest
 * can use one set of names. The reply has no names of its own: a layout for each kind of trade
 * gives them by position, and the saved choices are then laid over the result. Janitorial differs
 * throughout, as it sends its choices along and gets them back.
 */
import { isOne, isYes, toYesNo } from '@/domain/Bids/Proposals/flags';
import { readHighlights, serviceHighlights } from '@/domain/Bids/Proposals/highlights';
import type { Fields } from '@/domain/Bids/Records/wire';
import type { TradeKey, TradeModule } from '@/wiring/tradeTable';
import { capital, textOf } from '../../PageFlow/pagePlan';
import { noInputs, type PreviewInputs } from './previewInputs';

/** What the screen was opened with, or null. */
export interface PreviewParams {
  workspecs: unknown;
  taskView: unknown;
}

/** The saved choices under the same names for every trade. */
export function readSettings({ key, proposal }: TradeModule, stored: Fields): Fields {
  // Other trades' settings are returned as they are, the same object and not a copy.
  if (key !== 'disinfecting') return stored;
  // The trade's own table says which field holds the choice; a stored 1 or '1' becomes 'Y' and a 0
  // becomes 'N'.
  const choice = (name: 'proposal' | 'measurement' | 'work') =>
    toYesNo(isOne(stored[proposal.settings.read[name]]));
  return { ps_proposal: choice('proposal'), ps_measurement: choice('measurement'), ps_job: choice('work') };
}

/** The body that asks the web site for a proposal's texts. */
export function previewRequest({ key }: TradeModule, settings: Fields, params: PreviewParams): object {
  const { ps_proposal: proposal, ps_job: jobspecs, ps_measurement: measurement } = settings;
  const common = { task: 'preview', load: true, addressSource: '', proposal, jobspecs };
  // Moving has its own name for the measurement and gets no taskView.
  if (key === 'moving') return { ...common, workspecs: params.workspecs, layoutmeasurement: measurement };
  // The measurement isn't sent for these trades; savedFlags puts it into the inputs once the reply
  // is there.
  if (key !== 'janitorial') return { ...common, workspecs: params.workspecs, taskView: params.taskView };

  const highlights = readHighlights(settings);
  return {
    ...common,
    buildingmeasurement: measurement,
    areahours: isYes(settings['ps_area']) ? '1' : '0',
    includeJobHighlight: settings['jobPromo'],
    includeTicketHighlight: settings['ticketPromo'],
    includeSampleTicket: settings['includeTicket'],
    ticketSelect: settings['ticketId'],
    includeTimesheetHighlight: settings['timesheetPromo'],
    includeSampleTimesheet: settings['includeTimesheet'],
    includeInspectionHighlight: settings['inspectionPromo'],
    includeSampleInspection: settings['includeInspection'],
    inspectionSelect: settings['inspectionId'],
    ...Object.fromEntries(
      serviceHighlights.map(({ key: name }) => [
        `include${capital(name)}Highlight`,
        highlights[name].checked ? '1' : '0',
      ]),
    ),
  };
}

/** The names of what the reply holds, by position. Those in brackets aren't laid out. */
const names = (text: string) => text.trim().split(/\s+/);
/**
 * Every layout starts with these four, and readPreviewReply takes the first two entries as user
 * and print whatever the trade.
 */
const head = '(user) (print) logo includeProposal';
/**
 * The order is the contract with the server: a name added or dropped in the middle shifts all that
 * follow. Names in brackets must stay for the same reason, as they hold a place. Janitorial ends
 * with two names for each service highlight, so the order of serviceHighlights counts as well.
 */
const layouts: Partial<Record<TradeKey, string[]>> & { others: string[] } = {
  janitorial: names(`${head} includeJobSpecs includeBuildingMeasurement
    includeTaskHours includeAreaHours includeBuildingHours sections jobSpecs
    buildingMeasurement taskHours areaHours buildingHours (customSections) customSectionsData
    includeCoverLetter includeCoverPage includeJobHighlight jobHighlightData
    includeTicketHighlight includeSampleTicket (ticket) ticketHighlightData sampleTicket
    includeTimesheetHighlight includeSampleTimesheet timesheetHighlightData sampleTimesheet
    includeInspectionHighlight includeSampleInspection (inspection) inspectionHighlightData sampleInspection
    ${serviceHighlights.map(({ key }) => `include${capital(key)}Highlight ${key}HighlightData`).join(' ')}`),
  moving: names(`${head} includeWorkSpecs includeLayoutMeasurements sections workSpecs
    layoutMeasurements (customSections) customSectionsData includeCoverLetter includeCoverPage`),
  others: names(`${head} includeWorkSpecs includeBuildingMeasurements sections workSpecs
    buildingMeasurements taskView (customSections) customSectionsData includeCoverLetter includeCoverPage`),
};

/**
 * Builds the inputs in layers, where a later one wins: the defaults, the reply's entries, the
 * saved choices or highlight orders, and last the three values worked out here.
 */
export function readPreviewReply(trade: TradeModule, settings: Fields, reply: unknown[]): PreviewInputs {
  // Object() makes an empty object of null, so the lookups below find nothing instead of throwing.
  // Both entries have to be in the array, if only as null.
  const [user, print] = reply.map((part) => Object(part) as Fields);
  const isJanitorial = trade.key === 'janitorial';
  // A trade without a layout of its own, such as carpet, maid or disinfecting, gets the one for
  // others.
  const { [trade.key]: layout = layouts.others } = layouts;
  // Null and missing entries are dropped, or they would overwrite the defaults of noInputs. A
  // short reply therefore just leaves its last names at their defaults.
  const parts = Object.fromEntries(
    layout.map((name, at) => [name, reply[at]]).filter(([, part]) => part !== null && part !== undefined),
  ) as Fields;

  // Disinfecting keeps its print choices under a table name of its own.
  const printTable = trade.key === 'disinfecting' ? trade.bidProposalTable : 'Report_Proposal';
  // The plain name counts only where the other is null or missing; an 'N' there is an answer and
  // stays.
  const pageNumbers = print[`${printTable}__cb_pagenumbers`] ?? print['cb_pagenumbers'];
  const format = print[isJanitorial ? 'formatcoverletter' : `${printTable}__formatcoverletter`];
  return {
    ...noInputs,
    ...parts,
    // Janitorial choices are in the request, so the reply has them already.
    ...(!isJanitorial && savedFlags(trade, settings)),
    ...(isJanitorial && highlightOrders(settings)),
    companyName: textOf(user[`users__${trade.accessKey}_companyname`]) || textOf(user['users__companyname']),
    showPageNumbers: isYes(pageNumbers),
    formatCL: isYes(format),
  };
}

/**
 * An empty choice is left out, so the reply's value stands; 'N' is not empty and replaces it. With
 * ps_proposal 'N' and ps_measurement '', only includeProposal changes.
 */
function savedFlags({ key }: TradeModule, { ps_proposal, ps_measurement }: Fields): Fields {
  const measurement = key === 'moving' ? 'includeLayoutMeasurements' : 'includeBuildingMeasurements';
  return {
    ...(!!ps_proposal && { includeProposal: ps_proposal }),
    ...(!!ps_measurement && { [measurement]: ps_measurement }),
  };
}

/**
 * Keeps just the order of each highlight under a name such as badgeOrder: a stored order of "5"
 * for the badge gives 5.
 */
const highlightOrders = (settings: Fields): Fields =>
  Object.fromEntries(
    Object.entries(readHighlights(settings)).map(([key, { order }]) => [`${key}Order`, order]),
  );
