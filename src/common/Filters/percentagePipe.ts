/*
 * Lets templates call the percentage function as a pure pipe.
 */
import { Pipe, type PipeTransform } from '@angular/core';
import { percentage } from './percentage';

@Pipe({ name: 'svPercentage' })
export class PercentagePipe implements PipeTransform {
  readonly transform = percentage;
}
