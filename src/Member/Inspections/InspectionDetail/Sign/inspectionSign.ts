/*
 * Turns the saved signatures into one row for each signer type, signed or not, and opens the entry
 * screen for the one that is tapped. The rows are computed from the shared state, so a signature
 * added there by the entry screen shows up here too.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { HistoryService } from '@/common/Navigation/historyService';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import type { SignerType } from '@/domain/Inspections/inspectionSignaturesService';
import { signerTypes } from '@/domain/Inspections/signatures/signature';
import { fillInspectionHeader } from '../fillInspectionHeader';
import { InspectionScreenState } from '../inspectionScreenState';
import { signedAtText } from './signedAtText';

/** The Sign tab: who is to sign, and who has. */
@Component({
  selector: 'sv-inspection-sign',
  templateUrl: './inspectionSign.html',
  styleUrl: './inspectionSign.scss',
  imports: [Icon, PageState],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InspectionSignController {
  protected readonly state = inject(InspectionScreenState);
  private readonly history = inject(HistoryService);

  protected readonly signers = computed(() => {
    // Signatures without a value count as none, so each row then reads "Not signed yet".
    const signatures = this.state.signatures.value() ?? {};
    const zone = this.state.info.value()?.timezonePref;
    return signerTypes.map((type) => {
      const signature = signatures[type];
      const texts = signature ? [signature.name, signedAtText(signature.time, zone)] : ['Not signed yet'];
      // An empty name is left out with its comma, and the row shows just the time.
      return { type, isSigned: !!signature, text: texts.filter(Boolean).join(', ') };
    });
  });

  constructor() {
    fillInspectionHeader();
  }

  /**
   * The entry screen reads the signer from this parameter, so the name selectedSigType must match
   * there.
   */
  protected openSignature(selectedSigType: SignerType): void {
    void this.history.go('member.inspections.detail.signatureEntry', { selectedSigType });
  }
}
