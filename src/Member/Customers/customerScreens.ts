import { isInside } from '@/common/Navigation/isInside';
import type { CustomerKind } from '@/domain/Customers/activeCustomer';
import type { StateName } from '@/wiring/stateName';

/** Customers and prospects share their screens. This is what differs. */
export interface CustomerScreens {
  kind: CustomerKind;
  /** To the user, and in records that name a kind. */
  label: 'Customer' | 'Prospect';
  list: StateName;
  create: StateName;
  info: StateName;
}

export const customerScreens: Readonly<Record<CustomerKind, CustomerScreens>> = {
  customer: {
    kind: 'customer',
    label: 'Customer',
    list: 'member.customers.select',
    create: 'member.customers.create',
    info: 'member.customers.customer.info',
  },
  prospect: {
    kind: 'prospect',
    label: 'Prospect',
    list: 'member.prospects.select',
    create: 'member.prospects.create',
    info: 'member.prospects.prospect.info',
  },
};

/** A state's name tells which of the two is on show. */
export function screensOf(state: string | undefined): CustomerScreens {
  return customerScreens[isInside(state, 'member.prospects') ? 'prospect' : 'customer'];
}
