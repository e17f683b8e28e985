// The tables that hold what an inspection found wanting, as far as its ticket reads them.
import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';

/**
 * The argument of the reads that go by inspection. The areas are read by ticket instead.
 */
interface OfInspection {
  inspectionId: string;
}

/**
 * An area has no column for its inspects: each `Inspect` points to it by `inspectionAreaId`.
 */
export interface InspectionTicketArea {
  id: string;
  printOrder: string | null;
  areadesc: string | null;
}

/** One pass of the inspector over an area. */
export interface Inspect {
  id: string;
  inspectionAreaId: string;
  name: string | null;
}

/**
 * Belongs to the inspect in `inspectId`. `printOrder` is text, so as plain text '10' would sort
 * before '2'.
 */
export interface DeficientItem {
  id: string;
  inspectId: string;
  printOrder: string | null;
  itemDescription: string | null;
  ratingName: string | null;
  /** Six hexadecimal digits. */
  color: string | null;
  comment: string | null;
}

/**
 * Holds only the photo's name, not its picture. An item with several photos has a row for each.
 */
export interface InspectImage {
  id: string;
  inspectToItemId: string;
  name: string;
}

/**
 * Typed as `object` with no columns listed, since the one read states the type of its own rows.
 */
@Injectable({ providedIn: 'root' })
export class InspectionAreasService extends Resource<object> {
  constructor() {
    super('Janitorial/InspectionAreas', []);
  }

  /**
   * Takes the id of the ticket, not that of the inspection.
   */
  readonly getAreasForInspectionTicket = this.read<{ ticketId: string }, InspectionTicketArea[]>(
    'getAreasForInspectionTicket',
  );
}

@Injectable({ providedIn: 'root' })
export class InspectionInspectService extends Resource<object> {
  constructor() {
    super('Janitorial/InspectionInspect', []);
  }

  /**
   * The rows of all areas come in one list, to be told apart by `inspectionAreaId`.
   */
  readonly getDeficientInspectsByInspectionId = this.read<OfInspection, Inspect[]>(
    'getDeficientInspectsByInspectionId',
  );
}

@Injectable({ providedIn: 'root' })
export class InspectionInspectToItemService extends Resource<object> {
  constructor() {
    super('Janitorial/InspectionInspectToItem', []);
  }

  /**
   * One list for the whole inspection, so a caller needs no request for each inspect.
   */
  readonly getDeficientItemsByInspectionId = this.read<OfInspection, DeficientItem[]>(
    'getDeficientItemsByInspectionId',
  );
}

/**
 * Unlike the other services here, it names its columns and has a row type of its own.
 */
@Injectable({ providedIn: 'root' })
export class InspectionInspectImageService extends Resource<InspectImage> {
  constructor() {
    super('Janitorial/InspectionInspectImage', ['id', 'inspectToItemId', 'name']);
  }

  readonly getImagesForDeficientItems = this.read<OfInspection, InspectImage[]>('getImagesForDeficientItems');
}
