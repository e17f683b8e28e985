import type { DeviceCamera, PhotoOptions } from '../deviceCamera';
import { fitPhoto } from '../fitPhoto';

export class BrowserCamera implements DeviceCamera {
  async takePhoto(options: PhotoOptions): Promise<string | null> {
    const file = await pickPicture(options.source);
    if (!file) return null;
    const url = URL.createObjectURL(file);
    try {
      return await fitPhoto(url, options);
    } finally {
      URL.revokeObjectURL(url);
    }
  }

  onRestoredPhoto(): void {
    // A browser forgets its file picker with the page.
  }
}

function pickPicture(source: PhotoOptions['source']): Promise<File | null> {
  const input = document.createElement('input');
  input.type = 'file';
  input.accept = 'image/*';
  // A browser on a phone opens the camera at once.
  if (source === 'camera') input.setAttribute('capture', 'environment');
  input.hidden = true;
  // Safari drops an input that is not part of the page while its picker is open.
  document.body.append(input);
  return new Promise<File | null>((resolve) => {
    input.addEventListener('change', () => resolve(input.files?.[0] ?? null));
    input.addEventListener('cancel', () => resolve(null));
    input.click();
  }).finally(() => input.remove());
}
