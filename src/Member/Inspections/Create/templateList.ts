/*
 * Lists the inspection templates of one place page by page and reports the one picked. `PagedList`
 * asks for pages through `fetchPage`, which turns the place into the ids the service expects. If
 * the list turns out empty, `nothingFound` tells the parent, which decides what happens then.
 */
import { ChangeDetectionStrategy, Component, effect, inject, input, output } from '@angular/core';
import { PagedList } from '@/common/Lists/pagedList';
import { ListRow } from '@/common/Widgets/list/listRow';
import { PagedListView } from '@/common/Widgets/list/pagedListView';
import type { CustomerBuildingEntry } from '@/domain/Customers/customer';
import {
  InspectionTemplateService,
  type InspectionTemplateRow,
} from '@/domain/Inspections/inspectionTemplateService';

/**
 * Used for the list and for each request alike. The two have to agree, or the list would misjudge
 * how many rows a page brings.
 */
const pageSize = 40;

/** The templates of a customer's own address or of one of its further buildings. */
@Component({
  selector: 'sv-template-list',
  template: `
    <sv-paged-list [pages]="templates" (rowClick)="picked.emit($event)">
      <div *svListRow="let template of templates">
        <div class="name">{{ template.name }}</div>
        <div class="svQuiet">{{ detailsOf(template) }}</div>
      </div>
    </sv-paged-list>
  `,
  styles: `
    @use 'listScreen';
    @use 'width';

    div {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }

    .name {
      font-weight: 600;
    }

    /* A row has room for four lines. */
    @include width.narrow {
      .name,
      .svQuiet {
        display: -webkit-box;
        white-space: normal;
        -webkit-box-orient: vertical;
        -webkit-line-clamp: 2;
      }
    }
  `,
  imports: [ListRow, PagedListView],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TemplateList {
  readonly place = input.required<CustomerBuildingEntry>();
  readonly picked = output<InspectionTemplateRow>();
  readonly nothingFound = output<void>();

  private readonly service = inject(InspectionTemplateService);
  protected readonly templates = new PagedList<InspectionTemplateRow>({
    pageSize,
    // Reads `place` on each fetch, not when the field is set: a required input has no value yet
    // while the class is being built.
    fetchPage: (start) => {
      const { id, buildingId } = this.place();
      // A building's own id takes precedence. A place with id 3 and `buildingId` 7 asks for 7 as a
      // secondary building, and one without a `buildingId` asks for 3 as the customer's own
      // address.
      return this.service.getInspectionTemplatesByCustomerAndRowNum({
        id: buildingId || id,
        isSecondaryBuilding: !!buildingId,
        start,
        total: pageSize,
      });
    },
  });

  constructor() {
    // Follows the `isEmpty` signal, so the parent hears of an empty list without asking for it.
    effect(() => {
      if (this.templates.isEmpty()) this.nothingFound.emit();
    });
  }

  /**
   * `String` lets the flags be numbers or text. An internal template scheduled weekly at "Main"
   * gives "Main | i | Weekly". Empty parts are dropped together with their separator, as when a
   * scheduled template has no frequency.
   */
  protected detailsOf({ isInternal, scheduled, frequency }: InspectionTemplateRow): string {
    const mark = String(isInternal) === '1' ? 'i' : null;
    const recurrence = String(scheduled) === '1' ? frequency : 'Unscheduled';
    return [this.place().realName, mark, recurrence].filter(Boolean).join(' | ');
  }
}
