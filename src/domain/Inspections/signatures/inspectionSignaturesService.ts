/*
 * Reads who has signed an inspection and records new signers. The read goes through `CachedLists`,
 * which gets two functions along with it: one works a write into a record, the other names the
 * inspection that a write is about.
 */
import { inject, Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { CachedLists } from '@/offline/cachedLists';
import { withSignature, type InspectionSignatures, type SignatureEntry } from './signature';

@Injectable({ providedIn: 'root' })
export class InspectionSignaturesService extends Resource<InspectionSignatures> {
  constructor() {
    super('Janitorial/InspectionSignatures', []);
  }

  /** Null while nobody has signed. */
  readonly getSignatureByInspectionId = inject(CachedLists).follow(
    this.read<{ inspectionId: string }, InspectionSignatures | null>('getSignatureByInspectionId'),
    {
      tables: [this.address],
      // A write with another target, or for another inspection, returns the record untouched. Ids
      // are compared as text, so 57 and "57" match.
      apply: (record, { target, fields }, { inspectionId }) => {
        const entry = fields as unknown as SignatureEntry;
        const isOurs = target === 'addSignature' && String(entry.inspectionId) === String(inspectionId);
        return isOurs ? withSignature(record, entry) : record;
      },
      concerns: ({ fields }) => ({ inspectionId: String(fields['inspectionId']) }),
    },
  );
  /** Records one signer, whose image the server has already. */
  readonly addSignature = this.live<SignatureEntry>('addSignature');
}
