/*
 * Checks that the review page has finished loading, fetches the company's logo, has the writer
 * make the PDF and hands the blob to the output. The steps run strictly one after another, and a
 * failure in any of them rejects createPDF.
 */
import { inject, Injectable } from '@angular/core';
import { PdfOutput, type FinishedPdf } from '@/common/Pdf/pdfOutput';
import { ReportPictures } from '@/domain/Images/reportPictures';
import { ReportWriter } from '@/domain/Reports/reportWriter';
import type { ReviewPageData } from '../review/reviewPageData';

/** Turns what the page of a performance review shows into a PDF. No screen offers it yet. */
@Injectable({ providedIn: 'root' })
export class PerformanceReviewPDF {
  private readonly pictures = inject(ReportPictures);
  private readonly writer = inject(ReportWriter);
  private readonly output = inject(PdfOutput);

  /** Saves it, or shows it with the print dialog. */
  async createPDF(page: ReviewPageData, print: boolean): Promise<FinishedPdf> {
    // These four are taken out and put back into report one by one, so that after the check their
    // types no longer include undefined. The remaining fields, such as the charts, go along
    // unchecked in rest.
    const { inspectionData, userData, buildingData, reviewData, ...rest } = page;
    if (!inspectionData || !userData || !buildingData || !reviewData) throw new Error('Still loading');
    const logo = await this.pictures.getLogo(userData.companyLogo, true);
    const report = { ...rest, inspectionData, userData, buildingData, reviewData, logo };
    const { id, inspectionNumber } = inspectionData;
    const blob = await this.writer.write({
      kind: 'performanceReview',
      report,
      title: `Performance review ${inspectionNumber}`,
      print,
    });
    // Awaited, so the caller gets the blob only once the output is done. The tests show a number
    // such as 2/00 stored as 2-00 in the file's name.
    await this.output.outputPDF(
      blob,
      `Performance_Review_${inspectionNumber}.pdf`,
      print ? 'open' : 'fromReview',
    );
    return { id, blob };
  }
}
