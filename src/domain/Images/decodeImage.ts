export interface ImageSize {
  width: number;
  height: number;
}

/** Fails for what is no picture. */
export async function getImageDimensions(source: string): Promise<ImageSize> {
  const { naturalWidth: width, naturalHeight: height } = await load(source);
  return { width, height };
}

/** A JPEG data URL of the picture's own size, with whatever `drawOver` adds. */
export async function canvasConvertToBase64(
  source: string,
  drawOver?: (context: CanvasRenderingContext2D, size: ImageSize) => void,
): Promise<string> {
  const image = await load(source);
  const canvas = document.createElement('canvas');
  canvas.width = image.naturalWidth;
  canvas.height = image.naturalHeight;
  const context = canvas.getContext('2d');
  if (!context) throw new Error('The picture could not be drawn');
  context.drawImage(image, 0, 0);
  drawOver?.(context, canvas);
  return canvas.toDataURL('image/jpeg');
}

async function load(source: string): Promise<HTMLImageElement> {
  const image = new Image();
  // Without CORS, a canvas with a picture from another origin can't be exported.
  image.crossOrigin = 'anonymous';
  image.src = source;
  await image.decode();
  return image;
}
