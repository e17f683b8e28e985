/** The names of the fields in which a record differs from its older copy. */
export function changedNames<T extends object>(now: T, before: Partial<T>): (keyof T & string)[] {
  // The server leaves an empty field out, and a field that the user emptied holds "".
  return (Object.keys(now) as (keyof T & string)[]).filter(
    (key) => String(now[key] ?? '') !== String(before[key] ?? ''),
  );
}

/**
 * What a save sends of a record that others change as well. `together` lists fields that only make sense with each
 * other, such as a phone number and its type: if one has changed, all of them go.
 */
export function changedFields<T extends object>(
  now: T,
  before: Partial<T>,
  together: readonly (readonly string[])[] = [],
): Partial<T> {
  return withPartners(now, changedNames(now, before), together);
}

export function withPartners<T extends object>(
  record: T,
  changed: readonly string[],
  together: readonly (readonly string[])[] = [],
): Partial<T> {
  const partners = together.filter((fields) => fields.some((name) => changed.includes(name))).flat();
  const sent = new Set([...changed, ...partners]);
  return Object.fromEntries(Object.entries(record).filter(([name]) => sent.has(name))) as Partial<T>;
}
