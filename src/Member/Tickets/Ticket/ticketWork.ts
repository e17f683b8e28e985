/*
 * Loads the work lines of one ticket as areas, worktypes or deficiencies, and hands their texts to
 * the translations. All three loads are created with the service, but the ticket's work tab
 * decides which of them calls its reader; the others yield empty lists. Apart from them, a
 * janitorial ticket with a report has its frequency looked up.
 */
import { inject, Injectable, signal } from '@angular/core';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { BuildingFrequencyService } from '@/domain/Bids/Trades/buildingFrequencyService';
import { PhotoCopies } from '@/domain/Images/photoCopies';
import { Deficiencies, type DeficientArea } from '@/domain/Inspections/deficiencies';
import { TicketWorkService } from '@/domain/Tickets/work/ticketWorkService';
import type { WorkArea, Worktype } from '@/domain/Tickets/work/workLines';
import { moduleOf } from '@/domain/Tickets/workModel';
import { ListTranslations } from '@/domain/Translation/listTranslations';
import { TicketScreenState } from './ticketScreenState';
import { workTabOf } from './ticketTabs';

/** The work lines of the ticket on show. Only the load of its own kind of work asks the server. */
@Injectable()
export class TicketWork {
  private readonly service = inject(TicketWorkService);
  private readonly deficiencies = inject(Deficiencies);
  private readonly photoCopies = inject(PhotoCopies);
  private readonly translations = inject(ListTranslations);

  /**
   * Read once, so this service stays with the ticket as it was on creation. It must stand above
   * the loads: loadFor reads this.ticket while the fields are being initialized.
   */
  private readonly ticket = inject(TicketScreenState).ticket();
  private readonly module = moduleOf(this.ticket) ?? '';

  readonly areas = this.loadFor('Areas', (id) => this.readAreas(id));
  readonly worktypes = this.loadFor('Work', (id) => this.readWorktypes(id));
  readonly inspectAreas = this.loadFor('Inspects', (id) => this.readDeficiencies(id));
  /** A janitorial job that is done once has no days to show. */
  readonly isOneTime = signal(false);

  constructor() {
    // Runs beside the loads and holds none of them up. On failure isOneTime stays false, as for a
    // job that is repeated.
    const { reportId } = this.ticket;
    if (this.module !== 'Janitorial' || !reportId) return;
    inject(BuildingFrequencyService)
      .getFreqDesc({ reportid: reportId })
      .then((frequency) => this.isOneTime.set(frequency?.descr === 'One-Time'))
      .catch(() => undefined);
  }

  private loadFor<Row>(tab: ReturnType<typeof workTabOf>, read: (ticketId: string) => Promise<Row[]>) {
    const { id } = this.ticket;
    // A Carpet ticket without displayAreas has the tab 'Work': worktypes calls its reader, while
    // areas and inspectAreas give []. A ticket without an id gives [] in all three.
    return new PageLoad(async () => (id && workTabOf(this.ticket) === tab ? read(id) : []));
  }

  private async readAreas(id: string): Promise<WorkArea[]> {
    const areas = await this.service.getTicketAreas(id, this.module);
    this.translations.translate('ticketAreas', areas);
    this.translations.translate(
      'ticketJanTasks',
      areas.flatMap((area) => area.janitorialTasks ?? []),
    );
    this.translations.translate(
      'ticketTasks',
      areas.flatMap((area) => area.tasks ?? []),
    );
    // Worktypes inside areas take the same path as those of the Work tab, so their own tasks are
    // translated too.
    this.translateWorktypes(areas.flatMap((area) => area.worktypes ?? []));
    return areas;
  }

  private async readWorktypes(id: string): Promise<Worktype[]> {
    const worktypes = await this.service.getTicketWorktypesForTicketId(id, this.module);
    this.translateWorktypes(worktypes);
    return worktypes;
  }

  private translateWorktypes(worktypes: Worktype[]): void {
    this.translations.translate('ticketWorktypes', worktypes);
    this.translations.translate(
      'ticketTasks',
      worktypes.flatMap(({ tasks }) => tasks),
    );
  }

  private async readDeficiencies(id: string): Promise<DeficientArea[]> {
    const { inspectionId } = this.ticket;
    if (!inspectionId) return [];
    const areas = await this.deficiencies.getInspectionTicketAreas(id, inspectionId);
    // Flattened level by level: 2 areas with 3 inspects of 4 items each give 6 inspects and 24
    // items.
    const inspects = areas.flatMap((area) => area.inspects);
    const items = inspects.flatMap((inspect) => inspect.inspectItems);
    this.translations.translate('inspTicketAreas', areas);
    this.translations.translate('inspTicketInspectAreas', inspects);
    this.translations.translate('inspTicketInspectItems', items);
    // The same items go in a second time, since ratings are translated under a list name of their
    // own.
    this.translations.translate('inspTicketInspectRatings', items);
    // An item without a comment has no language, and would count as translated.
    this.translations.translate(
      'inspTicketInspectComments',
      items.filter(({ comment }) => comment),
    );
    // Fetched now, so that they are on the phone when the signal goes.
    void this.photoCopies.fetch('Inspects', items);
    return areas;
  }
}
