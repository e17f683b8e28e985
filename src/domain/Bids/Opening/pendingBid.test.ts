/*
 * Checks that bidOfLink gives the digits of a lone bidId in the app's own scheme, and undefined
 * for the other links.
 */
import { bidOfLink } from './pendingBid';

it.each([
  ['sparvikapp://?bidId=42', '42'],
  ['sparvikapp://', undefined],
  ['sparvikapp://?bidId=', undefined],
  ['sparvikapp://?bidId=42&user=7', undefined],
  ["sparvikapp://?bidId=1' or 1", undefined],
  ['sparvikapp://?token=42', undefined],
  ['https://elsewhere.example/?bidId=42', undefined],
])('%s names the bid %s', (link, bidId) => {
  expect(bidOfLink(link)).toBe(bidId);
});
