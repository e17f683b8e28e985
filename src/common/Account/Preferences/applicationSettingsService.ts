/*
 * Reads the application settings through a single action of one server resource, and adds no logic
 * of its own.
 */
import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';

@Injectable({ providedIn: 'root' })
export class ApplicationSettingsService extends Resource<{ id: string }> {
  constructor() {
    super('Janitorial/ApplicationSettings', ['id']);
  }

  readonly getSettings = this.read<void, unknown>('getSettings');
}
