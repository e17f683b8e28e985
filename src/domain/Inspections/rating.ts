import { nullRatingConst } from '@/wiring/nullRatingConst';

// An inspection has areas. An inspect is one pass of the inspector over an area; it holds a rated item for each item
// of that area. The server answers numbers as texts, and the records below travel as they are.

type Numeral = string | number | null;

export interface InspectionArea {
  id: string;
  inspectionId: string;
  areaDescription: string;
  areaDescriptionLang?: string | null;
  areaDescriptionEn?: string | null;
  printOrder: Numeral;
  isTemplate?: Numeral;
  pageBreak?: Numeral;
  originalName?: string | null;
}

export interface Inspect {
  id?: string;
  inspectionId: string;
  inspectionAreaId: string;
  name: string | null;
  /** In whole percent; null while nothing in it is rated. */
  areaScore: Numeral;
  isDeficient: Numeral;
  nameLang?: string | null;
  nameEn?: string | null;
}

export interface RatedItem {
  id?: string;
  inspectId: string;
  itemId: string;
  comment: string | null;
  /** The scale that the item is rated on. */
  ratingsId: string;
  /** The chosen level of that scale; null for N/A. */
  ratingLevelsId: string | null;
  commentLang?: string | null;
  commentEn?: string | null;
}

export interface ItemImage {
  id: string;
  inspectToItemId: string;
  name: string;
}

export interface RatingLevel {
  id: string;
  ratingId: string;
  name: string;
  /** Six hexadecimal digits. */
  color: string;
  levelPercent: Numeral;
  /** 1 for a level that needs work. */
  deficient: Numeral;
  isDefault?: Numeral;
}

/** An item that an area asks to rate, with the level that a new inspect starts from. */
export interface AreaItem extends Pick<RatedItem, 'itemId' | 'ratingsId' | 'ratingLevelsId'> {
  inspectionAreaId: string;
  itemDescription: string | null;
  itemWeight: Numeral;
  printOrder: Numeral;
}

// What the screens show: the same records as a tree, with their numbers as numbers. All that follows from the ratings
// (scores, deficiencies, marks) is worked out when it is shown: see scores.ts.

export interface ShownImage extends Omit<ItemImage, 'id' | 'inspectToItemId'> {
  id?: string;
  /** Its row on the phone, while it waits there. */
  localId?: number;
}

export interface ShownItem extends RatedItem {
  /** Its row on the phone, while its inspect waits there. */
  localId?: number;
  itemDescription: string | null;
  itemWeight: number;
  printOrder: number;
  /** Of the item's scale, in the server's order. */
  ratingLevels: RatingLevel[];
  images: ShownImage[];
  /** A change of it waits in the queue. */
  isQueued?: boolean;
}

export interface ShownInspect extends Inspect {
  /** Its row on the phone, while it waits there. */
  localId?: number;
  areaScore: number | null;
  inspectItems: ShownItem[];
  /** A change of it or of its items waits in the queue. */
  isQueued?: boolean;
}

export interface ShownArea extends InspectionArea {
  inspects: ShownInspect[];
}

export type SelectedLevel = RatingLevel | typeof nullRatingConst;

export function levelOf({
  ratingLevelsId,
  ratingLevels,
}: Pick<ShownItem, 'ratingLevelsId' | 'ratingLevels'>) {
  const level = ratingLevelsId && ratingLevels.find(({ id }) => String(id) === String(ratingLevelsId));
  return (level || nullRatingConst) satisfies SelectedLevel;
}

/** For a style. The server gives six hexadecimal digits, some of them after a "#". */
export const colorOf = ({ color }: { color: string | null }) => `#${color?.replace('#', '') ?? ''}`;

/** N/A is no deficiency. */
export const isDeficientLevel = ({ deficient }: Pick<SelectedLevel, 'deficient'>) => Number(deficient) === 1;

export const isDeficientItem = (item: ShownItem) => isDeficientLevel(levelOf(item));

export const isDeficientInspect = (inspect: ShownInspect) => inspect.inspectItems.some(isDeficientItem);

/** Whether anything of it is still on the phone. */
export const isUnsent = ({ localId, isQueued, inspectItems }: ShownInspect) =>
  !!localId || !!isQueued || inspectItems.some(isUnsentItem);

/** One that was uploaded may keep its `localId`. */
const isUnsentItem = ({ id, isQueued, images }: ShownItem) =>
  !id || isQueued || images.some((image) => image.localId);

export const hasImages = ({ inspectItems }: ShownInspect) => inspectItems.some(({ images }) => images.length);

export const hasComments = ({ inspectItems }: ShownInspect) => inspectItems.some(({ comment }) => !!comment);
