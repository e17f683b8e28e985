// The tables below an inspection: its areas, the inspects of these, their rated items and the levels to choose from.
import { inject, Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { anyRecord } from '@/common/Requests/subject';
import { CachedLists } from '@/offline/cachedLists';
import { inspectsWithChange, itemImagesWithChange, itemsWithChange } from './editedRatings';
import type { AreaItem, Inspect, InspectionArea, ItemImage, RatedItem, RatingLevel } from './rating';
import { RatingOwners } from './ratingOwners';
import type { PerformanceShares, ReviewedArea, ReviewedItem } from './review/inspectionReview';

/**
 * The key of the lists below. `RatingOwners` answers in this same shape, so its result can name
 * one inspection's list.
 */
interface OfInspection {
  inspectionId: string;
}

/**
 * Shared by the table of areas and the list of items, two calls in two services that take the same
 * arguments.
 */
interface BestOrTargeted extends OfInspection {
  type: 'best' | 'targeted';
}

/**
 * Its fields are not those of `InspectionArea`: the text is `areadesc`, and `printOrder` comes as
 * text or null. Compare it as a number, for as texts "10" sorts before "2".
 */
export interface InspectionTicketArea {
  id: string;
  printOrder: string | null;
  areadesc: string | null;
}

/** Any rated item as the server answers it. */
export interface DescribedItem extends RatedItem {
  /**
   * Required here, while a `RatedItem` may still lack one.
   */
  id: string;
  itemDescription: string | null;
  /**
   * Null still counts as described: `withDefinitions` takes just `undefined` as the sign that a
   * row lacks what the server joins to it.
   */
  itemWeight: string | null;
  printOrder: string | null;
}

/**
 * Has the name and colour of its level joined in, but neither `ratingsId` nor `ratingLevelsId`. So
 * `withLevels` and `levelOf` can't be used on it.
 */
export interface DeficientItem extends Pick<
  DescribedItem,
  'id' | 'inspectId' | 'printOrder' | 'itemDescription' | 'comment'
> {
  ratingName: string | null;
  /** Six hexadecimal digits. */
  color: string | null;
}

@Injectable({ providedIn: 'root' })
export class InspectionAreasService extends Resource<InspectionArea> {
  constructor() {
    super('Janitorial/InspectionAreas', [
      'id',
      'inspectionId',
      'areaDescription',
      'printOrder',
      'isTemplate',
      'pageBreak',
      'originalName',
      'areaDescriptionLang',
      'areaDescriptionEn',
    ]);
  }

  /**
   * The type admits no other value than 0 for `isTemplate`, so a caller can't leave it out or ask
   * for templates here.
   */
  readonly getAreasByInspectionId = this.read<OfInspection & { isTemplate: 0 }, InspectionArea[]>(
    'getAreasByInspectionId',
  );
  /**
   * Goes by the ticket, not by the inspection, and answers the shorter `InspectionTicketArea`
   * rows.
   */
  readonly getAreasForInspectionTicket = this.read<{ ticketId: string }, InspectionTicketArea[]>(
    'getAreasForInspectionTicket',
  );
  readonly getDataForBestAndTargetedTable = this.read<BestOrTargeted, ReviewedArea[]>(
    'getDataForBestAndTargetedTable',
  );

  // No screen calls these.
  readonly copyAreasByInspectionId = this.live<object>('copyAreasByInspectionId');
  readonly copyAreasFromTemplateToInspection = this.live<object>('copyAreasFromTemplateToInspection');
  readonly createAreasForTemplate = this.live<object>('createAreasForTemplate');
  /**
   * The type `object` names no fields, so there is no key to list as `deleteInspect` does;
   * `anyRecord` takes that place.
   */
  readonly updateAreaPageBreaks = this.write<object>('updateAreaPageBreaks', anyRecord);
  readonly addAreaToTemplate = this.live<object>('addAreaToTemplate');
}

@Injectable({ providedIn: 'root' })
export class InspectionInspectService extends Resource<Inspect> {
  constructor() {
    super('Janitorial/InspectionInspect', [
      'id',
      'inspectionId',
      'name',
      'inspectionAreaId',
      'areaScore',
      'isDeficient',
      'nameLang',
      'nameEn',
    ]);
  }

  /**
   * `inject` works here because field initialisers run while the service is being constructed, and
   * `this.read` and `this.address` can be used because they run after `super()` has returned.
   * `inspectsWithChange` works a change of this table into the cached list. Moving this into a
   * method that is called later would break the `inject`.
   */
  readonly getInspectsByInspectionId = inject(CachedLists).follow(
    this.read<OfInspection, Inspect[]>('getInspectsByInspectionId'),
    { tables: [this.address], apply: inspectsWithChange },
  );
  /**
   * The type adds a required `id`, which `Inspect` leaves optional for those that were made on the
   * phone.
   */
  readonly getDeficientInspectsByInspectionId = this.read<OfInspection, (Inspect & { id: string })[]>(
    'getDeficientInspectsByInspectionId',
  );
  readonly isInspectionDeficient = this.read<OfInspection, unknown>('isInspectionDeficient');
  /**
   * The key is listed by the name it has in the arguments, `inspectId`, where `saveInspectComment`
   * lists `id`.
   */
  readonly deleteInspect = this.write<{ inspectId: string }>('deleteInspect', ['inspectId']);
  /** The same, for the sync. */
  readonly removeInspect = this.live<{ inspectId: string }>('deleteInspect');
  /** For the sync: null once it is deleted. */
  readonly getInspectForSync = this.record<{ inspectId: string }, Inspect & { userId: string }>(
    'getInspectForSync',
  );
  /**
   * Answers one object for the whole inspection, not a list of rows.
   */
  readonly getDataForPerformanceReview = this.read<OfInspection, PerformanceShares>(
    'getDataForPerformanceReview',
  );

  // No screen calls these.
  readonly checkInspectionHasInspect = this.read<OfInspection, unknown>('checkInspectionHasInspect');
  readonly getInspectIdByInspectionAndArea = this.read<object, unknown>('getInspectIdByInspectionAndArea');
}

@Injectable({ providedIn: 'root' })
export class InspectionInspectToItemService extends Resource<RatedItem> {
  /**
   * Needed because a write of rated items names their inspect but not the inspection, while the
   * cached lists are kept by inspection. It can answer just for inspects that were noted before.
   */
  private readonly owners = inject(RatingOwners);

  constructor() {
    super('Janitorial/InspectionInspectToItem', [
      'id',
      'inspectId',
      'itemId',
      'comment',
      'ratingsId',
      'ratingLevelsId',
      'commentLang',
      'commentEn',
    ]);
  }

  /**
   * The cached list follows changes of this table through `itemsWithChange`. Rows added on the
   * phone come without text and weight; `withDefinitions` fills these in when the areas are put
   * together.
   */
  readonly getInspectItemsByInspectionId = inject(CachedLists).follow(
    this.read<OfInspection, DescribedItem[]>('getInspectItemsByInspectionId'),
    {
      tables: [this.address],
      apply: itemsWithChange,
      // Finds the inspection whose list a change belongs to. `undefined` means that the change
      // itself doesn't tell.
      onlyIn: ({ kind, fields }) => {
        // The first entry of `itemList` speaks for the whole list, so the entries of one write
        // must belong to one inspection. Without a list, or with an empty one, the default makes
        // `first` the fields themselves. So `{ itemList: [{ inspectId: '7' }] }` gives '7', while
        // `{ id: '3', comment: 'Dusty' }` has no `inspectId` and ends as `undefined`.
        const [first = fields] = (fields['itemList'] ?? []) as Partial<RatedItem>[];
        // Tests that the key is there, not that it has a value. For an inspect that was never
        // noted, `ofInspect` answers an empty `inspectionId`, which is not the same as
        // `undefined`.
        return kind === 'action' && 'inspectId' in first ? this.owners.ofInspect(first.inspectId) : undefined;
      },
    },
  );
  readonly getDeficientItemsByInspectionId = this.read<OfInspection, DeficientItem[]>(
    'getDeficientItemsByInspectionId',
  );
  /** One for each item of the area, with the level that the area starts from. */
  readonly createInspectToItemsFromArea = this.live<{ inspectId: string; areaId: string }, DescribedItem[]>(
    'createInspectToItemsFromArea',
  );
  /**
   * The `id` is that of a rated item, not of its inspect, and the server's name for the call is
   * shorter than the property's.
   */
  readonly saveInspectComment = this.write<
    Pick<DescribedItem, 'id' | 'comment' | 'commentLang' | 'commentEn'>
  >('saveComment', ['id']);
  /** Answers each with its new id and the `localId` that it came with. */
  readonly saveMultipleInspectToItems = this.live<
    { itemList: (RatedItem & { localId: number })[] },
    (RatedItem & { id: string; localId: number })[]
  >('saveMultipleInspectToItems');
  /** For the sync: null once it is deleted. */
  readonly getInspectToItemForSync = this.record<
    { inspectToItemId: string },
    { inspectionId: string; userId: string }
  >('getInspectToItemForSync');
  readonly getDataForBestAndTargetedList = this.read<BestOrTargeted, ReviewedItem[]>(
    'getDataForBestAndTargetedList',
  );
  /** No screen calls it. */
  readonly getDeficientItemsByInspectId = this.read<{ inspectId: string }, unknown>(
    'getDeficientItemsByInspectId',
  );
}

@Injectable({ providedIn: 'root' })
export class InspectionInspectImageService extends Resource<ItemImage> {
  private readonly owners = inject(RatingOwners);

  constructor() {
    super('Janitorial/InspectionInspectImage', ['id', 'inspectToItemId', 'name']);
  }

  /**
   * Images hang on rated items, so a change leads to its inspection through the item.
   */
  readonly getImagesByInspectionId = inject(CachedLists).follow(
    this.read<OfInspection, ItemImage[]>('getImagesByInspectionId'),
    {
      tables: [this.address],
      apply: itemImagesWithChange,
      // A created image names its item, and `ofItem` turns that into the inspection, if the item
      // was noted before. The other kinds answer `undefined`.
      onlyIn: ({ kind, fields }) =>
        kind === 'create' ? this.owners.ofItem(fields['inspectToItemId']) : undefined,
    },
  );
  readonly getImagesForDeficientItems = this.read<OfInspection, ItemImage[]>('getImagesForDeficientItems');
  /**
   * Takes the names of the images, not their ids, and several at once.
   */
  readonly deleteByImageName = this.live<{ imageNames: string[] }>('deleteByImageName');
  /** No screen calls it. */
  readonly getImagesByItem = this.read<object, unknown>('getImagesByItem');
}

/**
 * A row of the table itself. It says `inspectionItemId` and `ratingId` where `AreaItem` and
 * `RatedItem` say `itemId` and `ratingsId`, so it can't stand in for them in `withLevels` or
 * `withDefinitions`.
 */
interface ItemOfArea {
  id: string;
  inspectionAreaId: string;
  inspectionItemId: string;
  ratingId: string;
  printOrder: string | number | null;
  itemWeight: string | number | null;
}

@Injectable({ providedIn: 'root' })
export class InspectionItemsToInspectionAreasService extends Resource<ItemOfArea> {
  constructor() {
    super('Janitorial/InspectionItemsToInspectionAreas', [
      'id',
      'inspectionAreaId',
      'inspectionItemId',
      'ratingId',
      'printOrder',
      'itemWeight',
    ]);
  }

  /** Of every area, so that an inspect can be made without a signal. */
  readonly getInspectionItemsByInspectionId = this.read<OfInspection, AreaItem[]>(
    'getInspectionItemsByInspectionId',
  );

  // No screen calls these.
  readonly getInspectionItemsForInspectionArea = this.read<object, unknown>(
    'getInspectionItemsForInspectionArea',
  );
  readonly deleteInspectionItemsFromInspectionArea = this.write<object>(
    'deleteInspectionItemsFromInspectionArea',
    anyRecord,
  );
}

/**
 * Keeps `id`, `ratingId`, `printOrder` and `itemWeight` of an area's item, and is tied to an
 * account and a type of building instead of an inspection.
 */
interface StandardItem extends Omit<ItemOfArea, 'inspectionAreaId' | 'inspectionItemId'> {
  userId: string;
  buildingTypeId: string;
  areaId: string;
  itemId: string;
}

/** What the account rates in an area of each type of building. No screen uses it. */
@Injectable({ providedIn: 'root' })
export class InspectionItemsToAreasService extends Resource<StandardItem> {
  constructor() {
    super('Janitorial/InspectionItemsToAreas', [
      'id',
      'userId',
      'buildingTypeId',
      'areaId',
      'itemId',
      'ratingId',
      'printOrder',
      'itemWeight',
    ]);
  }

  readonly updateRatings = this.write<object>('updateRatings', anyRecord);
}

@Injectable({ providedIn: 'root' })
export class InspectionRatingLevelsService extends Resource<RatingLevel> {
  constructor() {
    // This service declares reads and no write, and it lists no fields.
    super('Janitorial/InspectionRatingLevels', []);
  }

  /**
   * Keep the order of the answer: `withLevels` collects the levels of a scale as they come, and
   * that is the order in which an item offers them.
   */
  readonly getRatingLevelsByInspectionId = this.read<OfInspection, RatingLevel[]>(
    'getRatingLevelsByInspectionId',
  );
  readonly getRatingLevelsByInspectId = this.read<{ inspectId: string }, RatingLevel[]>(
    'getRatingLevelsByInspectId',
  );
  /** Those that a new inspect of any area may need. */
  readonly getRatingLevelsForInspectionItems = this.read<OfInspection, RatingLevel[]>(
    'getRatingLevelsForInspectionItems',
  );
  /** No screen calls it. */
  readonly getRatingWithLevelsByRatingId = this.read<{ ratingId: string }, RatingLevel[]>(
    'getLevelsByRatingId',
  );
}
