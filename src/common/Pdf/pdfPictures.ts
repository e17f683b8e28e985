import type { jsPDF } from 'jspdf';
import type { Drawing } from './drawing';
import { latin1, pictureBytes, type Bytes, type PictureData } from './pictureBytes';

type Picture = Extract<Drawing, { kind: 'picture' }>;

/** What the library calls with each new JPEG. `data` has a character for each byte. */
interface JpegStep {
  processJPEG(this: unknown, bytes: Bytes, ...rest: unknown[]): { width: number; data: string };
}

const startOfJpeg = '\u00ff\u00d8\u00ff';
/** Of a JPEG and a PNG. */
const starts = [latin1(startOfJpeg), latin1('\u0089PNG')];

/**
 * The pictures of a document. The library would copy each photo several times, character by character, which takes
 * longer than all else in a report with photos. So it gets blanks in place of a JPEG, whose own bytes replace them
 * in the finished file.
 */
export class PdfPictures {
  private readonly placed = new Map<PictureData, { name: string; bytes: Bytes }>();
  private readonly photos: Bytes[] = [];

  constructor(private readonly pdf: jsPDF) {
    const library = pdf as unknown as JpegStep;
    const { processJPEG } = library;
    library.processJPEG = (bytes, ...rest) => {
      // The size stands near the start, unless a thumbnail comes first.
      const start = processJPEG.call(pdf, bytes.subarray(0, 4096), ...rest);
      const image = start.width ? start : processJPEG.call(pdf, bytes, ...rest);
      // Some viewers refuse a whole page for one picture without a size.
      if (!image.width) throw new Error('The file of a photo is broken');
      this.photos.push(bytes);
      return { ...image, data: startOfJpeg.padEnd(bytes.length) };
    };
  }

  place({ data, x, y, width, height }: Picture): void {
    // One that comes on every page is stored once. Without a name, each would be hashed to find that out.
    const { name, bytes } = this.placed.get(data) ?? {
      name: `picture${this.placed.size}`,
      bytes: typeof data === 'string' ? pictureBytes(data) : data,
    };
    // Other bytes would be written as they are, and no viewer could show the page.
    if (!bytes || !starts.some((start) => start.every((byte, at) => bytes[at] === byte))) {
      console.warn('Error: Not a picture that a report can hold');
      return;
    }
    this.placed.set(data, { name, bytes });
    try {
      // What it really is, its bytes say.
      this.pdf.addImage(bytes, 'JPEG', x, y, width, height, name, 'FAST');
    } catch (error) {
      // One broken photo is no reason to have no report.
      console.warn('Error: Could not place a picture in the report', error);
    }
  }

  /** The finished file. */
  toBlob(): Blob {
    const text = this.pdf.output();
    const parts: Bytes[] = [];
    let end = 0;
    for (const photo of this.photos) {
      const start = text.indexOf(`stream\n${startOfJpeg}`, end) + 'stream\n'.length;
      parts.push(latin1(text.slice(end, start)), photo);
      end = start + photo.length;
    }
    return new Blob([...parts, latin1(text.slice(end))], { type: 'application/pdf' });
  }
}
