/** Who signs an inspection, in the order shown. */
export const signerTypes = ['Inspector', 'Cleaner', 'Customer'] as const;

export type SignerType = (typeof signerTypes)[number];

/** The one record of an inspection's signatures, on the server or on the phone. Whoever has a time has signed. */
export type InspectionSignatures = { inspectionId: string } & {
  [field in `${Lowercase<SignerType>}${'Name' | 'Time'}`]?: string | null;
};

export interface Signature {
  name: string;
  /** As ISO text. */
  time: string;
  /** A data URL; missing when it could not be loaded. */
  image?: string;
}

export type Signatures = Partial<Record<SignerType, Signature>>;

/** What is sent of a signature, besides its image. */
export interface SignatureEntry {
  inspectionId: string;
  type: SignerType;
  name: string;
  time: string;
}

/** The signers of these records. Where two have signed as the same, the first record counts. */
export function signaturesIn(...records: (InspectionSignatures | null | undefined)[]): Signatures {
  const signed: Signatures = {};
  for (const type of signerTypes) {
    const key = type.toLowerCase() as Lowercase<SignerType>;
    const record = records.find((each) => each?.[`${key}Time`]);
    if (record) signed[type] = { name: record[`${key}Name`] ?? '', time: record[`${key}Time`]! };
  }
  return signed;
}

export function withSignature(
  record: InspectionSignatures | null,
  { inspectionId, type, name, time }: SignatureEntry,
): InspectionSignatures {
  const key = type.toLowerCase();
  return { ...record, inspectionId, [`${key}Name`]: name, [`${key}Time`]: time };
}
