/*
 * Leads the user from a place to a template to a name, and then has the inspection created. No
 * stage is stored: it follows from whether `place` and `template` are set. Loading the places can
 * set the first by itself, or end the screen if there are none. Choosing a template sets the
 * second and fills in the name, which can differ from the template's by the time `create` sends
 * it.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  signal,
  untracked,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ModalService } from '@/common/Dialogs/modalService';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { msg } from '@/common/Utils/msg';
import { Field } from '@/common/Widgets/field/field';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { ActiveCustomer } from '@/domain/Customers/activeCustomer';
import type { CustomerBuildingEntry } from '@/domain/Customers/customer';
import { customerGroups, withRealNames } from '@/domain/Customers/customerList';
import { CustomerService } from '@/domain/Customers/customerService';
import type { InspectionTemplateRow } from '@/domain/Inspections/inspectionTemplateService';
import { InspectionCreator } from './inspectionCreator';
import { TemplateList } from './templateList';

/**
 * Passed to `customerGroups` along with the places, with commercial ones before residential and
 * active before inactive.
 */
const groupOrder = [
  'commercial-active',
  'commercial-inactive',
  'residential-active',
  'residential-inactive',
] as const;

/** A new inspection in three stages: the customer or building, one of its templates, the name. */
@Component({
  selector: 'sv-inspection-create',
  templateUrl: './inspectionCreate.html',
  // The list of templates fills the screen.
  styles: `
    :host {
      display: flex;
      flex: 1 1 0;
      flex-direction: column;
      min-height: 0;
    }

    .svPage {
      width: 100%;
    }

    .svCard {
      display: grid;
      gap: var(--sv-space-4);
    }
  `,
  imports: [Field, FilterSelect, MatButton, PageState, TemplateList],
  providers: [InspectionCreator],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InspectionCreateController {
  private readonly frame = inject(MemberFrame);
  private readonly history = inject(HistoryService);
  private readonly modals = inject(ModalService);
  private readonly customers = inject(CustomerService);
  /**
   * Provided by this component, so each opening of the screen gets its own creator, and with it a
   * fresh memory of what was already created.
   */
  private readonly creator = inject(InspectionCreator);
  /**
   * Read once as the screen opens. Undefined if no customer is active, and then places of all
   * customers within the filters are asked for.
   */
  private readonly customerId = inject(ActiveCustomer).get('customer')?.id;

  protected readonly places = new PageLoad(async () => {
    // Spreading an undefined id adds nothing. With customer 12 active the filters are `isProspect`
    // 0 and `id` 12, without one just `isProspect` 0.
    const filters = { isProspect: 0, ...(this.customerId && { id: this.customerId }) };
    const places = await this.customers.getCustomerBuildingsByAccessAndFilters(filters, 'own');
    // Applied just when the places are those of a single customer.
    return this.customerId ? withRealNames(places) : places;
  });
  /**
   * An empty list stands in until the places have loaded.
   */
  protected readonly groups = computed(() => customerGroups(this.places.value() ?? [], groupOrder));
  protected readonly place = signal<CustomerBuildingEntry | undefined>(undefined);
  protected readonly template = signal<InspectionTemplateRow | undefined>(undefined);
  protected readonly name = signal('');

  constructor() {
    // Runs again whenever the loaded value changes. Until there is one it does nothing, so loading
    // isn't mistaken for an empty result.
    effect(() => {
      const places = this.places.value();
      if (!places) return;
      // With a single place there is nothing to choose, so the screen moves straight on to its
      // templates.
      if (places.length === 1) this.place.set(places[0]);
      // `untracked` keeps signals read while leaving from becoming dependencies of this effect. A
      // change in one of them could otherwise show the message and go back a second time.
      if (!places.length) untracked(() => this.leaveWith('No customers'));
    });
    // Reads `place` and `template`, so the header is filled anew as the stage changes. The title
    // is there just while a place is set and a template isn't. "Cancel" leaves the whole screen at
    // any stage and doesn't step back to the one before.
    effect(() => {
      const isChoosing = this.place() && !this.template();
      this.frame.fill({
        navigationDisplay: { innerText: 'Cancel', class: 'leftButton', click: () => this.history.goBack() },
        headerContent: { template: isChoosing ? 'Select Template' : '' },
      });
    });
  }

  /**
   * Overwrites the name with the template's, as a starting point that `create` reads again later.
   */
  protected choose(template: InspectionTemplateRow): void {
    this.template.set(template);
    this.name.set(template.name);
  }

  /**
   * Ends the screen, since a place without templates has nothing to create an inspection from.
   */
  protected leaveWithoutTemplates({ realName }: CustomerBuildingEntry): void {
    this.leaveWith(msg`No templates for this ${realName} building`, 'confirmModal noTemplatesFound');
  }

  protected create(template: InspectionTemplateRow): Promise<void> {
    return this.creator.create(template.id, this.name());
  }

  /** The message stays over the screen before this one until it is read. */
  private leaveWith(message: string, windowClass?: string): void {
    // Neither call is awaited, so going back doesn't wait for the message to be closed.
    void this.modals.openConfirmModal(message, windowClass);
    void this.history.goBack();
  }
}
