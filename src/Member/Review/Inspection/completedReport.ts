import { inject, Injectable, signal } from '@angular/core';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { toFailure } from '@/common/Requests/requestFailure';
import { runOnce } from '@/common/Utils/runOnce';
import { CompletedInspectionPDFService } from '@/domain/Inspections/reports/completedInspectionPDFService';
import { ReviewLoader } from './reviewLoader';

/** Opens the report of the reviewed inspection, which is made of what the page holds. */
@Injectable()
export class CompletedReport {
  private readonly loader = inject(ReviewLoader);
  private readonly reports = inject(CompletedInspectionPDFService);
  private readonly guard = inject(OnlineGuard);

  /** How much of it is made, from 0 to 1. */
  readonly progress = signal(0);
  readonly open = runOnce(async () => {
    // The logo and the photos come from the server, and a report without its photos would look complete.
    if (!this.guard.onlineOrNotice()) return;
    this.progress.set(0);
    await this.loader.signaturesAdded;
    const { reviewParams, reviewData, inspectionData, userData, buildingData } = this.loader.page();
    if (!reviewParams.linkToInsp || !reviewData || !inspectionData || !userData || !buildingData) return;
    const { notesAndImg = 0 } = reviewParams;
    const { completedPDFData, inspectImages, signatureData } = reviewData;
    await this.reports
      .openPDFFromInspectionReview(
        {
          ...{ inspectionData, userData, buildingData, notesAndImg },
          ...{ completedPDFData, inspectImages, signatureData },
        },
        (done) => this.progress.set(done),
      )
      .catch((error: unknown) => {
        console.error('Error: Failed to make the report', error);
        this.guard.showFailure(toFailure(error), 'The report could not be made. Please try again.');
      });
  });
}
