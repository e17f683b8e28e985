/**
 * Holds the site's six follow-up texts, each wrapped in the same greeting and signature. Names in
 * braces are placeholders and stay as they are here. The ids "1" to "6" come from the position in
 * the list, so moving an entry changes its id, and a new type belongs at the end to leave the
 * others alone.
 */
const greeting = '{Dear First Name,}<br><br>';
const signature =
  '<br><br>{User First Name} {User Last Name}<br>{User Company Name}<br>{User Mobile Or Email}';

/**
 * `text` is only the middle of the message. Line breaks are written as markup, and flags as "0"
 * and "1", the form that the table's rows use.
 */
const template = (followUpType: string, sendSubject: string, text: string) => ({
  followUpType,
  useCustom: '0',
  useLogo: '1',
  usePhoto: '0',
  sendSubject,
  sendMessage: greeting + text + signature,
});

/** The site's own templates, which apply until a user writes others. */
export const globalTemplates = [
  template(
    'opportunity',
    'Thank you for the opportunity',
    'Thank you for inviting {User Company Name} to bid on the cleaning of {Company Name}. We will call soon to find a time for a walkthrough.',
  ),
  template(
    'walkthrough',
    'It was good to see {Company Name}',
    'Thank you for showing us around. We have all we need for your proposal, and will send it within a few days.',
  ),
  template(
    'first',
    'Any questions about our proposal?',
    'Did our proposal reach you? We are glad to explain how we got to the hours and what each visit includes.',
  ),
  template(
    'second',
    'Your cleaning proposal',
    'We would still like to work for {Company Name}. If the scope or the number of visits should change, we will adjust the proposal the same day.',
  ),
  template(
    'third',
    'Shall we hold a start date for you?',
    'Our crews are being scheduled for next month. Let us know if we should keep a place for {Company Name}.',
  ),
  template(
    'additional',
    'Staying in touch',
    '{Thanks First Name,} we enjoyed getting to know you. Whenever your cleaning is up for renewal, we would love to bid again.',
  ),
].map((row, at) => ({ id: String(at + 1), ...row }));
