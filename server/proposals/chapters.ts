/*
 * Writes the text of a proposal, chapter by chapter, as blocks that say nothing about the final
 * format. Each chapter's function takes what it needs from the subject (company, customer,
 * building, bid and trade) and returns its blocks in reading order. Most of the choices lie in the
 * price: janitorial bids take it from their proposal row, the other trades from their wording
 * rows, where it is free text.
 */
import type { Row } from '../store/table.ts';
import { sameId } from '../store/values.ts';
import { buildingFrequencies, oneTimeId } from '../tables/bids/catalogue/frequencies.ts';
import { roomsOfBid, sqftOf } from '../tables/bids/footage.ts';
import { janitorialProposal } from '../tables/bids/partTables.ts';
import { bidColumnOf, wordingOf } from '../tables/bids/priceTables.ts';
import type { TradeName } from '../tables/bids/trades.ts';
import { facts, grid, heading, line, list, note, space, text, title, type Block } from './blocks.ts';
import { counted, inMoney, inSqft, inWords } from './numbers.ts';
import { addressOf, fullName, type Subject } from './subject.ts';
import { measuredAreas } from './work.ts';

export interface Chapter {
  id: number;
  name: string;
  /** The cover page and the letter stay in front. */
  isFixed?: boolean;
  /** The next chapter begins a new page. */
  endsPage?: boolean;
  /**
   * Returns the blocks in reading order. A chapter that is the same for everybody, such as the
   * terms, can ignore the subject.
   */
  write: (subject: Subject) => Block[];
}

/**
 * In lower case, because the names stand in the middle of sentences; yourService capitalizes its
 * own. The Record type makes a new trade without a name here a type error.
 */
const services: Record<TradeName, string> = {
  Janitorial: 'janitorial service',
  Maid: 'home cleaning',
  Carpet: 'carpet care',
  Window: 'window cleaning',
  Tile: 'tile and hard floor care',
  Moving: 'move in and move out cleaning',
  Construction: 'post-construction cleaning',
  Disinfect: 'disinfecting service',
};

const companyOf = ({ company }: Subject) => String(company['companyname']);
const serviceOf = ({ trade }: Subject) => services[trade.moduleName];

/** What a new proposal says, in its first order. */
export const chapters: Chapter[] = [
  { id: 1, name: 'Cover Page', isFixed: true, endsPage: true, write: coverPage },
  { id: 2, name: 'Cover Letter', isFixed: true, endsPage: true, write: coverLetter },
  { id: 3, name: 'Who We Are', write: whoWeAre },
  { id: 4, name: 'How We Work', write: howWeWork },
  { id: 5, name: 'Your Service', endsPage: true, write: yourService },
  { id: 6, name: 'Price', write: price },
  { id: 7, name: 'Terms', write: terms },
  { id: 8, name: 'Acceptance', write: acceptance },
];

/**
 * Rows without a value are left out by facts, so a company with no phone or e-mail gets no empty
 * label.
 */
function coverPage(subject: Subject): Block[] {
  const { company, customer, building, author } = subject;
  return [
    space('triple'),
    space('triple'),
    title(`Proposal for ${serviceOf(subject)}`),
    text(subject.name),
    space('double'),
    facts(
      ['Prepared for', customer['name']],
      ['Building', building.name],
      ['Address', building.address],
      ['Date', subject.date],
    ),
    space('double'),
    facts(
      ['Prepared by', author],
      ['Company', companyOf(subject)],
      ['Address', addressOf(company)],
      ['Phone', phone(company['companyPhone'])],
      ['Email', company['email']],
    ),
  ];
}

function coverLetter(subject: Subject): Block[] {
  const { customer, building, author } = subject;
  // A customer without a contact is greeted with "Hello,". The filters below drop the missing
  // parts before joining, so that neither the address nor the signature has a blank line.
  const contact = fullName(customer);
  return [
    text(subject.date),
    text([contact, customer['name'], addressOf(customer)].filter(Boolean).join('\n')),
    text(contact ? `Dear ${contact},` : 'Hello,'),
    text(
      `Thank you for the time you took to show us ${building.name}. We looked closely at how the building is used, and this proposal for ${serviceOf(subject)} is written for it alone.`,
    ),
    text(
      'On the next pages you will find who we are, what our crew will do and how often, and what it costs. Nothing in it is hidden in small print: if a task is not listed and you expect it, tell us and we will add it.',
    ),
    text(
      'I will call you in the next few days to answer your questions. You can also reach me at any time at the number on the cover.',
    ),
    text(`Kind regards,`),
    space('double'),
    text([author, companyOf(subject)].filter(Boolean).join('\n')),
  ];
}

function whoWeAre(subject: Subject): Block[] {
  return [
    heading('Who We Are'),
    text(
      `${companyOf(subject)} is a local company. Our customers know their crew by name, and they know whom to call when something is not as it should be.`,
    ),
    list(
      'Every employee is screened, trained and insured before the first shift',
      'The same people come to your building, so they know it well',
      'A supervisor visits during the shift and not only after a complaint',
    ),
  ];
}

function howWeWork(): Block[] {
  return [
    heading('How We Work'),
    text('A clean building is the result of a plan that is kept. Ours has four steps:'),
    list(
      'We measure your building and list each task with its frequency',
      'The crew works by that list and checks off what is done',
      'We inspect the building with you and rate what we see',
      'What falls short is done again at no charge, and the plan is adjusted',
    ),
  ];
}

function yourService(subject: Subject): Block[] {
  const { records, bid, trade } = subject;
  const areas = measuredAreas(subject);
  // Window bids are not measured by floor area. Their 0 makes the "Measured" value an empty
  // string, and facts then leaves the row out.
  const sqft = trade.moduleName === 'Window' ? 0 : sqftOf(roomsOfBid(records, trade.moduleName, bid['id']));
  return [
    heading('Your Service'),
    facts(
      ['Service', capital(serviceOf(subject))],
      ['Building', subject.building.name],
      ['Visits', inWords(visitsOf(bid)?.name ?? '')],
      ['Measured', sqft ? `${inSqft(sqft)} sq. ft. in ${counted(areas.length, 'area')}` : ''],
    ),
    ...(areas.length ? [text('We will clean these areas:'), list(...areas)] : []),
  ];
}

/**
 * Needs at least one character, as words[0] of an empty string is undefined and would throw.
 */
const capital = (words: string) => words[0].toUpperCase() + words.slice(1);

/**
 * Undefined when the bid has no known frequency. Each caller has its own way out: yourService
 * leaves out the row, and the price says "as agreed".
 */
const visitsOf = (bid: Row) => buildingFrequencies.find(({ id }) => sameId(String(id), bid['frequencyid']));

function price(subject: Subject): Block[] {
  // No lines means that no price is known yet, and a sentence takes the place of an empty table.
  const lines = priceLines(subject);
  return [
    heading('Price'),
    lines.length
      ? grid(
          [
            { name: 'Service', width: 70 },
            { name: 'Price', width: 30, isNumber: true },
          ],
          lines,
        )
      : text('We will agree on the price together.'),
    note('Sales tax is added where the law asks for it.'),
  ];
}

/**
 * One row of service and price for each line of the table. An empty list makes the chapter say
 * that the price is still to be agreed.
 */
function priceLines({ records, bid, currency, trade: { moduleName } }: Subject): string[][] {
  if (moduleName !== 'Janitorial') {
    return records
      .find(wordingOf[moduleName], { [bidColumnOf(moduleName)]: bid['id'] })
      .map((row) => [String(row['wording'] ?? ''), priceOf(row, currency)]);
  }
  // A bid without a proposal row falls back to the table's empty row, so the columns can be read
  // either way.
  const { compensation, compensationm1, finalprice } =
    records.first(janitorialProposal, { reportid: bid['id'] }) ?? janitorialProposal.empty;
  // Here the text in compensationm1 stands in place of a price, and the price cell stays empty. It
  // comes before the test of finalprice, which then plays no part.
  if (compensation === 'Y') return [[String(compensationm1 ?? ''), '']];
  const visits = visitsOf(bid);
  // An unknown frequency counts as monthly too, since only the one-time id gives "for the visit".
  const unit = visits?.id === oneTimeId ? 'for the visit' : 'a month';
  // An empty, zero or non-numeric finalprice gives no line at all, so that "0.00 a month" is never
  // offered.
  return Number(finalprice)
    ? [
        [
          `Janitorial service as specified, ${inWords(visits?.name ?? 'as agreed').toLowerCase()}`,
          `${inMoney(finalprice, currency.major)} ${unit}`,
        ],
      ]
    : [];
}

/** The price is free text, such as "1,250.50", "1.250,50" or "on request", and is given as typed. */
function priceOf({ price, currency_symbol, price_unit }: Row, currency: Subject['currency']): string {
  // With "$" as the major symbol, "1.250,50" and "per apartment" give "$1.250,50 per apartment",
  // while "45" and "/visit" give "$45/visit". The text is never parsed as a number, because its
  // separators may follow either custom.
  const typed = String(price ?? '').trim();
  // "/visit" joins the price, "per apartment" stands apart.
  const unit = String(price_unit ?? '').replace(/^\s*(?=[\p{L}\d])/u, ' ');
  // One digit from 1 to 9 makes it a price. "on request" has none and goes on to the line below,
  // which returns it without symbol or unit; "0.00" ends there as an empty cell.
  if (/[1-9]/.test(typed)) return withSymbol(typed, currency_symbol, currency) + unit;
  // Words need no unit, and "0.00" is no price.
  return /\p{L}/u.test(typed) ? typed : '';
}

/**
 * The minor symbol follows the price and the major one precedes it, but only when the text begins
 * with a digit, a dot or a comma. So "45" becomes "$45", while "$45" doesn't get a second sign and
 * "from 45" stays as typed.
 */
function withSymbol(price: string, symbol: unknown, { major, minor }: Subject['currency']): string {
  if (symbol === 'minor') return price + minor;
  return symbol === 'major' && /^[\d.,]/.test(price) ? major + price : price;
}

/**
 * The 60 days count from the date that the cover page and the letter show.
 */
function terms(): Block[] {
  return [
    heading('Terms'),
    list(
      'The price holds for 60 days from the date of this proposal',
      'We bring our own equipment and cleaning agents; you provide paper, soap and liners unless listed',
      'Invoices are due within 30 days',
      'Either side may end the service with 30 days’ notice in writing',
      'We carry general liability and workers’ compensation insurance',
    ),
  ];
}

function acceptance(subject: Subject): Block[] {
  return [
    heading('Acceptance'),
    text(
      `With a signature below, ${subject.customer['name']} accepts this proposal and asks ${companyOf(subject)} to begin.`,
    ),
    line('Name and title', 'Signature', 'Date'),
  ];
}

/**
 * Only ten bare digits are regrouped: "1234567890" becomes "(123) 456-7890". Any other text stays
 * as it is, and a missing number becomes an empty string, which facts leaves out.
 */
const phone = (digits: unknown) => String(digits ?? '').replace(/^(\d{3})(\d{3})(\d{4})$/, '($1) $2-$3');
