/*
 * Lists the inspects of the selected area, with a count and score in the header, and leads to the
 * form for one of them. Everything is derived from the shared screen state, so the rows and the
 * title follow the area as it changes. A tap on a row stores the selection and then navigates; the
 * "+" of an open inspection first creates an inspect through InspectionRating.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { percentage } from '@/common/Filters/percentage';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { isDeficientInspect, type ShownArea, type ShownInspect } from '@/domain/Inspections/rating';
import { calculateAreaScore } from '@/domain/Inspections/scores';
import { fillInspectionHeader } from '../fillInspectionHeader';
import { InspectionRating } from '../inspectionRating';
import { InspectionSelection } from '../inspectionSelection';
import { InspectionScreenState } from '../inspectionScreenState';
import { RatedRow } from '../ratedRow/ratedRow';
import { needSelection } from '../needSelection';

/** The inspects of one area. */
@Component({
  selector: 'sv-inspect-list',
  templateUrl: './inspectList.html',
  styleUrl: '../tab.scss',
  imports: [PageState, RatedRow],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InspectListController {
  private readonly state = inject(InspectionScreenState);
  private readonly selection = inject(InspectionSelection);
  private readonly rating = inject(InspectionRating);
  private readonly saving = inject(ScreenSave);
  private readonly history = inject(HistoryService);

  protected readonly load = this.state.areas;
  protected readonly area = this.state.selectedArea;
  /**
   * Without an area this is an empty list, so the template and title needn't handle undefined.
   */
  protected readonly inspects = computed(() => this.area()?.inspects ?? []);
  protected readonly scoreOf = ({ areaScore }: ShownInspect) => percentage(areaScore);
  private readonly status = computed(() => this.state.inspection().inspectionStatus);

  constructor() {
    needSelection(() => !!this.area());
    fillInspectionHeader({
      title: () => {
        if (!this.area()) return '';
        const score = percentage(calculateAreaScore({ inspects: this.inspects() }));
        // An empty score is filtered out along with its bar: three inspects without a score give
        // "3 Inspects" and nothing after it.
        return [`${this.inspects().length} Inspects`, score].filter(Boolean).join(' | ');
      },
      option: () => {
        // Gives false unless the inspection is open, and undefined if the area is missing; both
        // lead to no button.
        const area = this.status() === 'Open' && this.area();
        return area ? { innerText: '+', click: () => this.create(area) } : undefined;
      },
    });
  }

  protected isDeficient(inspect: ShownInspect): boolean {
    // Deficiency is marked only after completion, while ratings can no longer be changed in the
    // form.
    return this.status() === 'Completed' && isDeficientInspect(inspect);
  }

  protected isUnsaved(inspect: ShownInspect): boolean {
    // The counterpart for open inspections: a draft exists for this inspect.
    return this.status() === 'Open' && !!this.selection.draftOf(inspect);
  }

  protected goToInspectForm(inspect: ShownInspect): void {
    // Set before navigating, since the form reads its inspect from here. The whole selection is
    // replaced, which also drops an itemId left from another inspect, so the form doesn't try to
    // scroll to it.
    this.state.selected.set({ areaId: inspect.inspectionAreaId, inspect });
    void this.history.go('member.inspections.detail.inspectForm');
  }

  /** Back from the new inspect leads to the areas. */
  private create(area: ShownArea): Promise<void> {
    // No check is given, so the user isn't asked anything first. The form is opened in the leave
    // step, apart from the write that makes the inspect.
    return this.saving.run({
      write: () => this.rating.create(area),
      leave: () => this.history.goToNoHistory('member.inspections.detail.inspectForm'),
      busyText: 'Starting',
      failureText: 'The inspect could not be started. Please try again.',
    });
  }
}
