/*
 * Writes hours and minutes as short texts such as "1.5 hrs" or "45 min". Zero, missing and
 * unreadable amounts give an empty text, which `budgetText` then leaves out.
 */
import { Pipe, type PipeTransform } from '@angular/core';

type Amount = number | string | null | undefined;

export function budgetHours(hours: Amount): string {
  const amount = Number(hours);
  if (!amount) return '';
  return `${amount} ${amount === 1 ? 'hr' : 'hrs'}`;
}

export function budgetMinutes(minutes: Amount): string {
  return Number(minutes) ? `${Number(minutes)} min` : '';
}

/** A decimal number of hours as hours and minutes: 1.995 is "2 hrs", not "1 hr 60 min". */
export function budgetText(hours: Amount): string {
  // Rounding the total before splitting it carries over: 1.995 hours are 119.7 minutes, rounded to
  // 120, so 2 hours and 0 minutes.
  const minutes = Math.round(Number(hours ?? 0) * 60);
  return [budgetHours(Math.floor(minutes / 60)), budgetMinutes(minutes % 60)].filter(Boolean).join(' ');
}

@Pipe({ name: 'svBudgetHrsFormat' })
export class BudgetHrsFormat implements PipeTransform {
  readonly transform = budgetHours;
}

@Pipe({ name: 'svBudgetMinFormat' })
export class BudgetMinFormat implements PipeTransform {
  readonly transform = budgetMinutes;
}
