import { convertFtToMetric, type Measure } from '@/common/Filters/feetAndMetres';
import { recordWords } from '@/wiring/recordWords';

/** What a queued change says of a room. A correction has only what was changed. */
interface MeasuredRoom {
  description?: unknown;
  qty?: unknown;
  length?: unknown;
  width?: unknown;
  sqft?: unknown;
  surface?: unknown;
  /** Of a stairwell. */
  stories?: unknown;
}

export function measuredIn(
  table: string,
  action: string,
  fields: Record<string, unknown>,
): MeasuredRoom | undefined {
  // Express entry sends the name and the floor in one of these.
  if (action.startsWith('addRoomTo')) {
    const description = fields['area_id'] ?? fields['desc'] ?? fields['description'];
    return { ...fields, description, surface: fields['floortype'] ?? fields['floorType'] };
  }
  const stairwell = fields['stairInfo'] as MeasuredRoom | undefined;
  if (stairwell) return { ...stairwell, sqft: undefined, stories: stairwell.sqft };
  return (fields['roomInfo'] ?? fields['measurementInfo']) as MeasuredRoom | undefined;
}

/** Such as: 2 of 20 × 15 ft, carpet. A correction has only what was changed. */
export function measurementsOf(room: MeasuredRoom, isMetric: boolean): string {
  const surface = String(room.surface ?? '');
  return [sizeOf(room, isMetric), recordWords[surface] ?? surface].filter(Boolean).join(', ');
}

function sizeOf({ qty, length, width, sqft, stories }: MeasuredRoom, isMetric: boolean): string {
  const shown = (feet: unknown, measure: Measure) =>
    Number(Number(convertFtToMetric(Number(feet), isMetric, measure)).toFixed(1));
  const sides = [length, width].map((side) => shown(side, 'length') || 0);
  const [side, area] = isMetric ? ['m', 'm²'] : ['ft', 'sq ft'];
  let size = '';
  if (Number(stories)) size = `${Number(stories)} stories`;
  else if (sides.every(Boolean)) size = `${sides.join(' × ')} ${side}`;
  else if (Number(sqft)) size = `${shown(sqft, 'area')} ${area}`;
  return size && Number(qty) > 1 ? `${Number(qty)} of ${size}` : size;
}
