import { inject, Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { sameText } from '@/common/Utils/sameText';
import { CachedLists } from '@/offline/cachedLists';

/** The three signatures of an inspection. Whoever has signed has a time, in UTC; the pictures are files. */
export interface InspectionSignatures {
  inspectionId: string;
  inspectorName: string | null;
  inspectorTime: string | null;
  cleanerName: string | null;
  cleanerTime: string | null;
  customerName: string | null;
  customerTime: string | null;
}

export type SignerType = 'Inspector' | 'Cleaner' | 'Customer';

export interface NewSignature {
  inspectionId: string;
  type: SignerType;
  name: string;
  /** ISO text. */
  time: string;
}

@Injectable({ providedIn: 'root' })
export class InspectionSignaturesService extends Resource<InspectionSignatures> {
  constructor() {
    super('Janitorial/InspectionSignatures', []);
  }

  /** Null when nobody has signed. */
  readonly getSignatureByInspectionId = inject(CachedLists).follow(
    this.record<{ inspectionId: string }, InspectionSignatures>('getSignatureByInspectionId'),
    {
      tables: [this.address],
      apply: (signatures, { target, fields, saved }, { inspectionId }) =>
        target === 'addSignature' && saved && sameText(fields['inspectionId'] as string, inspectionId)
          ? withSigner(signatures, fields as unknown as NewSignature)
          : signatures,
    },
  );
  /** Records one signer, once the picture is stored. Without a signal the signature becomes a row of the phone. */
  readonly addSignature = this.live<NewSignature>('addSignature');
}

function withSigner(
  signatures: InspectionSignatures | null,
  { inspectionId, type, name, time }: NewSignature,
): InspectionSignatures {
  const signer = type.toLowerCase();
  return { ...nobody, inspectionId, ...signatures, [`${signer}Name`]: name, [`${signer}Time`]: time };
}

const nobody = {
  inspectorName: null,
  inspectorTime: null,
  cleanerName: null,
  cleanerTime: null,
  customerName: null,
  customerTime: null,
};
