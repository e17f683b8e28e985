import type { PhotoOptions } from './deviceCamera';

type Size = Pick<PhotoOptions, 'width' | 'height'>;

/** The size at which a picture fits into the limits with its shape kept. */
export function fittedSize(natural: Size, limits: Size): Size {
  const scale = Math.min(1, limits.width / natural.width, limits.height / natural.height);
  return {
    width: Math.max(1, Math.round(natural.width * scale)),
    height: Math.max(1, Math.round(natural.height * scale)),
  };
}

/**
 * Any picture that the browser can show, as the base64 text of a JPEG that fits. Drawing it also turns it the
 * right way up and drops what the camera wrote into it, the place included.
 */
export async function fitPhoto(source: string, options: Omit<PhotoOptions, 'source'>): Promise<string> {
  const image = new Image();
  image.src = source;
  await image.decode();
  const { width, height } = fittedSize({ width: image.naturalWidth, height: image.naturalHeight }, options);
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = height;
  const context = canvas.getContext('2d');
  if (!context) throw new Error('The photo could not be drawn');
  context.fillStyle = 'white'; // A JPEG has no see-through parts; they would turn black.
  context.fillRect(0, 0, width, height);
  context.drawImage(image, 0, 0, width, height);
  return canvas.toDataURL('image/jpeg', options.quality / 100).split(',')[1];
}
