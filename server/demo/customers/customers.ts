/*
 * Creates the demo company's customers, prospects and extra buildings under fixed ids, and on
 * request a mass of further customers. Everything but the names and a few flags is derived by
 * customerNamed from a running number, so the same number gives the same address, phone and
 * contact on each run. Other demo steps refer to these ids, so changing the order of places or
 * trades moves names to other ids.
 */
import type { Site } from '../../site.ts';
import { customer, customerBuilding } from '../../tables/customers/tables.ts';
import { brightside, northwind } from '../account/people.ts';
import { streets } from './positions.ts';

const places = ['Harbor', 'Hilltop', 'Riverside', 'Parkview', 'Lakeside', 'Old Town', 'Westgate', 'Cascade'];
const trades = ['Dental', 'Law Offices', 'Fitness', 'Montessori School', 'Credit Union', 'Veterinary Clinic'];

/** The company's customers. Ids 12, 112 and 120 contain one another, for whoever compares ids as texts. */
export function customers(site: Site) {
  const records = site.records(brightside);
  const names = places.flatMap((place) => trades.map((trade) => `${place} ${trade}`));
  // Eight places times six trades make 48 names with the ids 12 to 59. "Hilltop Law Offices" is at
  // 7 and so gets 19.
  names.forEach((name, at) => records.create(customer, customerNamed(name, at), String(12 + at)));

  // They go on counting, so that each has an address, a phone and a contact of its own.
  let next = names.length;
  // The first number handed out is 48, so Maple Court Apartments lies at 100 + 48 * 17 = 916,
  // Glisan St.
  const another = (name: string) => customerNamed(name, next++);
  records.create(customer, { ...another('Maple Court Apartments'), isCommercial: '0' }, '112');
  const bodyShop = another('Quinn & Sons "Auto" <Body> Shop');
  records.create(customer, { ...bodyShop, autoTicketCreation: '1' }, '120');
  records.create(customer, { ...another('Eastmoreland Theater'), isActive: '0' }, '121');
  // A prospect may bear a customer's name.
  records.create(customer, { ...another(names[0]), isProspect: '1' }, '130');
  for (const [at, name] of ['Pearl Street Brewing', 'Sellwood Library', 'Tabor Yoga'].entries()) {
    records.create(customer, { ...another(name), isProspect: '1' }, String(131 + at));
  }

  const buildings: [customerId: string, buildingname: string][] = [
    ['12', 'North Clinic'],
    ['12', 'Laboratory'],
    ['112', 'House B'],
    ['112', 'House C'],
    ['120', 'Paint Shop'],
  ];
  buildings.forEach(([customerId, buildingname], at) => {
    // Borrows a customer's address and phone for the building and drops the rest. North Clinic is
    // at 0, so number 9 gives it 253 Cedar Rd.
    const { address, city, state, zip, phone1, phone1Type } = customerNamed(buildingname, at + 9);
    const place = { address, city, state, zip, phone1, phone1Type, hasPhoto: '0', photoNum: '0' };
    records.create(customerBuilding, { customerId, buildingname, ...place }, String(12 + at));
  });

  site.records(northwind).create(customer, customerNamed('Northwind Secret Client', 1), '900');
}

/** Customers by the thousand, to feel how lists behave. */
export function manyCustomers(site: Site, count: number) {
  const records = site.records(brightside);
  for (let at = 0; at < count; at++) {
    // Place and trade repeat together after 24 rows, so the number keeps names apart: "Harbor
    // Dental 1" is followed by "Harbor Dental 25". Addresses start from 0 again and repeat those
    // of the customers above.
    const name = `${places[at % places.length]} ${trades[at % trades.length]} ${at + 1}`;
    records.create(customer, customerNamed(name, at));
  }
}

/**
 * House numbers grow by 17, so two numbers don't share an address. First and last names repeat as
 * a pair after 7 * 8 = 56 numbers, phones after 9000. The address must keep the form "number word
 * word", which positionOf reads.
 */
function customerNamed(name: string, at: number) {
  const mailName = name.toLowerCase().replace(/[^a-z]+/g, '');
  return {
    name,
    isActive: '1',
    isProspect: '0',
    isCommercial: '1',
    address: `${100 + at * 17} ${streets[at % streets.length]}`,
    city: 'Portland',
    state: 'OR',
    zip: String(97201 + (at % 30)),
    firstName: ['Ana', 'Ben', 'Chloe', 'David', 'Erin', 'Farid', 'Gwen'][at % 7],
    lastName: ['Wong', 'Murphy', 'Silva', 'Larsen', 'Haddad', 'Novak', 'Reyes', 'Tanaka'][at % 8],
    email: `office@${mailName}.example`,
    phone1: `503555${String(1000 + (at % 9000))}`,
    phone1Type: '0',
    scoreGoal: '90',
    hasPhoto: '0',
    photoNum: '0',
  };
}
