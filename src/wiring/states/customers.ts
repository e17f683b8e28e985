import { needs } from './needs';
import { blank, frame, placeholder, screen, type StateTable } from './screen';

// Customers and prospects share their screens; the state's name tells a screen which of the two it shows.
const select = placeholder;
const create = placeholder;
const info = placeholder;
const bids = placeholder;

const origin = { params: blank('fromState', 'fromModule') };
const building = { params: { openBuilding: false } };

export const customers = {
  'member.customers': frame('/customers'),
  'member.customers.select': screen('', select),
  'member.customers.create': screen('/create', create, origin),
  'member.customers.customer': frame(),
  'member.customers.customer.info': screen('/customerInfo', info, building),
  'member.customers.customer.bids': screen('/bids', bids),
  'member.customers.customer.notes': screen('/notes', placeholder, {
    params: blank('obj', 'service', 'offlineService'),
    onEnter: needs('obj'),
  }),
  'member.customers.customer.building': screen('/building', placeholder, {
    params: blank('type', 'title', 'building', 'fromState', 'fromModule'),
    onEnter: needs('type'),
  }),

  'member.prospects': frame('/prospects'),
  'member.prospects.select': screen('', select),
  'member.prospects.create': screen('/create', create, origin),
  'member.prospects.prospect': frame(),
  'member.prospects.prospect.info': screen('/info', info, building),
  'member.prospects.prospect.bids': screen('/bids', bids),
} satisfies StateTable;
