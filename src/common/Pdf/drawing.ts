import type { PictureData } from './pictureBytes';

/** What a report draws, in the order drawn. Positions are in the page's unit from its top left corner. */
export type Drawing =
  | ({ kind: 'text'; text: string; x: number; y: number } & TextStyle)
  | ({ kind: 'line'; x1: number; y1: number; x2: number; y2: number } & Stroke)
  | ({ kind: 'box'; x: number; y: number; width: number; height: number } & Partial<Stroke> & Fill)
  | ({ kind: 'circle'; x: number; y: number; radius: number } & Partial<Stroke> & Fill)
  | { kind: 'picture'; data: PictureData; x: number; y: number; width: number; height: number };

export interface TextStyle {
  /** In points, whatever the page's unit. */
  size: number;
  weight?: 'normal' | 'bold' | 'italic';
  /** Six hexadecimal digits, as all colours here. Black without one. */
  color?: string;
}

export interface Stroke {
  lineWidth: number;
  lineColor?: string;
}

interface Fill {
  fill?: string;
}

export interface Rgb {
  r: number;
  g: number;
  b: number;
}

/** Nothing for a text that isn't six hexadecimal digits, with or without "#". */
export function hexToRgb(hex: string | null | undefined): Rgb | null {
  const digits = /^#?([0-9a-f]{2})([0-9a-f]{2})([0-9a-f]{2})$/i.exec(hex ?? '');
  if (!digits) return null;
  const [r, g, b] = digits.slice(1).map((pair) => parseInt(pair, 16));
  return { r, g, b };
}
