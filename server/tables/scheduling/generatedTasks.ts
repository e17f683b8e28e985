import { DateTime } from 'luxon';
import type { UserRecords } from '../../rights/userRecords.ts';
import type { Records } from '../../store/records.ts';
import type { Fields, Row } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';
import { assignment } from '../employees/tables.ts';
import { timesheet } from '../timeClock/tables.ts';
import { recurringDays } from './recurrence.ts';
import { scheduledDay, scheduleOn, todayIn } from './taskDays.ts';
import type { TaskKind } from './taskKinds.ts';

const daysAhead = 93;

/** A recurring template and the tasks that it has generated, for a user who may change the template. */
export class GeneratedTasks {
  readonly template: Row;
  private readonly all: Records;

  constructor(
    private readonly kind: TaskKind,
    private readonly records: UserRecords,
    templateId: unknown,
    private readonly zone: string,
  ) {
    this.all = records.forChangeOf(kind.templates, templateId);
    this.template = this.all.get(kind.templates, templateId)!;
  }

  /** Makes the missing tasks. One that was moved still counts for the day that it was generated for. */
  generate(): void {
    const { kind, template, all, zone } = this;
    if (!isOn(template['scheduled']) || !template['startDate']) return;
    const taken = new Set(this.tasks().map((task) => String(task['originalScheduledDate']).slice(0, 10)));
    const today = todayIn(zone);
    const horizon = DateTime.fromISO(today).plus({ days: daysAhead }).toISODate()!;
    for (const day of recurringDays(template, today, horizon)) {
      if (taken.has(day)) continue;
      const { id } = all.create(kind.tasks, {
        ...this.inherited(kind.inherited),
        ...scheduleOn(day, template, zone),
        ...kind.newFields(this.records, all),
        [kind.columns.template]: template['id'],
        [kind.columns.status]: 'Open',
        originalScheduledDate: day,
      });
      const { historyTask, historyType } = kind.columns;
      all.create(kind.history, {
        [historyTask]: id,
        [historyType]: 'created',
        date: new Date().toISOString(),
        scheduledDate: day,
      });
      this.copyAssignments(this.assigned(), this.assigned(id));
      kind.work?.copy(all, template['id'], id);
    }
  }

  /** Copies the template's fields into its open tasks from that day on. */
  update(keys: string[], firstDay: string): void {
    const { kind, template, zone } = this;
    for (const task of this.from(firstDay).filter((each) => each[kind.columns.status] === 'Open')) {
      const times = keys.some(isTime) ? scheduleOn(scheduledDay(task, zone), template, zone) : {};
      this.all.save(kind.tasks, task['id'], { ...this.inherited(keys), ...times });
      if (keys.includes('assignedEmployees'))
        this.copyAssignments(this.assigned(), this.assigned(task['id']));
    }
  }

  /** The other way round: the template takes a task's fields, and starts on its day. */
  takeOver(task: Row, keys: string[]): Row {
    const { kind, template } = this;
    const fields: Fields = { startDate: scheduledDay(task, this.zone) || template['startDate'] };
    for (const column of [...kind.inherited, 'startTime', 'endTime']) {
      const own = kind.renamed[column] ?? column;
      if (keys.includes(own) || (isTime(column) && keys.some(isTime))) fields[column] = task[own];
    }
    if (keys.includes('assignedEmployees')) this.copyAssignments(this.assigned(task['id']), this.assigned());
    return this.all.save(kind.templates, template['id'], fields)!;
  }

  /** Why the tasks from that day on can't all be deleted; undefined when they can. */
  blocking(firstDay: string) {
    const tasks = this.from(firstDay);
    const completed = tasks.filter((task) => this.isCompleted(task));
    const blocking = completed.length ? completed : tasks.filter((task) => this.hasTimesheets(task));
    if (!blocking.length) return undefined;
    const items = blocking.map((task) => ({
      number: task[this.kind.columns.number],
      date: scheduledDay(task, this.zone),
    }));
    return { type: completed.length ? 'completed' : 'timesheet', items };
  }

  /** Work that was done since the check stays. */
  delete(firstDay: string): void {
    const { kind, all } = this;
    for (const task of this.from(firstDay)) {
      if (this.isCompleted(task) || this.hasTimesheets(task)) continue;
      all.remove(kind.history, { [kind.columns.historyTask]: task['id'] });
      all.remove(assignment, this.assigned(task['id']));
      kind.work?.remove(all, task['id']);
      all.remove(kind.tasks, { id: task['id'] });
    }
  }

  private tasks(): Row[] {
    return this.all.find(this.kind.tasks, { [this.kind.columns.template]: this.template['id'] });
  }

  private from(firstDay: string): Row[] {
    return this.tasks().filter((task) => scheduledDay(task, this.zone) >= firstDay);
  }

  /** A key may name a field as the template or as the task does. */
  private inherited(keys: string[]): Fields {
    const fields: Fields = {};
    for (const column of this.kind.inherited) {
      const own = this.kind.renamed[column] ?? column;
      if (keys.includes(column) || keys.includes(own)) fields[column] = fields[own] = this.template[column];
    }
    return fields;
  }

  private isCompleted(task: Row): boolean {
    return task[this.kind.columns.status] === 'Completed';
  }

  private hasTimesheets(task: Row): boolean {
    return this.all.count(timesheet, { taskType: this.kind.type, taskTypeId: task['id'] }) > 0;
  }

  /** Names the assignments of a task, or without an id those of the template. */
  private assigned(taskId?: unknown): Fields {
    const { type } = this.kind;
    return taskId
      ? { assignedType: type, assignedId: taskId }
      : { assignedType: `${type}Template`, assignedId: this.template['id'] };
  }

  private copyAssignments(from: Fields, to: Fields): void {
    this.all.remove(assignment, to);
    for (const { employeeId } of this.all.find(assignment, from))
      this.all.create(assignment, { ...to, employeeId });
  }
}

const isTime = (key: string) => key === 'startTime' || key === 'endTime';
