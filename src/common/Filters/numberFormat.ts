import { Pipe, type PipeTransform } from '@angular/core';

const standard = new Intl.NumberFormat('en-US', { maximumFractionDigits: 3 });

/** A number with the user's own separators and at most three decimals: "1.234,5". */
export function numberFormat(
  value: number | string | null | undefined,
  thousands: string | null | undefined,
  decimal: string,
  options: { showDecimals?: boolean } = {},
): string {
  const isNumber = value != null && value !== '' && Number.isFinite(Number(value));
  // As a text, so that the written digits are rounded: 1.0005 is a little less in memory.
  const text = isNumber ? standard.format(String(value) as `${number}`) : '';
  // In one pass, or a thousands separator "." would become the decimal one.
  const written = text.replace(/[,.]/g, (mark) => (mark === ',' ? (thousands ?? '') : decimal));
  return options.showDecimals && !text.includes('.') ? `${written}${decimal}0` : written;
}

@Pipe({ name: 'numberFormat' })
export class NumberFormat implements PipeTransform {
  readonly transform = numberFormat;
}
