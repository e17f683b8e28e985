import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';

// What the office changed in schedules and in those of templates. No screen shows it.

@Injectable({ providedIn: 'root' })
export class ScheduleUpdateHistoryService extends Resource<{ id: string }> {
  constructor() {
    super('Janitorial/ScheduleUpdateHistory', ['id']);
  }
}

@Injectable({ providedIn: 'root' })
export class TemplateScheduleHistoryService extends Resource<{ id: string }> {
  constructor() {
    super('Janitorial/TemplateScheduleHistory', ['id']);
  }
}
