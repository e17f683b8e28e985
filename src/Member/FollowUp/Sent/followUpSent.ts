/*
 * Pages through the follow-ups already sent, newest status first. A change of user or filters
 * refreshes `emailHistory`, whose pages come from `getPage`; that method combines the e-mails with
 * the reader's date preferences into finished rows. The two halves of a row lead to different
 * places: the bid, with the list's state saved for the return, or the dialog about the e-mail.
 */
import { ChangeDetectionStrategy, Component, inject, signal, viewChild } from '@angular/core';
import { UserCalendarPreferencesService } from '@/common/Account/Preferences/userCalendarPreferencesService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService } from '@/common/Account/usersService';
import { ModalService } from '@/common/Dialogs/modalService';
import { PagedList } from '@/common/Lists/pagedList';
import { formatMoment } from '@/common/Time/dateLibrary';
import { onChange } from '@/common/Utils/onChange';
import { ListRow } from '@/common/Widgets/list/listRow';
import { PagedListView } from '@/common/Widgets/list/pagedListView';
import { LoadingCircle } from '@/common/Widgets/loading/loadingCircle';
import { EmailStatusMark } from '@/domain/Email/emailStatus/emailStatusMark';
import {
  FollowUpEmailHistoryService,
  type SentFollowUp,
} from '@/domain/FollowUps/followUpEmailHistoryService';
import { followUpTitleOf } from '@/domain/FollowUps/followUpTitles';
import { SentFollowUpDialog, withAuto } from '@/domain/FollowUps/sentFollowUpDialog';
import { FollowUpFilterBar } from '../followUpFilterBar';
import { defaultFilters, sentMenus, type FollowUpFilters } from '../followUpFilters';
import { FollowUpLists } from '../followUpLists';

/**
 * Carries the texts worked out in `getPage`, so the template formats nothing. The date preferences
 * stay with the row so that the dialog gets the same ones as were used for `day`.
 */
interface SentRow {
  email: SentFollowUp;
  title: string;
  day: string;
  dates: { datePref: string; timezonePref: string };
}

/** The follow-ups that have gone out, for all janitorial bids of one user. */
@Component({
  selector: 'sv-follow-up-sent',
  template: `
    <sv-follow-up-filter-bar [menus]="menus" [(filters)]="filters" />
    <h2 class="svSectionTitle">Sent</h2>
    <sv-paged-list [pages]="emailHistory" [startAt]="startAt">
      <div class="halves" *svListRow="let row of emailHistory; hasControls: true">
        <button type="button" (click)="viewFollowUp(row)">
          <strong>{{ row.title }}</strong>
          <span class="svQuiet">{{ row.day }}</span>
        </button>
        <button type="button" class="end" (click)="verifyEmailHistory(row)">
          <span class="building">{{ row.email.buildingName }}</span>
          <sv-email-status-mark class="svQuiet" [status]="row.email.statusType" />
        </button>
      </div>
    </sv-paged-list>
    <sv-loading-circle [loading]="lists.openBid.busy()" includeOverlay />
  `,
  styleUrl: '../followUpList.scss',
  imports: [EmailStatusMark, FollowUpFilterBar, ListRow, LoadingCircle, PagedListView],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FollowUpSentController {
  protected readonly lists = inject(FollowUpLists);
  private readonly service = inject(FollowUpEmailHistoryService);
  private readonly calendar = inject(UserCalendarPreferencesService);
  private readonly users = inject(UsersService);
  private readonly dialog = inject(SentFollowUpDialog);
  private readonly modals = inject(ModalService);
  private readonly user = inject(SignedInUser);
  private readonly view = viewChild.required(PagedListView);

  protected readonly menus = sentMenus;
  /**
   * Reading it removes it from storage, so the field is filled once and must stand above `startAt`
   * and `filters`, which both draw on it.
   */
  private readonly saved = this.lists.takeSaved<FollowUpFilters>('sent');
  protected readonly startAt = this.saved?.topIndex;
  protected readonly filters = signal({ ...defaultFilters(sentMenus), ...this.saved?.filters });
  /**
   * The fetch function runs later than this line and reads the filters and the user at that time,
   * so a refresh picks up the current choices without a new `PagedList`.
   */
  protected readonly emailHistory = new PagedList<SentRow>({
    fetchPage: (start, end) => this.getPage(start, end),
  });

  constructor() {
    this.lists.setMenu();
    // On the way back from an attachment the list starts afresh.
    this.dialog.takeViewedId();
    // The key is text, so contents are compared and not object identity. Setting the same search
    // text again creates a new filters object but gives the same key.
    onChange(
      () => JSON.stringify([this.lists.userAccessId(), this.filters()]),
      () => void this.emailHistory.refresh(),
    );
  }

  protected viewFollowUp({ email }: SentRow): void {
    // A missing id, '0' and text that isn't a number all end here with the notice, and nothing is
    // saved. Past this line the id is present, which is what the `!` below relies on.
    if (!Number(email.reportId)) return void this.modals.openConfirmModal('Bid Deleted');
    // Captured before leaving, while the view still exists; the constructor's fields read the same
    // two values on the way back.
    const position = { filters: this.filters(), topIndex: this.view().topIndex() };
    void this.lists.openBid(email.reportId!, { kind: 'sent', ...position });
  }

  protected verifyEmailHistory({ email, dates }: SentRow): void {
    // Passes the access id of the e-mail itself, not the one chosen in the header.
    void this.dialog.open(email.id, email.userAccessId, dates);
  }

  /**
   * The three requests run side by side, and a page needs them all: if one fails, the whole page
   * fails. The e-mails are those of the user chosen in the header, whereas the time zone is that
   * of the signed-in user.
   */
  private async getPage(start: number, end: number): Promise<SentRow[]> {
    // The search text travels as one more filter, in a copy, so the stored filters stay as they
    // were. Searching "Hill" among opened e-mails sends `FUER.statusType: ['Opened']` and
    // `searchBar: 'Hill'`; an empty search adds no key.
    const { searchValue, filterParams } = this.filters();
    const [emails, { phpTimeZone: timezonePref }, datePref] = await Promise.all([
      this.service.getEmailHistoryDataByUAID({
        userAccessId: this.lists.userAccessId(),
        start,
        end,
        filterParams: searchValue ? { ...filterParams, searchBar: searchValue } : filterParams,
        sortParams: { column: 'FUER.statusDate', order: 'DESC' },
      }),
      this.calendar.getUserPrefs({ userAccess_id: this.user.userAccessId }),
      this.users.getBidsDatePref(),
    ]);
    // A type without a known title is shown by its raw name.
    return emails.map((email) => ({
      email,
      title: withAuto(followUpTitleOf(email) ?? email.followUpType, email),
      day: formatMoment(email.emailDate, datePref, timezonePref),
      dates: { datePref, timezonePref },
    }));
  }
}
