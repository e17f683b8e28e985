/*
 * Adapts inspections to the shared task lists: it gives them their titles, search keys, type
 * filter and row texts, and passes their queries on to the inspection service. The type chosen in
 * the menu reaches getPage as text and becomes a number there, while textsOf shapes the rows for
 * display. Opening and creating lead to other screens through the history service. No rows are
 * kept here.
 */
import { inject, Injectable } from '@angular/core';
import { hasInspectionAccess } from '@/common/Account/rights';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService } from '@/common/Account/usersService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { HistoryService } from '@/common/Navigation/historyService';
import type { InspectionListRow } from '@/domain/Inspections/inspection';
import { InspectionService } from '@/domain/Inspections/inspectionService';
import type {
  GroupQuery,
  KindMenu,
  ListOwner,
  PageQuery,
  TaskListKind,
} from '@/domain/Tasks/lists/taskListKind';

/** Inspections, as the paged and the grouped list need to know them. */
@Injectable()
export class InspectionListKind implements TaskListKind<InspectionListRow> {
  private readonly inspections = inject(InspectionService);
  private readonly users = inject(UsersService);
  private readonly history = inject(HistoryService);
  private readonly online = inject(OnlineGuard);

  readonly listType = 'inspection';
  readonly title = 'Inspections';
  readonly selectedTab = 'inspections';
  readonly searchKeys = ['inspectionNumber', 'name', 'building'] as const;
  readonly hasAccess = hasInspectionAccess(inject(SignedInUser).record);
  /**
   * Must stay below hasAccess, as fields are set in the order they are written.
   */
  readonly showsCreate = this.hasAccess;

  readonly menu: KindMenu<InspectionListRow> = {
    label: 'Type',
    displayKey: 'internalDisplay',
    param: 'internal',
    field: 'isInternal',
    choices: async () => [
      { label: 'Standard', value: '0' },
      { label: 'Internal', value: '1' },
    ],
  };

  /**
   * A score of '87.6' shows as 88% and 0 as 0%, while a null or empty one gives no detail at all.
   */
  textsOf({ inspectionNumber, building, score, isInternal }: InspectionListRow) {
    return {
      mark: String(isInternal) === '1' ? 'i' : null,
      number: inspectionNumber,
      building,
      detail: score === null || score === '' ? null : `${Math.round(Number(score))}%`,
    };
  }

  getDatePref() {
    return this.users.getInspectionsDatePref();
  }

  getPage(query: PageQuery, internal: string | undefined) {
    // No choice becomes null and so stays apart from '0', which becomes 0 and asks for the
    // standard ones.
    const internalFilter = internal === undefined ? null : Number(internal);
    return this.inspections.getInspectionsByUserByRowNum({ ...query, internalFilter });
  }

  getGroup(query: GroupQuery) {
    return this.inspections.getInspectionsForGroup(query);
  }

  getAll(owner: ListOwner) {
    return this.inspections.getInspectionsByUser(owner);
  }

  getHeaders(owner: ListOwner) {
    return this.inspections.getHeadersForStatus(owner);
  }

  getOffline() {
    // No owner is handed in here, so the service's own asker() takes that place.
    return this.inspections.getInspectionsByUser(this.inspections.asker());
  }

  open({ id }: InspectionListRow) {
    return this.history.go('member.inspections.detail.info', { inspectionId: id });
  }

  /** Only the server makes inspections. */
  create() {
    return this.online.onlineOrNotice() && this.history.go('member.inspections.create');
  }
}
