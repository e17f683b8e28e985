import type { DateOrder } from '@/common/Account/Preferences/dateOrder';
import type { ReportPages } from '@/common/Pdf/reportPages';
import { formatDate, readMoment } from '@/common/Time/dateLibrary';
import { asShown } from '@/common/Time/wallClock';
import type { SignerType } from '../inspectionSignaturesService';
import { signerTypes, type Signature, type Signatures } from '../signatures/signature';

export interface ReportSigner extends Pick<Signature, 'name' | 'image'> {
  type: SignerType;
  /** As it is printed. */
  date: string;
}

export function signersOf(signatures: Signatures, order: DateOrder): ReportSigner[] {
  return signerTypes.flatMap((type) => {
    const signed = signatures[type];
    if (!signed) return [];
    // By the reader's own clock: customers have no time zone with us.
    const date = formatDate(asShown(readMoment(signed.time)), order);
    return [{ type, name: signed.name, date, image: signed.image }];
  });
}

const blockWidth = 151.086533333;
const margin = 39.6851;

/** The left edge of the first block and the step to the next, by the number of signers. */
const columns: Record<number, { start: number; step: number }> = {
  1: { start: margin + 190.771633334, step: 0 },
  2: { start: margin + 55.564905129, step: blockWidth + 119.326923076 },
  3: { start: margin, step: blockWidth + margin },
};

/** Who has signed, side by side: the drawing, the name and the date, each on a line to sign on. */
export function createSignatures(
  pages: ReportPages,
  signers: readonly ReportSigner[],
  { signature_y: y, tableLineColor: lineColor }: { signature_y: number; tableLineColor: string },
): void {
  signers.forEach(({ type, name, date, image }, at) => {
    const { start, step } = columns[signers.length];
    const x = start + at * step;
    const onLine = (text: string, baseline: number, label: string) => {
      pages.textWithin(text, [x + 10, blockWidth - 10], baseline, { size: 13.5 });
      underline(baseline + 2.625, label, baseline + 12.375);
    };
    const underline = (lineY: number, label: string, labelY: number) => {
      pages.line(x, lineY, x + blockWidth, lineY, { lineWidth: 0.25, lineColor });
      pages.text(label, x, labelY, { size: 11.25, weight: 'italic' });
    };
    const top = y + 9.75;
    const nameY = top + 33.104 + 36;
    const dateY = nameY + 12.375 + 36;
    pages.text(type, x, y, { size: 13.5, weight: 'bold' });
    pages.picture(image, x + 10, top, 113.25, 29.25);
    underline(top + 24.854, 'Signature', top + 34.604);
    onLine(name, nameY, 'Name');
    onLine(date, dateY, 'Date');
  });
}
