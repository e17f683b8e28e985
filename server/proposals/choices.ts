/*
 * Reads what a proposal is to hold from rows whose columns differ by trade and by kind of bid, and
 * gives one Choices object for them. A Names table says which column holds which choice, and
 * choicesIn does the reading for saved bids and members of a combined bid alike. A preview request
 * is laid over a copy of the bid's row and then goes down the same path as a saved bid, so both
 * follow the same rules.
 */
import type { Fields, Row } from '../store/table.ts';
import { janitorialSettings, serviceHighlights, settingColumns } from '../tables/bids/proposals/settings.ts';
import type { TradeName } from '../tables/bids/trades.ts';
import type { ServiceHighlight, SystemHighlight } from './highlights.ts';

/** What a proposal is to hold. */
export interface Choices {
  proposal: boolean;
  work: boolean;
  measurement: boolean;
  taskHours: boolean;
  areaHours: boolean;
  buildingHours: boolean;
  isByArea: boolean;
  system: Record<SystemHighlight, boolean>;
  samples: Record<'ticket' | 'timesheet' | 'inspection', boolean>;
  ticketId: unknown;
  inspectionId: unknown;
  service: Record<ServiceHighlight, { isChosen: boolean; isAlternate: boolean; order: number }>;
}

/** Settings, requests and combined bids keep the same choices under names of their own. */
type Names = Record<
  'proposal' | 'work' | 'measurement' | 'taskHours' | 'areaHours' | 'buildingHours' | 'view',
  string
>;

const usual = { taskHours: 'ps_task', areaHours: 'ps_area', buildingHours: 'ps_building' };
const janitorial: Names = {
  ...usual,
  proposal: 'ps_proposal',
  work: 'ps_job',
  measurement: 'ps_measurement',
  view: '',
};

const member = (trade: TradeName): Names => ({
  proposal: 'proposal',
  work: trade === 'Janitorial' ? 'jobspecs' : 'workspecs',
  measurement: trade === 'Moving' ? 'layoutmeasurement' : 'buildingmeasurement',
  taskHours: 'taskhours',
  areaHours: 'areahours',
  buildingHours: 'buildinghours',
  view: 'taskView',
});

/**
 * The value is compared as text, so the number 1 and the boolean true count as chosen too. Null
 * and undefined become words that aren't in the list, and so does a small "y".
 */
export const isChosen = (value: unknown) => ['Y', '1', 'true'].includes(String(value));

/** As they were last saved for the bid. */
export function savedChoices(trade: TradeName, bid: Row): Choices {
  // The trade's own columns are spread last, so they win over the usual names where both have a
  // key.
  return trade === 'Janitorial'
    ? choicesIn(janitorialSettings(bid), janitorial)
    : choicesIn(bid, { ...usual, ...settingColumns(trade) });
}

/** As a row of a combined bid has them. */
export const memberChoices = (trade: TradeName, row: Row) => choicesIn(row, member(trade));

/**
 * Names covers just the choices whose columns vary; the highlight and sample columns are called
 * the same in either kind of row. A column that the row lacks reads as not chosen.
 */
function choicesIn(row: Row, names: Names): Choices {
  const has = (name: string) => isChosen(row[name]);
  return {
    proposal: has(names.proposal),
    work: has(names.work),
    measurement: has(names.measurement),
    taskHours: has(names.taskHours),
    areaHours: has(names.areaHours),
    buildingHours: has(names.buildingHours),
    isByArea: row[names.view] === 'A',
    system: {
      job: has('jobPromo'),
      ticket: has('ticketPromo'),
      timesheet: has('timesheetPromo'),
      inspection: has('inspectionPromo'),
    },
    samples: {
      ticket: has('includeTicket'),
      timesheet: has('includeTimesheet'),
      inspection: has('includeInspection'),
    },
    ticketId: row['ticketId'],
    inspectionId: row['inspectionId'],
    service: Object.fromEntries(
      serviceHighlights.map((name, order) => [name, highlightIn(row[`${name}Data`], order)]),
    ) as Choices['service'],
  };
}

function highlightIn(text: unknown, order: number) {
  // A highlight without an order of its own takes its place in serviceHighlights. At place 5,
  // {"checked":"Y","order":2} gives order 2, and {"checked":"Y"} gives 5; a saved 0 is kept,
  // because ?? gives way to null and undefined alone.
  const { checked, isAlt, order: ownOrder } = parsed(text);
  return { isChosen: isChosen(checked), isAlternate: isChosen(isAlt), order: Number(ownOrder ?? order) };
}

function parsed(text: unknown): Fields {
  try {
    // The text "null" is valid JSON, and Object turns its null into an empty object, which
    // highlightIn can take apart without throwing.
    return Object(JSON.parse(String(text))) as Fields;
  } catch {
    // A missing column arrives here as the text "undefined", which doesn't parse, so the highlight
    // counts as not chosen.
    return {};
  }
}

/** What the request for a preview calls the choices that it brings along. */
const sentJanitorial: Record<string, string> = {
  proposal: 'ps_proposal',
  jobspecs: 'ps_job',
  buildingmeasurement: 'ps_measurement',
  areahours: 'ps_area',
  includeJobHighlight: 'jobPromo',
  includeTicketHighlight: 'ticketPromo',
  includeSampleTicket: 'includeTicket',
  ticketSelect: 'ticketId',
  includeTimesheetHighlight: 'timesheetPromo',
  includeSampleTimesheet: 'includeTimesheet',
  includeInspectionHighlight: 'inspectionPromo',
  includeSampleInspection: 'includeInspection',
  inspectionSelect: 'inspectionid',
};

/** The saved choices with those of a request, which may leave any of them open. */
export function requestedChoices(trade: TradeName, bid: Row, body: Fields): Choices {
  const columns = settingColumns(trade);
  const names =
    trade === 'Janitorial'
      ? sentJanitorial
      : {
          proposal: columns.proposal,
          workspecs: columns.work,
          taskView: columns.view,
          buildingmeasurement: columns.measurement,
          layoutmeasurement: columns.measurement,
        };
  // A field that is missing or empty leaves the saved choice alone, while "N" or false is kept and
  // switches it off.
  const sent = Object.entries(names).filter(([name]) => body[name] != null && body[name] !== '');
  const choices = savedChoices(trade, {
    ...bid,
    ...Object.fromEntries(sent.map(([name, column]) => [column, String(body[name])])),
  });
  // These flags sit inside the JSON text of a column, so they can't be laid over the row like the
  // others and are set afterwards. For sameday the field is includeSamedayHighlight; whether it is
  // the alternate page, and its order, stay as saved.
  for (const name of serviceHighlights) {
    const flag = body[`include${name[0].toUpperCase()}${name.slice(1)}Highlight`];
    if (flag != null) choices.service[name].isChosen = isChosen(flag);
  }
  return choices;
}
