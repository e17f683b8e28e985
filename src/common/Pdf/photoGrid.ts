import type { PictureData } from './pictureBytes';
import type { RunningHeight } from './runningHeight';

/** A photo of a report. One without data keeps its place in the grid. */
export interface ReportPhoto {
  data?: PictureData | null;
  /** In pixels. */
  width: number;
  height: number;
}

export interface PhotoGrid {
  /** The left edge of the first column. */
  left: number;
  /** The side of a photo's square box, and the gap to the next. */
  box: number;
  gap: number;
  /** From one row to the next, where that isn't a box with its gap. */
  rowStep?: number;
}

const photosInRow = 3;

/** The scale at which a photo fits its box. None is enlarged: a pixel is at most one unit of the page. */
export function retrieveRatio(containerSize: number, imgWidth: number, imgHeight: number): number {
  return Math.min(containerSize / Math.max(imgWidth, imgHeight), 1);
}

/** How far into its box a photo starts that stands in the middle. */
export function calculateWidthOffset(containerSize: number, imgWidth: number, ratio: number): number {
  return Math.max((containerSize - imgWidth * ratio) / 2, 0);
}

/** Three photos to a row. The height stays at the top of the last row. */
export function drawPhotos(at: RunningHeight, photos: readonly ReportPhoto[], grid: PhotoGrid): void {
  const { left, box, gap, rowStep = box + gap } = grid;
  photos.forEach(({ data, width, height }, index) => {
    const column = index % photosInRow;
    if (index && !column) at.y += rowStep;
    at.breakPage(box + gap);
    const ratio = retrieveRatio(box, width, height);
    const x = left + column * (box + gap) + calculateWidthOffset(box, width, ratio);
    at.pages.picture(data, x, at.y, width * ratio, height * ratio);
  });
}
