import { Pipe, type PipeTransform } from '@angular/core';

export type Phone = string | number | null | undefined;

export function digitsOf(phone: Phone): string {
  return String(phone ?? '').replace(/\D/g, '');
}

/** Ten digits are written as North America does; any other number, and one with a "+", stays as it came. */
export function formatPhone(phone: Phone): string {
  const digits = digitsOf(phone);
  if (digits.length !== 10 || String(phone).includes('+')) return String(phone ?? '');
  return `(${digits.slice(0, 3)}) ${digits.slice(3, 6)}-${digits.slice(6)}`;
}

@Pipe({ name: 'svPhoneFilter' })
export class PhoneFilter implements PipeTransform {
  readonly transform = formatPhone;
}
