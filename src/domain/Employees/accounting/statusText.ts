/**
 * Turns the status and the error code of a failed transfer into words for the user. The status
 * decides first; the code is looked up in the table of refusals only when the status is 400.
 * Whatever isn't recognised gets a general text, so the caller has something to show for every
 * failure. This constant is the shared ending of the texts that name nothing for the user to
 * correct.
 */
const tryLater = 'Please try again later or contact support.';

/** Why the accounting package refuses a record, by its error code. */
const refusals: Partial<Record<string, string>> = {
  '2010': `an erroneous property being given to QuickBooks. ${tryLater}`,
  '2020':
    'a required property not being given to QuickBooks. Please ensure both First and Last names are present and try again.',
  '2030': `an erroneous id value being given to QuickBooks. ${tryLater}`,
  '2040':
    'an erroneous symbol being given to QuickBooks. Please remove any non-letter symbols and try again.',
  '2210': 'an invalid email address. Please check for proper email address formatting and try again.',
  '2240': 'a number being outside of the available range. Please check numeric values and try again.',
  '2500': `an invalid reference. ${tryLater}`,
  '5030':
    'this feature not being included in your QuickBooks Simple Start subscription. Please upgrade your QuickBooks subscription before trying again.',
  '6000': `the QuickBooks Employee reference not being found. ${tryLater}`,
  '6240':
    'the QuickBooks Employee Display Name already being used. Please change the duplicate name in Sparvik and try again.',
  '6290':
    'a QuickBooks Employee Id not being found. Please ensure the Employee of this Timesheet exists in QuickBooks and try again.',
  '6300': `the Employee status being missing from a QuickBooks TimeActivity. ${tryLater}`,
  '6360': `one of Start and End times not being found. ${tryLater}`,
  '6370': 'the start time coming after the end time. Please adjust the time and try again.',
  '6380': 'a time being outside of the available range. Please adjust the time and try again.',
};

/** The end of a sentence such as "The transfer failed because of…". */
export function statusText(qbStatus: string | number | null | undefined, qbCode?: string | null): string {
  // `switch` compares strictly, so the status becomes a text first: 400 and '400' then take the
  // same case. Null and undefined match none and reach the default.
  switch (String(qbStatus ?? '')) {
    case '400':
      // Code '6240' gives the text about the display name; '9999' isn't in the table and gives the
      // general one, as does a missing code.
      return refusals[qbCode ?? ''] ?? `an unidentified QuickBooks error. ${tryLater}`;
    case '401':
      return 'an authentication error. Please try reconnecting to QuickBooks and try again.';
    case '500':
      return 'an Internal Server Error. Please try again later.';
    // Other statuses, such as 403 or 503, end here too, whatever their code.
    default:
      return `an unidentified connection error. ${tryLater}`;
  }
}
