/*
 * Turns the flat phone, name and email fields of a place into titled boxes of rows. The version
 * for a building adds links to call or write. The version for a customer starts from that one,
 * replaces its phone box by one with fixed labels and strips the links from the rest.
 */
import { mailLink, phoneLink } from '@/common/Utils/links';
import { splitAddresses } from '@/common/Widgets/emailChips/addresses';
import { formatPhone } from '@/common/Widgets/phone/phoneFilter';
import { phoneNumberConst } from '@/common/Widgets/phone/phoneNumberConst';
import type { ContactBox, ContactRow } from '@/domain/Customers/contacts/contactBoxes';
import type { Place } from '@/domain/Customers/customer';

const phones = [1, 2, 3] as const;
const customerPhoneLabels = { 1: 'Mobile', 2: 'Fax', 3: 'Other' };

/** Of the bid's building: a tap calls or writes. */
export function buildingContacts(place: Place): ContactBox[] {
  // The label comes from the option list of the same position, indexed by the stored type: phone2
  // with type '5' takes entry 5 of phone2Options, "Mobile". A missing type counts as 0.
  const phoneRows = phones.map((at): ContactRow => {
    const url = phoneLink(place[`phone${at}`]);
    return {
      label: phoneNumberConst[`phone${at}Options`][Number(place[`phone${at}Type`] ?? 0)],
      text: formatPhone(place[`phone${at}`]),
      link: url ? { url, icon: 'call' } : undefined,
    };
  });
  return [
    { title: 'Phone', rows: phoneRows },
    { title: 'Contact', rows: personRows(place, '') },
    { title: 'Additional', rows: personRows(place, 'additional_') },
  ];
}

/** Of the customer behind that building: only to be read. */
export function customerContacts(customer: Place): ContactBox[] {
  // Drops the first box, so Phone has to stay first in buildingContacts.
  const [, ...people] = buildingContacts(customer);
  const phoneRows = phones.map((at) => ({
    label: customerPhoneLabels[at],
    text: formatPhone(customer[`phone${at}`]),
  }));
  return [
    { title: 'Phone', rows: phoneRows },
    ...people.map(({ title, rows }) => ({ title, rows: rows.map(({ label, text }) => ({ label, text })) })),
  ];
}

function personRows(place: Place, prefix: '' | 'additional_'): ContactRow[] {
  const email = place[`${prefix}email`];
  // Empty parts are filtered out before joining, so a lone last name gets no leading space.
  const name = [place[`${prefix}firstName`], place[`${prefix}lastName`]].filter(Boolean).join(' ');
  return [
    { label: 'Name', text: name },
    { label: 'Title', text: place[`${prefix}title`] },
    { label: 'Email', text: splitAddresses(email).join(', '), link: { url: mailLink(email), icon: 'mail' } },
  ];
}
