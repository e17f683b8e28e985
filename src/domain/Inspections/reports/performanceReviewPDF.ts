import { inject, Injectable } from '@angular/core';
import { inPoints } from '@/common/Pdf/pageUnits';
import { PdfOutput, type FinishedPdf } from '@/common/Pdf/pdfOutput';
import { writePdf } from '@/common/Pdf/writePdf';
import { ReportPictures } from '@/domain/Images/reportPictures';
import type { ReviewPageData } from '../review/reviewPageData';
import { layOutPerformanceReview } from './performanceReviewLayout';

/** Turns what the page of a performance review shows into a PDF. No screen offers it yet. */
@Injectable({ providedIn: 'root' })
export class PerformanceReviewPDF {
  private readonly pictures = inject(ReportPictures);
  private readonly output = inject(PdfOutput);

  /** Saves it, or shows it with the print dialog. Fails without the company's logo. */
  async createPDF(page: ReviewPageData, print: boolean): Promise<FinishedPdf> {
    const { inspectionData, userData, buildingData, reviewData, ...rest } = page;
    if (!inspectionData || !userData || !buildingData || !reviewData) throw new Error('Still loading');
    const logo = await this.pictures.getLogo(userData.companyLogo, true);
    const review = { ...rest, inspectionData, userData, buildingData, reviewData, logo };
    const { id, inspectionNumber } = inspectionData;
    const blob = await writePdf(inPoints, (font) => layOutPerformanceReview(font, review), {
      title: `Performance review ${inspectionNumber}`,
      print,
    });
    await this.output.outputPDF(
      blob,
      `Performance_Review_${inspectionNumber}.pdf`,
      print ? 'open' : 'fromReview',
    );
    return { id, blob };
  }
}
