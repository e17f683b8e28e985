/*
 * Gathers what a completed inspection's report needs, has it written as a PDF and passes it to the
 * output under a file name. Data comes either from an open review page or from the server, and
 * both ways meet in `generatePDF`, which takes the data as a promise. The name of the last file is
 * kept between calls, so that it can be deleted later. Progress runs over two stretches, fetching
 * and then writing.
 */
import { inject, Injectable } from '@angular/core';
import { dateOrder } from '@/common/Account/Preferences/dateOrder';
import { fileNameFrom, PdfOutput, type FinishedPdf, type PdfMode } from '@/common/Pdf/pdfOutput';
import type { Id } from '@/common/Requests/resource';
import { AppEvents } from '@/common/Utils/appEvents';
import type { PdfBuilder, PdfData } from '@/domain/Email/composerInputs';
import { ReportPictures } from '@/domain/Images/reportPictures';
import { ReportWriter } from '@/domain/Reports/reportWriter';
import type { InspectionReviewCache } from '../review/inspectionReview';
import type { ReviewPageData } from '../review/reviewPageData';
import { signaturesIn } from '../signatures/signature';
import { notesAndImgMask, type CompletedInspection } from './completedInspectionLayout';
import { CompletedInspectionReader } from './completedInspectionReader';
import { signersOf } from './signatureBlocks';

/** What the page of a performance review holds of the inspection. */
export type DataForPDF = Required<Pick<ReviewPageData, 'inspectionData' | 'userData' | 'buildingData'>> &
  Pick<InspectionReviewCache, 'completedPDFData' | 'inspectImages' | 'signatureData'> & {
    /**
     * A sum of the values in `notesAndImgMask`: 3 is photos and notes.
     */
    notesAndImg: number;
  };

/** Told how much is done, from 0 to 1. */
type OnProgress = (done: number) => void;

/** The photos' share of the work. */
const fetching = 0.7;

/** Makes the report of a completed inspection. `notesAndImg` is the sum of what it includes beside the ratings. */
@Injectable({ providedIn: 'root' })
export class CompletedInspectionPDFService implements PdfBuilder {
  private readonly reader = inject(CompletedInspectionReader);
  private readonly pictures = inject(ReportPictures);
  private readonly writer = inject(ReportWriter);
  private readonly output = inject(PdfOutput);
  private readonly events = inject(AppEvents);
  /**
   * Empty until a first report is made, and replaced by each one after it, so an earlier file can
   * no longer be deleted from here.
   */
  private lastFile = '';

  /** From what the page has, for customers have no account to read more with. */
  async openPDFFromInspectionReview(data: DataForPDF, onProgress?: OnProgress): Promise<FinishedPdf> {
    // Not awaited: `generatePDF` gets the promise and can engage the writer while the photos are
    // still being fetched.
    const report = this.completeReview(data, onProgress);
    return this.generatePDF(data.inspectionData.id, report, 'fromReview', onProgress);
  }

  /** Reads everything from the server. */
  async openPDFFromInspectionList(
    inspectionId: Id,
    notesAndImg: number,
    mode: PdfMode = 'open',
  ): Promise<FinishedPdf> {
    return this.generatePDF(inspectionId, this.reader.read(inspectionId, notesAndImg), mode);
  }

  /** The same as an attachment. */
  async generatePDFForEmail(id: Id, data: PdfData): Promise<File> {
    // `Object.assign` sets the `id` on the caller's own object, not on a copy.
    const { notesAndImg, inspectionNumber } = Object.assign(data, { id });
    // The sum may come as text, hence the `Number`. The empty mode goes on to `outputPDF`, and the
    // blob is what the attachment is made of.
    const { blob } = await this.openPDFFromInspectionList(id, Number(notesAndImg), '');
    return new File([blob], fileNameFrom(`${String(inspectionNumber)}.pdf`), {
      type: blob.type,
      lastModified: Date.now(),
    });
  }

  /** Removes the report that was opened last, once. May be given to `appResumed`. */
  readonly deletePDFFromDevice = async (): Promise<void> => {
    // Both outcomes are handled, so a failed deletion doesn't throw and the listener below is
    // still removed.
    await this.output.deletePDF(this.lastFile).then(
      () => console.log('Successful delete'),
      (error: unknown) => console.warn('Error: Failed to delete pdf', error),
    );
    // Works because this is an arrow function in a field: it is the same function each time, and
    // keeps its `this` when handed to the events.
    this.events.off('appResumed', this.deletePDFFromDevice);
  };

  private async completeReview(data: DataForPDF, onProgress?: OnProgress): Promise<CompletedInspection> {
    const { userData, inspectImages, signatureData, notesAndImg } = data;
    // Without the photos' bit no image is fetched, but the logo still is.
    const wanted = notesAndImg & notesAndImgMask.photos ? inspectImages : [];
    const [photos, logo] = await Promise.all([
      this.pictures.ofReview(wanted, (done) => onProgress?.((fetching * done) / wanted.length)),
      this.pictures.getLogo(userData.companyLogo, true),
    ]);
    const order = dateOrder(userData.inspectionsDatePref?.toLowerCase());
    // Stays undefined where there is no signature data, and the layout then leaves out the page of
    // signatures.
    const signers = signatureData ? signersOf(signaturesIn(signatureData), order) : undefined;
    return { ...data, photos, logo, signers };
  }

  private async generatePDF(
    id: Id,
    reading: Promise<CompletedInspection>,
    mode: PdfMode,
    onProgress?: OnProgress,
  ): Promise<FinishedPdf> {
    const order = reading.then((report) => {
      const title = `Inspection ${report.inspectionData.inspectionNumber}`;
      return { kind: 'completedInspection', report, title } as const;
    });
    // Goes on from 0.7 to 1: when the writer is half done this tells 0.85.
    const blob = await this.writer.write(order, (done) => onProgress?.(fetching + (1 - fetching) * done));
    // Awaiting the same promise again reads nothing twice; it gives the result that the writer's
    // order was made from.
    const { inspectionNumber } = (await reading).inspectionData;
    // Set before the output, so `deletePDFFromDevice` knows the name as soon as there may be a
    // file.
    this.lastFile = `Completed_Inspection_${inspectionNumber}.pdf`;
    await this.output.outputPDF(blob, this.lastFile, mode);
    return { id, blob };
  }
}
