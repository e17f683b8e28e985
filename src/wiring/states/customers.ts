/*
 * Declares the router states of customers and prospects as two parallel trees over the same lazily
 * loaded screens. The state of a single record is an abstract parent of its info and bids, and for
 * customers also of notes and the building form. Those last two refuse an entry that lacks its
 * main parameter.
 */
import { needs } from './needs';
import { blank, frame, screen, type LoadScreen, type StateTable } from './screen';

// Customers and prospects share their screens; the state's name tells a screen which of the two it shows.
const select: LoadScreen = async () =>
  (await import('@/Member/Customers/CustomerSelect/customerSelect')).CustomerSelectCtrl;
const create: LoadScreen = async () =>
  (await import('@/Member/Customers/Create/customerCreate')).CustomerCreateController;
const record: LoadScreen = async () =>
  (await import('@/Member/Customers/Customer/customer')).CustomerController;
const info: LoadScreen = async () =>
  (await import('@/Member/Customers/Info/customerInfo')).CustomerInfoController;
const buildingForm: LoadScreen = async () =>
  (await import('@/Member/Customers/Building/customerBuilding')).CustomerBuildingController;
const bids: LoadScreen = async () =>
  (await import('@/Member/Customers/Bids/customerBids')).CustomerBidsController;
export const notes: LoadScreen = async () => (await import('@/Member/Customers/Notes/notes')).NotesController;

/**
 * Shared by both create states, so a parameter added here reaches customers and prospects alike.
 */
const origin = { params: blank('fromState', 'fromModule') };
const building = { params: { openBuilding: false } };

/**
 * The record states have no URL part of their own, so their children follow the frame directly:
 * the bids of a customer are at /member/customers/bids. No id appears there, which is why notes
 * and building depend on parameters that a reload loses.
 */
export const customers = {
  'member.customers': frame('/customers'),
  'member.customers.select': screen('', select),
  'member.customers.create': screen('/create', create, origin),
  'member.customers.customer': screen(undefined, record, { abstract: true }),
  'member.customers.customer.info': screen('/customerInfo', info, building),
  'member.customers.customer.bids': screen('/bids', bids),
  'member.customers.customer.notes': screen('/notes', notes, {
    params: blank('obj', 'service'),
    onEnter: needs('obj'),
  }),
  'member.customers.customer.building': screen('/building', buildingForm, {
    params: blank('type', 'title', 'building', 'edits', 'fromState', 'fromModule'),
    onEnter: needs('type'),
  }),

  'member.prospects': frame('/prospects'),
  'member.prospects.select': screen('', select),
  'member.prospects.create': screen('/create', create, origin),
  'member.prospects.prospect': screen(undefined, record, { abstract: true }),
  'member.prospects.prospect.info': screen('/info', info, building),
  'member.prospects.prospect.bids': screen('/bids', bids),
} satisfies StateTable;
