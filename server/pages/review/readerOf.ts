import type { Records } from '../../store/records.ts';
import type { Row, Value } from '../../store/table.ts';
import { customer, customerBuilding } from '../../tables/customers/tables.ts';
import { sentInspections } from '../../tables/email/histories.ts';
import { inspection } from '../../tables/inspections/tables.ts';

/** A place has up to four people to write to, each in columns of this beginning. */
const people = ['', 'additional_', 'pm_', 'pm_additional_'];

/**
 * A link doesn't say who follows it, so it is the first addressee of its e-mail: by name, or by address when the
 * customer has no such contact.
 */
export function readerOf(records: Records, email: Row): Value {
  const address = records.first(sentInspections.recipients, { emailId: email['id'] })?.['emailAddress'];
  const inspected = records.get(inspection, email['inspectionId']);
  const places = [
    records.get(customerBuilding, inspected?.['customerBuildingId']),
    records.get(customer, inspected?.['customerId']),
  ];
  for (const place of places) {
    const person = people.find((start) => isSameAddress(place?.[`${start}email`], address));
    const name = person !== undefined && [place![`${person}firstName`], place![`${person}lastName`]];
    if (name && name.some(Boolean)) return name.filter(Boolean).join(' ');
  }
  return address ?? null;
}

const isSameAddress = (one: Value | undefined, other: Value | undefined) =>
  !!one && String(one).toLowerCase() === String(other).toLowerCase();
