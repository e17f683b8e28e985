import { timeOf } from '@/common/Time/dateLibrary';
import type { SignerType } from '../inspectionSignaturesService';
import type { DrawnSignatures } from '../review/inspectionReview';

/** Who signs an inspection, in the order shown. */
export const signerTypes = ['Inspector', 'Cleaner', 'Customer'] as const satisfies readonly SignerType[];

export interface Signature {
  name: string;
  time: string;
  /** A data URL; missing when it could not be loaded. */
  image?: string;
}

export type Signatures = Partial<Record<SignerType, Signature>>;

/** The signers of these records. Where several have signed as the same, the last one counts. */
export function signaturesIn(...records: (DrawnSignatures | null | undefined)[]): Signatures {
  const signed: Signatures = {};
  for (const type of signerTypes) {
    const key = type.toLowerCase() as Lowercase<SignerType>;
    for (const record of records) {
      const time = record?.[`${key}Time`];
      const other = signed[type];
      if (!time || (other && !(secondsBetween(other.time, time) > 1))) continue;
      const image = record[`${key}Data`];
      signed[type] = { name: record[`${key}Name`] ?? '', time, ...(image && { image }) };
    }
  }
  return signed;
}

/** Up to a second apart, two times mean the same signature: not everybody keeps the milliseconds. */
export const secondsBetween = (earlier: string, later: string) => (timeOf(later) - timeOf(earlier)) / 1000;
