import type { Flag } from '@/wiring/sessionUser';

/** What a customer's own building and its further buildings have in common. */
export interface Place {
  address?: string | null;
  city?: string | null;
  state?: string | null;
  zip?: string | null;
  firstName?: string | null;
  lastName?: string | null;
  title?: string | null;
  /** One or more addresses joined by ",". */
  email?: string | null;
  additional_firstName?: string | null;
  additional_lastName?: string | null;
  additional_title?: string | null;
  additional_email?: string | null;
  phone1?: string | null;
  phone1Type?: string | number | null;
  phone2?: string | null;
  phone2Type?: string | number | null;
  phone3?: string | null;
  phone3Type?: string | number | null;
  /** HTML; line breaks are "<br>". */
  notes?: string | null;
  alarm?: string | null;
  hasPhoto?: Flag | null;
  photoNum?: string | number | null;
}

/** A customer or prospect, which is also its own first building. */
export interface Customer extends Place {
  id: string;
  userid: string;
  name: string;
  isActive: Flag;
  isProspect: Flag;
  /** "1" commercial, "0" residential. */
  isCommercial: Flag;
  website?: string | null;
  dateCreated?: string;
  geofence?: string | null;
  geofenceAddress?: string | null;
  scoreGoal?: string | number | null;
  autoTicketCreation?: string | number | null;
  attachPDF?: string | number | null;
  termId?: string | number | null;
  productTaxId?: string | number | null;
  productsTaxable?: string | number | null;
  productsTaxType?: string | number | null;
  servicesTaxable?: string | number | null;
  serviceTaxId?: string | number | null;
  servicesTaxType?: string | number | null;
}

/** A further building of a customer. */
export interface CustomerBuilding extends Place {
  id: string;
  customerId: string;
  buildingname: string;
}

/**
 * A row of the account's one list of customers and buildings. Every customer has a row of its own and one for
 * each further building; `id` is the customer's in both.
 */
export interface CustomerBuildingEntry extends Omit<Customer, 'userid'> {
  /** Null on a customer's own row. */
  buildingId: string | null;
  /** The customer's name on both kinds of row. */
  buildingName: string;
  /** The building's name. */
  secondaryName?: string;
  realName: string;
  displayName: string;
  /** Its creation is still queued. Its id is a placeholder, which must never reach the server. */
  isUnsent?: boolean;
}

const address = ['address', 'city', 'state', 'zip'] as const;
const contacts = [
  'firstName',
  'lastName',
  'title',
  'email',
  'additional_firstName',
  'additional_lastName',
  'additional_title',
  'additional_email',
] as const;
const phones = ['phone1', 'phone1Type', 'phone2', 'phone2Type', 'phone3', 'phone3Type'] as const;

/** A second company that travels with the record; the app only gives it back as it came. */
const managingCompany = ['companyName', ...address, ...contacts, ...phones].map((field) => `pm_${field}`);

export const customerFields = [
  'id',
  'userid',
  'name',
  'isActive',
  'isProspect',
  'isCommercial',
  ...address,
  ...contacts,
  ...phones,
  'website',
  'notes',
  'dateCreated',
  ...managingCompany,
  'termId',
  'productTaxId',
  'productsTaxable',
  'productsTaxType',
  'servicesTaxable',
  'serviceTaxId',
  'servicesTaxType',
  'scoreGoal',
  'autoTicketCreation',
  'attachPDF',
  'geofence',
  'geofenceAddress',
  'alarm',
  'hasPhoto',
  'photoNum',
] as (keyof Customer)[];

export const buildingFields = [
  'id',
  'customerId',
  'buildingname',
  ...address,
  ...contacts,
  ...phones,
  'notes',
  'alarm',
  'hasPhoto',
  'photoNum',
] as (keyof CustomerBuilding)[];
