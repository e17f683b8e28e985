export type DateOrder = 'DD/MM/YYYY' | 'MM/DD/YYYY';

/**
 * The order that a stored date pattern asks for: only a small "d" at its start puts the day first. Report
 * writers give the pattern in small letters, since there a capital counts too.
 */
export function dateOrder(pattern: string | null | undefined): DateOrder {
  return pattern?.startsWith('d') ? 'DD/MM/YYYY' : 'MM/DD/YYYY';
}
