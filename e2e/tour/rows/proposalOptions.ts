/*
 * Tour rows for the proposal options, with section ordering set on or off first.
 */
import { bid, demoBids } from '../bidRoutes.ts';
import type { Row } from '../row.ts';
import { inTurn, tap, type Step } from '../steps.ts';

const row = (name: string, shows: string, ...steps: Step[]): Row => ({
  name: `bids/proposal-options${name}`,
  state: 'member.bids.bid.proposalOptions',
  user: 'master',
  shows,
  steps,
});

/** The web site remembers for each session whether the sections are being ordered. */
const leaveMode =
  (button: 'Change' | 'Done'): Step =>
  async ({ page }) => {
    // Matches either label, since the button's text tells the current mode.
    const found = page.getByRole('button', { name: /^(Change|Done)$/ });
    // Clicks only when the label is the one to leave, so a remembered mode is not toggled back.
    // `open('Change')` therefore ends in ordering.
    if ((await found.innerText()) === button) await found.click();
  };
const open = (button: 'Change' | 'Done') =>
  inTurn(bid(demoBids.janitorial, 'proposalOptions'), leaveMode(button));

export const rows: Row[] = [
  row('', 'Page Numbering', open('Done')),
  row('-order', 'Your own sections', open('Change')),
  row('-name', 'Save', open('Change'), tap('Rename Terms')),
];
