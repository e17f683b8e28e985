/*
 * Checks that reserved characters are escaped while the plus signs between the parts stay bare,
 * even before an empty zip.
 */
import { mapLink } from './mapService';

it('keeps every character of an address in its map link', () => {
  const address = { street: '5 A&B St #3', city: 'Denver?', state: 'CO', zip: null };
  expect(mapLink(address, 'Android')).toBe('geo:0,0?q=5%20A%26B%20St%20%233+Denver%3F+CO+');
  expect(mapLink(address, 'macOS')).toMatch(/^https:.*=5%20A%26B%20St%20%233\+Denver%3F\+CO\+$/);
});
