import { dateOrder, type DateOrder } from '@/common/Account/Preferences/dateOrder';

export interface ReviewDateOrder {
  datePref: DateOrder;
  /** For the labels of the score history. */
  historyDatePref: 'D/M' | 'M/D';
}

/** The order that the company writes its dates in. */
export function reviewDateOrder(pattern: string | null | undefined): ReviewDateOrder {
  const datePref = dateOrder(pattern?.toLowerCase());
  return { datePref, historyDatePref: datePref.startsWith('D') ? 'D/M' : 'M/D' };
}

/** Reviews have their dates as "M-D-YY". Nothing for a missing one. */
export function formatReviewDate(date: string | null, pattern: DateOrder | 'D/M' | 'M/D'): string {
  const parts = /^(\d+)-(\d+)-(\d\d)$/.exec(date ?? '');
  if (!parts) return '';
  const [month, day, year] = parts.slice(1);
  if (pattern === 'D/M') return `${day}/${month}`;
  if (pattern === 'M/D') return `${month}/${day}`;
  const ordered = pattern === 'DD/MM/YYYY' ? [day, month] : [month, day];
  return [...ordered.map((part) => part.padStart(2, '0')), `20${year}`].join('/');
}
