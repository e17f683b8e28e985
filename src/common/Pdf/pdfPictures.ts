import type { jsPDF } from 'jspdf';
import type { Drawing } from './drawing';

type Picture = Extract<Drawing, { kind: 'picture' }>;
type Bytes = Uint8Array<ArrayBuffer>;

/** What the library calls with each new JPEG. `data` has a character for each byte. */
interface JpegStep {
  processJPEG(this: unknown, bytes: Bytes, ...rest: unknown[]): { width: number; data: string };
}

const startOfJpeg = '\u00ff\u00d8\u00ff';

/**
 * The pictures of a document. The library would copy each photo several times, character by character, which takes
 * longer than all else in a report with photos. So it gets blanks in place of a JPEG, whose own bytes replace them
 * in the finished file.
 */
export class PdfPictures {
  private readonly placed = new Map<string, { name: string; bytes: Bytes }>();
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
    // Other bytes would be written as they are, and no viewer could show the page.
    if (!/^data:[^,]*;base64,(\/9j\/|iVBOR)/.test(data)) {
      console.warn('Error: Not a picture that a report can hold');
      return;
    }
    try {
      // One that comes on every page is stored once. Without a name, each would be hashed to find that out.
      const picture = this.placed.get(data) ?? { name: `picture${this.placed.size}`, bytes: bytesOf(data) };
      this.placed.set(data, picture);
      // What it really is, its bytes say.
      this.pdf.addImage(picture.bytes, 'JPEG', x, y, width, height, picture.name, 'FAST');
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

function latin1(text: string): Bytes {
  const bytes = new Uint8Array(text.length);
  for (let at = 0; at < text.length; at++) bytes[at] = text.charCodeAt(at);
  return bytes;
}

function bytesOf(dataUrl: string): Bytes {
  const base64 = dataUrl.slice(dataUrl.indexOf(',') + 1);
  // Many times faster, but older phones don't have it.
  const { fromBase64 } = Uint8Array as { fromBase64?: (text: string) => Bytes };
  return fromBase64 ? fromBase64.call(Uint8Array, base64) : latin1(atob(base64));
}
