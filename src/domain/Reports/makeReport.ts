/*
 * Turns an order for one kind of report into a PDF. The kind picks a layout, which pairs the page
 * units with the function that lays out the data. The writer gets those units and calls back with
 * a font measure, from which the pages are laid out.
 */
import { inMillimetres, inPoints, type PageUnits } from '@/common/Pdf/pageUnits';
import type { FontMeasure } from '@/common/Pdf/helvetica';
import type { ReportPages } from '@/common/Pdf/reportPages';
import { writePdf, type PdfOptions } from '@/common/Pdf/writePdf';
import { layOutChecklist, type ChecklistReportData } from '@/domain/Checklists/report/checklistPages';
import {
  layOutCompletedInspection,
  type CompletedInspection,
} from '@/domain/Inspections/reports/completedInspectionLayout';
import {
  layOutPerformanceReview,
  type PerformanceReview,
} from '@/domain/Inspections/reports/performanceReviewLayout';
import {
  layOutInspectionTicket,
  type InspectionTicketReport,
} from '@/domain/Tickets/inspectionTicketPDF/inspectionTicketPages';

/** What each kind of report is made of. */
export interface Reports {
  checklist: ChecklistReportData;
  completedInspection: CompletedInspection;
  inspectionTicket: InspectionTicketReport;
  performanceReview: PerformanceReview;
}

interface Layout<Report> {
  units: PageUnits;
  layOut(font: FontMeasure, report: Report): ReportPages;
}

/**
 * The mapped type ties each kind to a layout for its own data, so a kind added to Reports doesn't
 * compile until it has an entry here.
 */
const layouts: { [K in keyof Reports]: Layout<Reports[K]> } = {
  checklist: { units: inMillimetres, layOut: layOutChecklist },
  completedInspection: { units: inPoints, layOut: layOutCompletedInspection },
  inspectionTicket: { units: inMillimetres, layOut: layOutInspectionTicket },
  performanceReview: { units: inPoints, layOut: layOutPerformanceReview },
};

/** It travels to the worker, so the report is data alone. */
export interface ReportOrder<K extends keyof Reports = keyof Reports> extends Omit<PdfOptions, 'onProgress'> {
  kind: K;
  report: Reports[K];
}

/**
 * Progress comes as a separate argument because a function can't be posted to a worker along with
 * the order.
 */
export function makeReport<K extends keyof Reports>(
  { kind, report, ...options }: ReportOrder<K>,
  onProgress?: PdfOptions['onProgress'],
): Promise<Blob> {
  const { units, layOut } = layouts[kind];
  return writePdf(units, (font) => layOut(font, report), { ...options, onProgress });
}
