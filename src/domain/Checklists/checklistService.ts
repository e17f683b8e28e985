/*
 * Declares the requests about whole checklists and builds the bodies that name the signed-in user.
 * The single checklist, the user's full list and the list of all tasks go through
 * `CachedLists.follow`, each with the table it depends on and the rule that works a change into
 * it. The other reads have no such rule. Callers take `asker` or `keyOf` for a body and pass it to
 * the matching request.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { Resource, type Id } from '@/common/Requests/resource';
import { CachedLists } from '@/offline/cachedLists';
import { recordsWithChange } from '@/offline/listRules';
import { api } from '@/wiring/settings';
import type { Flag } from '@/wiring/sessionUser';
import type {
  Checklist,
  ChecklistKind,
  ChecklistProgress,
  ChecklistTaskRow,
  ShownChecklist,
} from './checklist';
import { ChecklistOwners } from './checklistOwners';
import { checklistsWithChange } from './editedChecklist';

/**
 * `ChecklistQuery` and the body from `keyOf` build on this, so they name the user by the same two
 * ids.
 */
interface Asker {
  userId: string;
  userAccessId: string;
}

/** A page of one kind of checklist: the rows `start` to `end`, counted from 1. Null doesn't filter. */
export interface ChecklistQuery extends Asker {
  /**
   * Both ends belong to the page, which has `end - start + 1` rows: 1 to 25 is 25 rows, and the
   * next page starts at 26.
   */
  start: number;
  end: number;
  /**
   * These are the values that `kindOfChecklist` returns. There `isResults` is looked at first, so
   * a finished checklist is a result although it has a ticket.
   */
  checklistType: ChecklistKind;
  hasBuildingRestrictions: Flag;
  searchValue: string;
  sortValues: string[];
  customerFilter: string[] | null;
  buildingFilter: string[] | null;
  userMainCategoryId: string | null;
  omitZeroTasks: boolean;
  /**
   * Typed as null alone: the field has to be in the body, but no filter can be given by it.
   */
  employeeId: null;
  dateRange: null;
  percentCompletion: number | null;
  ticketFilter: string | null;
  userAccessFilter: string | null;
}

@Injectable({ providedIn: 'root' })
export class ChecklistService extends Resource<Checklist> {
  private readonly user = inject(SignedInUser);
  private readonly owners = inject(ChecklistOwners);
  /**
   * Has to stand above the requests that call `this.lists.follow`. Fields are set in the order
   * they are written, so further down it would still be undefined when they need it.
   */
  private readonly lists = inject(CachedLists);

  constructor() {
    // Holds the fields of `Checklist` only. What `ShownChecklist` adds, such as `customerName` or
    // `numTasks`, comes with replies and doesn't belong here.
    super('Janitorial/Checklist', [
      'id',
      'userId',
      'userMainCategoryId',
      'buildingTypeId',
      'customerId',
      'customerBuildingId',
      'internalNotes',
      'checklistName',
      'originalUserMainCategoryId',
      'ticketId',
      'originalChecklistId',
      'userAccessId',
      'isResults',
      'dateStarted',
      'dateCreated',
    ]);
  }

  /** The body of `getChecklistsByUser`. */
  asker(): Asker {
    // Read from the user at each call, so a body made after another sign-in has the new ids.
    return { userId: this.user.userId, userAccessId: this.user.userAccessId };
  }

  /** The body of `getChecklistByUserId`. */
  keyOf(checklistId: Id): Asker & { checklistId: string } {
    // An id of 42 becomes '42', the text that the request's type asks for, with the user's two ids
    // beside it.
    return { checklistId: String(checklistId), ...this.asker() };
  }

  /** Empty for a checklist that is gone, or that the user may not see. */
  readonly getChecklistByUserId = this.lists.follow(
    this.read<{ checklistId: string; userId: string; userAccessId?: string }, ShownChecklist[]>(
      'getChecklistByUserId',
    ),
    { tables: [this.address], apply: checklistsWithChange },
  );
  /** Every checklist of every kind. */
  readonly getChecklistsByUser = this.lists.follow(
    this.read<Asker, ShownChecklist[]>('getChecklistsByUser'),
    { tables: [this.address], apply: checklistsWithChange },
  );
  /** Every task of a checklist. */
  readonly getAllTasks = this.lists.follow(
    this.read<{ checklistId: string }, ChecklistTaskRow[]>('getAllTasks'),
    { tables: [`${api}/Janitorial/ChecklistTasksToChecklistAreas`], apply: recordsWithChange },
  );
  /**
   * Has no rule for changed records, unlike the lists above. Whether a changed row belongs on a
   * page, and where, depends on the filters, the sorting and the range, not on the row alone.
   */
  readonly getChecklistsInRange = this.read<ChecklistQuery, ShownChecklist[]>('getChecklistsInRange');
  readonly getChecklistsByCustomerIdBuildingId = this.read<
    { customerId: string | null; buildingId: string | null },
    ShownChecklist[]
  >('getChecklistsByCustomerIdBuildingId');
  /** Copies a blueprint for a ticket; the first row has the copy's id. */
  readonly copyChecklist = this.live<
    { checklistCopyName: string | null; checklistId: string; ticketId: string; userAccessId: string },
    { id: string }[]
  >('copyChecklist');
  /** The same as `setResultForActiveChecklistsInTicket`, for an uploader. */
  readonly closeChecklists = this.live<{ ticketId: string }>('setResultForActiveChecklistsInTicket');
  readonly deleteChecklist = this.write<{ checklistId: string }>('deleteChecklist', ['checklistId']);
  /** The user's own, in progress on that ticket. */
  readonly getInUseChecklistInfoForTicket = this.read<
    { ticketId: string; userAccessId: string },
    ChecklistProgress[]
  >('getInUseChecklistInfoForTicket');
  /**
   * Sends the same request as `closeChecklists`, but by `write` instead of `live`. The name of the
   * request and its body have to stay alike in both.
   */
  readonly setResultForActiveChecklistsInTicket = this.write<{ ticketId: string }>(
    'setResultForActiveChecklistsInTicket',
    ['ticketId'],
  );

  // No screen calls these.
  readonly getChecklistsByTicketId = this.read<object, unknown>('getChecklistsByTicketId');
  readonly getChecklistsByTemplateId = this.read<object, unknown>('getChecklistsByTemplateId');
  readonly getChecklistResultsInDateRange = this.read<object, unknown>('getChecklistResultsInDateRange');
  readonly getChecklistsStats = this.read<object, unknown>('getChecklistsStats');
  readonly getTopChecklist = this.read<object, unknown>('getTopChecklist');
}
