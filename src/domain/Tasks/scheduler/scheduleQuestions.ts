/*
 * Turns one edit of a template into a decision about its generated tasks, asking the user where
 * something would be changed or removed. The constructor has checkScheduling set the flags, and
 * decide picks a path by them: recreate the tasks, handle a new start date, copy changed fields,
 * or remove tasks after a new end date. Paths that delete end in checkDelete, which looks for
 * blocking tasks before it lets the decision through. The methods share and alter one actions
 * object, so an instance serves a single edit and a single call of decide.
 */
import { formatDate } from '@/common/Time/dateLibrary';
import { storedDay } from '@/common/Time/storedDay';
import type { DateOrder } from '@/common/Account/Preferences/dateOrder';
import type { WallClockDate } from '@/common/Time/wallClock';
import type { BlockingItems, DeleteDate, TemplateType } from '../task';
import type { ApplyChangesData } from './applyChanges/applyChanges';
import {
  checkScheduling,
  isScheduled,
  type EditedTemplate,
  type ScheduleActions,
  type ScheduleDecision,
} from './scheduleActions';
import type { SchedulerDialogs } from './schedulerDialogs';

export interface TemplateEdit {
  templateType: TemplateType;
  /** After the edit, not saved yet. */
  template: EditedTemplate;
  /** Before the edit. */
  templateCopy: EditedTemplate;
  changedKeys: string[];
  datePref: DateOrder;
  timezonePref: string;
  /** The generated tasks in their order: the date each was generated for, and the date it has now. */
  templateHistory: { originalScheduledDate: string; actualScheduledDate: string | null }[];
}

/**
 * Inside the class the actions are always there; null comes only from the last line of decide.
 */
type Decision = ScheduleDecision & { actions: ScheduleActions };

/** Asks the user what one edit of a template shall do to its generated tasks. */
export class ScheduleQuestions {
  /**
   * Most decisions hold this very object, so a flag set later also shows in a decision made
   * earlier.
   */
  private readonly actions: ScheduleActions;

  constructor(
    private readonly edit: TemplateEdit,
    private readonly today: WallClockDate,
    private readonly dialogs: SchedulerDialogs,
    private readonly findBlockingItems: (deleteDate: DeleteDate) => Promise<BlockingItems | null>,
  ) {
    this.actions = checkScheduling(edit.template, edit.templateCopy, edit.changedKeys, today);
  }

  /**
   * The order of the checks matters. Recreating covers the other changes, and a new start date has
   * to be settled before fields are copied, because it sets the day from which they are.
   */
  async decide(): Promise<ScheduleDecision> {
    const { actions } = this;
    if (actions.unschedule || (actions.delete && actions.create)) return this.recreateActionLogic();
    if (actions.startDateChanged) return this.decideNewStart();
    if (actions.update) {
      const decision = await this.askChanges({ today: this.today });
      // Removal is asked second, and not at all once the first question was cancelled.
      return actions.delete && !actions.cancel ? this.askRemoval(decision) : decision;
    }
    // Returns a new object without create and delete. An end moved from day 200 to day 150 sets
    // delete as well, but no generated task lies that far ahead, so there is nothing to remove.
    if (actions.pastLastDay) return { actions: { pastLastDay: 1 } };
    if (actions.delete) return this.askRemoval({ actions });
    return { actions: actions.create ? actions : null };
  }

  private async decideNewStart(): Promise<Decision> {
    const { actions } = this;
    // Comes back with revertDate when the user keeps the sequence and no fields changed.
    let decision = await this.updateActionLogic();
    if (decision.actions.revertDate) {
      if (!actions.create && !actions.delete) return decision;
      // The old start date comes back, and the new end date still counts.
      actions.revertDate = 1;
      decision = { actions };
    }
    // With create and delete both set, recreateActionLogic has already asked and checked, so a
    // second question is left out.
    return actions.delete && !actions.create && !actions.cancel ? this.askRemoval(decision) : decision;
  }

  /** A start date that one of the generated tasks has already can keep the sequence. */
  private async updateActionLogic(): Promise<Decision> {
    const { template, templateHistory, datePref } = this.edit;
    const startDate = formatDate(template.selectedStartDate, datePref);
    const askChanges = () => this.askChanges({ today: null, useDate: true }, startDate);
    for (const { originalScheduledDate, actualScheduledDate } of templateHistory) {
      if (startDate === storedDay(originalScheduledDate, datePref)) {
        // Without changed fields the search goes on, and unless a later task was moved to this
        // day, the tasks are recreated.
        if (this.actions.update) return askChanges();
      } else if (startDate === storedDay(actualScheduledDate, datePref)) {
        const answer = await this.dialogs.showKeepScheduleModal(startDate).result;
        // Leaves the loop for recreateActionLogic, which asks for its own confirmation.
        if (answer === 'reschedule') break;
        if (answer !== 'keep') return this.cancel();
        return this.actions.update ? askChanges() : { actions: { revertDate: 1 } };
      }
    }
    return this.recreateActionLogic();
  }

  private async recreateActionLogic(): Promise<Decision> {
    const { templateType: type, template, datePref } = this.edit;
    // The tasks are replaced as a whole, so copying single fields is switched off. Unscheduling
    // keeps its flags, which makes deleteDate count from today.
    if (!this.actions.unschedule) Object.assign(this.actions, { update: 0, create: 1, delete: 1 });
    const newStartDate = isScheduled(template) ? template.selectedStartDate : null;
    const question = this.dialogs.showRescheduleModal({ type, datePref, today: this.today, newStartDate });
    return (await question.result) ? this.checkDelete() : this.cancel();
  }

  private async askChanges(
    when: Pick<ApplyChangesData, 'today' | 'useDate'>,
    startDate?: string,
  ): Promise<Decision> {
    const { templateType: dataType, template: data, changedKeys, datePref } = this.edit;
    const answer = await this.dialogs.showApplyChangesModal({
      dataType,
      data,
      changedKeys,
      datePref,
      ...when,
    }).result;
    // Agreeing with nothing ticked counts as backing out.
    if (!answer?.keys.length) return this.cancel();
    return { actions: this.actions, keys: answer.keys, startDate: startDate ?? answer.dateChoice ?? 'today' };
  }

  private async askRemoval(decision: Decision): Promise<Decision> {
    const { displayDate } = this.deleteDate();
    const isAgreed = await this.dialogs.showRemovalModal(this.edit.templateType, displayDate).result;
    // The spread keeps the keys and startDate of the first answer. They stay even if checkDelete
    // cancels or fails, so the flags in actions have to be looked at first.
    return isAgreed ? { ...decision, ...(await this.checkDelete()) } : this.cancel();
  }

  /** Completed tasks and tasks with timesheets must stay. */
  private async checkDelete(): Promise<Decision> {
    const { actions } = this;
    const deleteDate = this.deleteDate();
    let blocking: BlockingItems | null;
    try {
      blocking = await this.findBlockingItems(deleteDate);
    } catch {
      // A failed lookup ends the decision with an error and without a deleteDate, since blocking
      // tasks can't be ruled out.
      actions.error = 'Error: Failed to check scheduled items';
      return { actions };
    }
    if (!blocking?.type) return { actions, deleteDate: deleteDate.type };
    const { templateType, datePref } = this.edit;
    // Waits until the list is closed; there is no choice to go on regardless.
    await this.dialogs.showCompletedScheduledItemsModal({
      templateType,
      datePref,
      deleteDate: deleteDate.displayDate,
      itemType: blocking.type,
      items: blocking.items,
    }).result;
    return this.cancel();
  }

  /**
   * With delete alone the tasks go after the new end date, for example 2024-05-31. With create as
   * well they go from the start date on. Without delete, as when unscheduling, the type "today"
   * stands without a date.
   */
  private deleteDate(): DeleteDate {
    const { template, datePref } = this.edit;
    if (!this.actions.delete) return { type: 'today', displayDate: formatDate(this.today, datePref) };
    const { selectedStartDate, selectedEndDate } = template;
    const [type, day] =
      this.actions.create || !selectedEndDate
        ? (['startDate', selectedStartDate] as const)
        : (['endDate', selectedEndDate] as const);
    return { type, date: formatDate(day, 'YYYY-MM-DD'), displayDate: formatDate(day, datePref) };
  }

  /**
   * Leaves the other flags as they are, so cancel has to be checked before create, delete or
   * update is acted on.
   */
  private cancel(): Decision {
    this.actions.cancel = 1;
    return { actions: this.actions };
  }
}
