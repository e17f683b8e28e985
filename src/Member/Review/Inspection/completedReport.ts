import { inject, Injectable, Injector, signal } from '@angular/core';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { toFailure } from '@/common/Requests/requestFailure';
import { runOnce } from '@/common/Utils/runOnce';
import { ReviewStore } from './reviewStore';

/** Opens the report of the reviewed inspection, which is made of what the page holds. */
@Injectable()
export class CompletedReport {
  private readonly store = inject(ReviewStore);
  private readonly injector = inject(Injector);
  private readonly guard = inject(OnlineGuard);

  /** How much of it is made, from 0 to 1. */
  readonly progress = signal(0);
  readonly open = runOnce(async () => {
    // The logo and the photos come from the server, and a report without its photos would look complete.
    if (!this.guard.onlineOrNotice()) return;
    this.progress.set(0);
    try {
      await this.store.addSignatures();
      const { reviewParams, reviewData, inspectionData, userData, buildingData } = this.store.page();
      if (!reviewParams.linkToInsp || !reviewData || !inspectionData || !userData || !buildingData) return;
      const { notesAndImg = 0 } = reviewParams;
      const { completedPDFData, inspectImages, signatureData } = reviewData;
      const data = {
        inspectionData,
        userData,
        buildingData,
        notesAndImg,
        completedPDFData,
        inspectImages,
        signatureData,
      };
      const { CompletedInspectionPDFService } =
        await import('@/domain/Inspections/reports/completedInspectionPDFService');
      await this.injector
        .get(CompletedInspectionPDFService)
        .openPDFFromInspectionReview(data, (done) => this.progress.set(done));
    } catch (error) {
      console.error('Error: Failed to make the report', error);
      this.guard.showFailure(toFailure(error), 'The report could not be made. Please try again.');
    }
  });
}
