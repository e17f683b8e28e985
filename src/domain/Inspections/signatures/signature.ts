import type { SignerType } from '../inspectionSignaturesService';
import type { DrawnSignatures } from '../review/inspectionReview';

/** Who signs an inspection, in the order shown. */
export const signerTypes = ['Inspector', 'Cleaner', 'Customer'] as const satisfies readonly SignerType[];

export interface Signature {
  name: string;
  /** As ISO text. */
  time: string;
  /** A data URL; missing when it could not be loaded. */
  image?: string;
}

export type Signatures = Partial<Record<SignerType, Signature>>;

/** The signers of these records. Where two have signed as the same, the first record counts. */
export function signaturesIn(...records: (DrawnSignatures | null | undefined)[]): Signatures {
  const signed: Signatures = {};
  for (const type of signerTypes) {
    const key = type.toLowerCase() as Lowercase<SignerType>;
    const record = records.find((each) => each?.[`${key}Time`]);
    if (!record) continue;
    const image = record[`${key}Data`];
    signed[type] = {
      ...{ name: record[`${key}Name`] ?? '', time: record[`${key}Time`]! },
      ...(image && { image }),
    };
  }
  return signed;
}
