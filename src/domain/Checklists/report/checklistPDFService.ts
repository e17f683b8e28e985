/*
 * Turns a checklist into a PDF, outputs it in the mode asked for, and gives back the blob with the
 * checklist's id. The data comes from the reader, either by requests or out of a review's cache,
 * and both paths meet in generatePDF, which has the pages written before it outputs them. The
 * e-mail path runs through openPDF as well and wraps the same blob in a File.
 */
import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { fileNameFrom, PdfOutput, type FinishedPdf, type PdfMode } from '@/common/Pdf/pdfOutput';
import type { Id } from '@/common/Requests/resource';
import type { PdfBuilder } from '@/domain/Email/composerInputs';
import { ReportWriter } from '@/domain/Reports/reportWriter';
import type { ChecklistReportData } from './checklistPages';
import {
  ChecklistReportReader,
  type ChecklistReviewCache,
  type ChecklistToReport,
} from './checklistReportReader';

/** Makes the report of a checklist. No screen offers it: the server makes the one that is e-mailed. */
@Injectable({ providedIn: 'root' })
export class ChecklistPDFService implements PdfBuilder {
  private readonly reader = inject(ChecklistReportReader);
  private readonly writer = inject(ReportWriter);
  private readonly output = inject(PdfOutput);
  private readonly modals = inject(ModalService);

  async openPDF(item: ChecklistToReport, mode: PdfMode = 'open'): Promise<FinishedPdf> {
    return this.generatePDF(item.id, await this.reader.read(item), mode);
  }

  async openPDFFromReview(dataForPDF: ChecklistReviewCache): Promise<FinishedPdf> {
    const report = await this.reader.readReview(dataForPDF);
    return this.generatePDF(dataForPDF.checklistData.id, report, 'fromReview');
  }

  async generatePDFForEmail(id: Id, data: ChecklistToReport): Promise<File> {
    try {
      // Object.assign writes the string id into the caller's own object, so data stays changed
      // after the call. It has to happen before openPDF, which reads and names the report by
      // item.id.
      const { blob } = await this.openPDF(Object.assign(data, { id: String(id) }), '');
      const name = fileNameFrom(`Checklist_${data.ticketNumber}.pdf`);
      return new File([blob], name, { type: blob.type, lastModified: Date.now() });
    } catch (error) {
      this.modals.openErrorModal('Failed to Generate PDF');
      // Passed on after the dialog, because there is no File to resolve with.
      throw error;
    }
  }

  private async generatePDF(id: string, report: ChecklistReportData, mode: PdfMode): Promise<FinishedPdf> {
    // Only null or undefined falls back to "Checklist"; an empty name stays empty.
    const title = report.checklist.checklistName ?? 'Checklist';
    const blob = await this.writer.write({ kind: 'checklist', report, title });
    await this.output.outputPDF(blob, `Checklist_${id}.pdf`, mode);
    return { id, blob };
  }
}
