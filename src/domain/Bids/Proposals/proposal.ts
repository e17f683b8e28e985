/*
 * Works out which members the proposal record of a trade has. Small helpers spell out the
 * repetitive names, and a table pairs sets of trades with the members they share. The table is
 * built once, when the module loads, so the helpers have to stand above it. A lookup then joins
 * the members of every set that the trade belongs to, and the proposal services hand that list to
 * their base class as the whitelist of their table.
 */
import { tradeKeys, type TradeKey } from '@/wiring/tradeColumns/tradeKey';
import { names, type Numeric } from '../Records/wire';

/** The texts and choices of a printed proposal, and the values of the price worksheet. */
export type Proposal = Record<string, Numeric | null | undefined>;

/**
 * Used for members that nearly all trades have. A trade added to `tradeKeys` later joins each of
 * these groups by itself, but none of the groups that list their trades, so both kinds need a look
 * then. `allBut('janitorial', 'tile')` keeps carpet and window, for example.
 */
const allBut = (...others: TradeKey[]) => tradeKeys.filter((key) => !others.includes(key));

/** `numbered('servicem', 2)` is `servicem1` and `servicem2`. */
const numbered = (stem: string, count: number) => Array.from({ length: count }, (_, at) => stem + (at + 1));

/** A section of the proposal: its own member, its numbered texts and its switch. */
const section = (stem: string, texts = 1) => [stem, ...numbered(`${stem}m`, texts), `cb_${stem}`];

/**
 * Seven stems with six numbers each make 42 members, stem by stem: `rname1` to `rname6`, then
 * `rcompany1` and so on. Unlike a section, they have neither a bare stem nor a `cb_` switch.
 */
const references = names('rname rcompany raddress rcity rstate rzip rphone').flatMap((stem) =>
  numbered(stem, 6),
);

/** Each group of members, with the trades whose records have it. */
const groups: [trades: readonly TradeKey[], members: readonly string[]][] = [
  [
    tradeKeys,
    [
      'id',
      ...section('special', 2),
      ...numbered('specialc', 3),
      ...section('service', 2),
      ...section('supervision'),
      ...section('supplies'),
      ...section('cancellation'),
      ...section('insurance', 4),
      ...numbered('insurancec', 7),
      ...section('agreement'),
      ...numbered('referencesm', 4),
      ...numbered('referencesc', 6),
      ...references,
      ...names(
        'initialchargeamt initialm1 initialc1 initialc2 initialf1 cb_initial price priceincreasem1 cb_term',
        'agreement_fillsource ag_useSignature ag_date cb_pagenumbers',
        'coverpageoff coverpagetitle coverpagedate coverpagename coverpagetelephone coverpagefax',
        'coverpageemail coverpagewebsite coverpageoptional covertitle coverfullname coverfirstname',
        'coverlastname coverdaytimephone coverfax coveremail coverwebsite coveroptional contactfirstname',
        'contactlastname coverletter rcoverletter includesalutation formatcoverletter cl_addressSource',
        'cl_useBuildingAddressContact cl_useCustomerAddressContact cl_buildingAddressContact',
        'cl_customerAddressContact cl_buildingSalutation cl_customerSalutation cl_includeSubject cl_subject',
        'cl_closing1 cl_closing2 cl_useClosing3 cl_closing3 cl_useClosingCompanyName cl_useSignature',
        'useCustomHeading customHeading useHeading heading useCustomerInfo includeCustomerInfo',
        'includeBuildingInfo',
      ),
    ],
  ],
  [
    allBut('maid'),
    [
      ...names('general invoicing equipment employee philosophy').flatMap((stem) => section(stem)),
      ...section('compensation', 2),
      ...names('equal equaloppm1 cb_equal'),
    ],
  ],
  [
    allBut('disinfecting'),
    names(
      'userAccess_id wages overheadchange profitchange signature customerName email emailSubject',
      'emailMessage emailClosing1 emailClosing2 emailClosing3 emailUseClosing1 emailUseClosing2',
      'emailUseClosing3 emailUseClosingName',
    ),
  ],
  [allBut('tile'), names('specialm3 specialc4')],
  [allBut('janitorial', 'tile'), names('specialm4 specialm5 specialc5 specialc6')],
  [allBut('janitorial', 'disinfecting'), names('user_id report_id useCustomPricing pricegen_hasEmptyPrice')],
  [['carpet', 'construction', 'maid', 'moving', 'tile'], names('minprice useminprice')],
  [['carpet', 'construction', 'maid', 'tile', 'window'], names('pricegen_showWorksheet')],
  [['carpet', 'maid', 'tile', 'window'], names('moneysymbol')],
  [['carpet', 'maid'], names('priceGen_showUpholstry')],
  [
    ['maid', 'window'],
    [
      ...names('who_we_are payment team guarantee').flatMap((stem) => section(stem)),
      ...section('price_schedule', 2),
      ...names('specialm6 specialc7'),
    ],
  ],
  [['janitorial', 'construction', 'disinfecting'], names('li_useSignature li_date')],
  [['janitorial', 'disinfecting'], names('useLiability useLiabilityCustom liabilityWording')],
  [
    ['janitorial'],
    names(
      'userid reportid use_initialchargeamt use_initialf1 priceincreasem2 priceperannumvalue',
      'coverpageshowimage taxes overhead otherexpenses profit minprofit finalprice usewages usetaxes',
      'useoverhead useother useprofit useminprofit prophours userhours hourly_rate',
    ),
  ],
  [
    ['window'],
    names(
      'specialm7 specialm8 specialm9 specialc8 specialc9 isCommercial minPrice useMinPrice access condition',
      'pricegen_showGutter pricegen_accessibility pricegen_condition pricegen_incStandard',
      'pricegen_incSliding pricegen_incFrench pricegen_incScreens pricegen_incGrids pricegen_incHWD',
      'pricegen_incGutters',
    ),
  ],
  [['construction'], names('glass glassm1 customerNameGlass glass_fillsource priceGen_showWindowCleaning')],
  [['carpet'], names('res_wages res_minprice res_useminprice')],
  [['disinfecting'], names('userId userAccessId bidId')],
  [['moving'], names('unitsPerMonth')],
];

/**
 * The groups add up, so a longer run of texts is spread over several of them. Of the `specialm`
 * texts, tile has 1 and 2 from the group of all trades, janitorial goes up to 3, moving to 5, maid
 * to 6 and window to 9. Spelling and case belong to the name: carpet has `minprice`, window has
 * `minPrice`.
 */
export function proposalFieldsOf(trade: TradeKey): string[] {
  // A group without the trade gives an empty list, which `flatMap` flattens away. Members keep the
  // order of the groups, and a name put into two groups of the same trade would come out twice, as
  // nothing removes duplicates. Each call makes a new array.
  return groups.flatMap(([trades, members]) => (trades.includes(trade) ? members : []));
}
