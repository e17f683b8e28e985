import { levelOf, type ShownArea, type ShownInspect, type ShownItem } from './rating';

// All scores are in whole percent, halves rounded up, and null where there is nothing to score.

const mean = (sum: number, weight: number) => (weight ? Math.round(sum / weight) : null);

/** The weighted mean of an inspect's rated items. Items rated N/A don't count, nor does their weight. */
export function calculateScore(items: readonly ShownItem[]): number | null {
  const rated = items.map((item) => ({ level: levelOf(item), weight: item.itemWeight }));
  const counted = rated.filter(({ level }) => level.id !== null);
  const sum = counted.reduce((total, { level, weight }) => total + Number(level.levelPercent) * weight, 0);
  return mean(
    sum,
    counted.reduce((total, { weight }) => total + weight, 0),
  );
}

/** The mean of an area's inspects. One without a score counts as 0. */
export function calculateAreaScore({ inspects }: { inspects: readonly Scored[] }): number | null {
  return mean(
    inspects.reduce((total, { areaScore }) => total + (areaScore ?? 0), 0),
    inspects.length,
  );
}

/** Every inspect weighs the same, whatever its area. */
export function calculateTotalBuildingScore(
  areas: readonly { inspects: readonly Scored[] }[],
): number | null {
  return calculateAreaScore({ inspects: areas.flatMap(({ inspects }) => inspects) });
}

type Scored = Pick<ShownInspect, 'areaScore'>;

/** The areas with this inspect in place of its earlier self, or added as the last of its area. */
export function withInspect(areas: readonly ShownArea[], inspect: ShownInspect): ShownArea[] {
  return areas.map((area) => {
    if (String(area.id) !== String(inspect.inspectionAreaId)) return area;
    const isKnown = area.inspects.some((other) => isSameInspect(other, inspect));
    const inspects = isKnown
      ? area.inspects.map((other) => (isSameInspect(other, inspect) ? inspect : other))
      : [...area.inspects, inspect];
    return { ...area, inspects };
  });
}

export function withoutInspect(areas: readonly ShownArea[], inspect: ShownInspect): ShownArea[] {
  return areas.map((area) => ({
    ...area,
    inspects: area.inspects.filter((other) => !isSameInspect(other, inspect)),
  }));
}

type Ids = Pick<ShownInspect, 'id' | 'localId'>;

/** By the server's id where both have one. */
export function isSameInspect(a: Ids, b: Ids): boolean {
  return a.id && b.id ? String(a.id) === String(b.id) : !!a.localId && a.localId === b.localId;
}
