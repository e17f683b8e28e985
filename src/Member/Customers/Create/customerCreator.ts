import { inject, Injectable } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { toFailure } from '@/common/Requests/requestFailure';
import type { SaveResult } from '@/common/Requests/saveResult';
import { sameText } from '@/common/Utils/sameText';
import { ActiveCustomer } from '@/domain/Customers/activeCustomer';
import type { Customer } from '@/domain/Customers/customer';
import { CustomerService } from '@/domain/Customers/customerService';
import { NewCustomerDefaults } from '@/domain/Customers/newCustomerDefaults';
import { screensOf } from '../customerScreens';
import { customerLayout, startingPhoneTypes } from '../Form/formLayout';
import { PlaceDraft } from '../Form/placeDraft';
import { RecordChecks } from '../Form/recordChecks';
import { recordOfRetry } from '../Form/recordOfRetry';
import { RecordPhoto } from '../Photo/recordPhoto';
import { returnParams } from './returnParams';

/** Creates a customer or prospect, and hands it to the screen that asked for it. For the `providers` of its screen. */
@Injectable()
export class CustomerCreator {
  private readonly customers = inject(CustomerService);
  private readonly defaults = inject(NewCustomerDefaults);
  private readonly active = inject(ActiveCustomer);
  private readonly checks = inject(RecordChecks);
  private readonly photo = inject(RecordPhoto);
  private readonly saving = inject(ScreenSave);
  private readonly online = inject(OnlineGuard);
  private readonly history = inject(HistoryService);
  private readonly route = inject(UIRouterGlobals);

  private readonly userid = inject(SignedInUser).userId;

  /** As it was sent, while it isn't known whether the server has made it; and its id once it is. */
  private sent?: Partial<Customer>;
  private madeId?: string;

  readonly screens = screensOf(this.route.current.name);
  readonly draft = new PlaceDraft<Omit<Customer, 'id'>>(customerLayout(this.screens.label), {
    userid: this.userid,
    name: '',
    isActive: '1',
    isCommercial: '1',
    isProspect: this.screens.kind === 'prospect' ? '1' : '0',
    ...startingPhoneTypes(this.route.params['fromModule']),
  });

  add(): Promise<void> {
    return this.saving.run({
      check: () => this.online.onlineOrNotice() && this.passesChecks(),
      write: () => this.create(),
      afterWrite: (saved) => this.photo.uploadPicked('Customers', saved?.id),
      update: (saved) => saved && this.active.remember(saved),
      // A queued record has no id to open it by.
      leave: (saved) => (saved ? this.handOver(saved.id) : this.history.goBack()),
      busyText: 'Processing',
      failureText: 'Failed to create customer',
    });
  }

  private async passesChecks(): Promise<boolean> {
    const failure = await this.findMade().then(() => undefined, toFailure);
    if (failure) {
      // Under a new name the customer could be made once more.
      this.online.showFailure(failure, 'The name could not be checked. Please try again.');
      return false;
    }
    return this.checks.passesAsCustomer({ ...this.draft.values(), id: this.madeId }, this.screens);
  }

  private async create(): Promise<SaveResult<Customer>> {
    if (this.madeId) {
      const result = await this.complete(this.madeId);
      if (result.outcome !== 'failed' || !result.failure.isGone) return result;
      this.madeId = undefined;
    }
    const record = { ...this.draft.toStore(), hasPhoto: this.photo.hasPhoto };
    const isCustomer = this.screens.kind === 'customer';
    const sent = isCustomer ? await this.defaults.setPreferences(record) : record;
    const result = await this.customers.create(sent);
    if (result.outcome !== 'failed' || !result.failure.isUnclear) return result;
    this.sent = sent;
    this.draft.renew(record);
    await this.findMade().catch(() => undefined);
    return this.madeId ? this.complete(this.madeId) : result;
  }

  /**
   * Its name was free before, so if it still is, nothing was made. Else a colleague may have taken it meanwhile. The
   * same request under the same key tells: the server answers it with the record that it has made already.
   */
  private async findMade(): Promise<void> {
    if (!this.sent) return;
    const { userid } = this;
    // The phone's cache would say that it is free, as it was before the first try.
    const askName = this.customers.checkCustomerNameWithDetails.liveOnly;
    if (await askName({ name: this.sent.name ?? '', id: '0', userid })) {
      const before = await this.customers.getCustomerBuildingsForUser.liveOnly({ user_id: userid });
      const made = recordOfRetry(await this.customers.liveOnly.create(this.sent));
      // One that was there before may be in use by now. A new one is a second customer of that name.
      const isNew = !before.some(({ id }) => sameText(id, made?.id));
      if (made && !(isNew && (await this.takeBack(made.id)))) this.madeId = made.id;
    }
    this.sent = undefined;
  }

  /** False when it isn't sure that the customer is gone. */
  private async takeBack(id: string): Promise<boolean> {
    return (await this.customers.liveOnly.remove(id)).outcome === 'saved';
  }

  /** Brings the record what was typed since it was sent. */
  private async complete(id: string): Promise<SaveResult<Customer>> {
    const result = await this.draft.save((changes) => this.customers.save(id, changes));
    return result.outcome === 'saved' ? { ...result, data: { ...this.draft.stored(), id } } : result;
  }

  private async handOver(id: string): Promise<void> {
    const opener = this.history.getHistory().at(-1);
    const params = returnParams(opener, id, this.screens.label);
    if (opener && params) {
      // Or the way back from there would lead to an earlier copy of that same screen.
      this.history.popHistory();
      await this.history.goToNoHistory(opener.name, params);
    } else {
      await this.history.go(this.screens.info);
    }
  }
}
