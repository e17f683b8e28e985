import { jsPDF } from 'jspdf';

const margin = 54;
const labelWidth = 96;
const colours = { ink: '#14212b', soft: '#4a5a66', band: '#0a3d62', line: '#d3dbe1' };

/** A plain PDF that is written from the top down, on as many pages as it takes. */
export class Sheet {
  private readonly pdf = new jsPDF({ unit: 'pt', format: 'letter' });
  private readonly right = this.pdf.internal.pageSize.getWidth() - margin;
  private y = margin;

  constructor(company: string, title: string) {
    this.pdf.setProperties({ title });
    this.pdf.setFont('helvetica', 'bold').setFontSize(20).setTextColor(colours.band);
    this.write(title, margin);
    this.pdf.setFont('helvetica', 'normal').setFontSize(12).setTextColor(colours.soft);
    this.write(company, margin);
    this.rule();
  }

  /** A label with its value; nothing without one. */
  fact(label: string, value: unknown) {
    if (!value) return;
    this.pdf.setFont('helvetica', 'normal').setFontSize(11).setTextColor(colours.soft);
    this.makeRoom();
    this.pdf.text(label, margin, this.y, { baseline: 'top' });
    this.pdf.setTextColor(colours.ink);
    this.write(String(value), margin + labelWidth);
  }

  heading(text: string) {
    this.y += 14;
    this.pdf.setFont('helvetica', 'bold').setFontSize(13).setTextColor(colours.band);
    this.write(text, margin);
  }

  paragraph(text: string, depth = 0) {
    this.pdf.setFont('helvetica', 'normal').setFontSize(11).setTextColor(colours.ink);
    this.write(text, margin + 18 * depth);
  }

  bytes(): Buffer {
    return Buffer.from(this.pdf.output('arraybuffer'));
  }

  private rule() {
    this.pdf.setDrawColor(colours.line).line(margin, this.y + 4, this.right, this.y + 4);
    this.y += 18;
  }

  private write(text: string, left: number) {
    for (const line of this.pdf.splitTextToSize(text, this.right - left) as string[]) {
      this.makeRoom();
      this.pdf.text(line, left, this.y, { baseline: 'top' });
      this.y += 1.5 * this.pdf.getFontSize();
    }
  }

  private makeRoom() {
    if (this.y < this.pdf.internal.pageSize.getHeight() - margin) return;
    this.pdf.addPage();
    this.y = margin;
  }
}
