/** The phone's own rows have numbers, such as `localId`. */
const isIdName = (name: string) => /id$/i.test(name) && !name.startsWith('local');

/** Flags that are compared with "1" and "0": those of the signed-in user, employees, supervisors and timesheets. */
const flags = new Set([
  'isAppRestricted',
  'hasBuildingRestrictions',
  'trackGPS',
  'applyAdjustments',
  'askFollowUp',
  'isActive',
  'contactSupervisor',
  'callSupervisor',
  'textSupervisor',
  'hasAlerts',
]);
const isFlagName = (name: string) => name.startsWith('access_') || flags.has(name);

/**
 * Reads JSON of the service. The server's ids and these flags are texts inside the app, whatever its database makes of
 * them. Only an id of 0 stays: it names no record, while "0" would pass for one.
 */
export const parseJson = (text: string): unknown => withTexts(JSON.parse(text), '');

/** A walk costs a list of megabytes a fifth more than bare parsing; with a reviver it takes eight times as long. */
function withTexts(value: unknown, name: string): unknown {
  if (typeof value === 'number') return (value && isIdName(name)) || isFlagName(name) ? String(value) : value;
  if (Array.isArray(value)) return value.map((item) => withTexts(item, name.replace(/s$/, '')));
  if (!isObject(value)) return value;
  for (const key in value) {
    const member = value[key];
    if (typeof member === 'number' || isObject(member)) value[key] = withTexts(member, key);
  }
  return value;
}

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;
