import type { ShownInspect, ShownItem } from './rating';

export type InspectIds = Pick<ShownInspect, 'id' | 'localId'>;

/** What was changed in one inspect and isn't saved yet. */
export interface InspectDraft {
  inspect: InspectIds;
  name?: string;
  /** The chosen levels by `itemId`, which stays the same when an inspect is uploaded; null for N/A. */
  levels: Readonly<Record<string, string | null>>;
}

export function withDraft(inspect: ShownInspect, draft: InspectDraft | undefined): ShownInspect {
  if (!draft) return inspect;
  const { inspect: _, levels, ...fields } = draft;
  const rated = (item: ShownItem) => {
    const level = levels[item.itemId];
    return level === undefined ? item : { ...item, ratingLevelsId: level };
  };
  const name = fields.name ?? inspect.name;
  return { ...inspect, ...fields, name, inspectItems: inspect.inspectItems.map(rated) };
}
