import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { newRequestKey } from '@/common/Requests/requestKey';
import { dataOrThrow } from '@/common/Requests/saveResult';
import { SitePages } from '@/common/Requests/sitePages';
import { formatDate } from '@/common/Time/dateLibrary';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import { AppEvents } from '@/common/Utils/appEvents';
import type { DeleteDate, TemplateStart, TemplateType } from '../task';
import { TaskKinds } from '../taskKinds';
import type { ScheduleDecision } from './scheduleActions';
import { ScheduleQuestions, type TemplateEdit } from './scheduleQuestions';
import { SchedulerDialogs } from './schedulerDialogs';

/**
 * These requests go by the records as they are stored, which may have changed since a try whose reply was lost. Under its
 * key, the server would only repeat its answer.
 */
const anew = () => ({ key: newRequestKey() });

/**
 * Keeps the tickets or inspections that a recurring template has generated in step with it. A template's editor
 * asks `getScheduleAction`, saves the template unless the decision holds `cancel` or `error`, and then calls
 * `reschedule`. Nothing here is queued, since each request builds on the one before it.
 */
@Injectable({ providedIn: 'root' })
export class SchedulerService {
  private readonly kinds = inject(TaskKinds);
  private readonly dialogs = inject(SchedulerDialogs);
  private readonly timeZones = inject(TimeZoneService);
  private readonly pages = inject(SitePages);
  private readonly events = inject(AppEvents);
  private readonly user = inject(SignedInUser);

  getScheduleAction(edit: TemplateEdit): Promise<ScheduleDecision> {
    const { records } = this.kinds.ofTemplate(edit.templateType);
    const today = this.timeZones.getTodayTZ(edit.timezonePref);
    return new ScheduleQuestions(edit, today, this.dialogs, async (deleteDate) =>
      dataOrThrow(
        await records.checkDeleteScheduled({ templateId: edit.template.id, ...this.asker, deleteDate }),
      ),
    ).decide();
  }

  /** Gives the last request's answer. The first one that fails ends the run. */
  async reschedule(
    type: TemplateType,
    decision: ScheduleDecision,
    templateId: string,
    timeZone: string,
  ): Promise<unknown> {
    const { actions, keys = [], startDate, deleteDate = 'today', returnData } = decision;
    const isRecreate = actions?.delete && actions.create;
    let answer: unknown = 'no action';
    if (actions?.update && !isRecreate)
      answer = await this.update(type, templateId, keys, startDate, returnData);
    if (actions?.delete || actions?.unschedule) answer = await this.delete(type, templateId, deleteDate);
    if (actions?.create) answer = await this.generate(type, templateId, timeZone);
    return answer;
  }

  generate(type: TemplateType, templateId: string, timeZone: string): Promise<unknown> {
    const { token, userId } = this.user;
    return this.pages.postJson('/accessScheduler.php', { type, templateId, timeZone, token, userId });
  }

  async update(
    type: TemplateType,
    templateId: string,
    keys: string[],
    dateType?: string,
    returnData?: TemplateStart,
  ): Promise<unknown> {
    const body = {
      templateId,
      ...this.asker,
      keys,
      dateType: dateType ?? null,
      returnData: returnData ?? null,
    };
    return dataOrThrow(await this.kinds.ofTemplate(type).records.updateByTemplate(body, anew()));
  }

  /** The server reads the date itself from the saved template. */
  async delete(type: TemplateType, templateId: string, deleteDate: DeleteDate['type']): Promise<unknown> {
    const { records } = this.kinds.ofTemplate(type);
    return dataOrThrow(await records.deleteScheduled({ templateId, ...this.asker, deleteDate }, anew()));
  }

  /** Copies fields of one generated task into its template, and from there into the tasks that follow it. */
  async updateTemplateByItem(
    type: TemplateType,
    itemId: string,
    templateId: string,
    keys: string[],
  ): Promise<void> {
    const { templates } = this.kinds.ofTemplate(type);
    const { startDate, lastOfMonth } = dataOrThrow(
      await templates.updateTemplateByItem({ itemId, ...this.asker, keys }, anew()),
    );
    const day = formatDate(this.timeZones.convertIsoDatetoJSDate(startDate), 'YYYY-MM-DD');
    await this.update(type, templateId, keys, 'startDate', { startDate: day, lastOfMonth });
  }

  /** For an editor that is left by going back. Gives the update's answer, or nothing when the user declines. */
  async showAskRecreateModal(edit: Omit<TemplateEdit, 'templateCopy' | 'templateHistory'>): Promise<unknown> {
    const { templateType: type, template, changedKeys, datePref, timezonePref } = edit;
    if (!(await this.dialogs.showUpdateFutureModal(type).result)) return undefined;
    const today = this.timeZones.getTodayTZ(timezonePref);
    const answer = await this.dialogs.showApplyChangesModal({
      dataType: type,
      data: template,
      changedKeys,
      datePref,
      today,
    }).result;
    if (!answer?.keys.length) return undefined;
    this.events.emit('schedulerProcessing', { type });
    return this.update(type, template.id, answer.keys, answer.dateChoice ?? 'today');
  }

  private get asker() {
    const { userId, userAccessId } = this.user;
    return { userId, userAccessId };
  }
}
