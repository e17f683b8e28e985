import type { DeviceCamera, PhotoOptions } from '../deviceCamera';
import { fitPhoto } from '../fitPhoto';

export class PhoneCamera implements DeviceCamera {
  async takePhoto(options: PhotoOptions): Promise<string | null> {
    const { Camera, CameraErrorCode, MediaTypeSelection } = await import('@capacitor/camera');
    // The phone makes the photo smaller: a full one can take more memory than the page may have.
    const native = {
      quality: 100,
      targetWidth: options.width,
      targetHeight: options.height,
      correctOrientation: true,
    };
    try {
      const photo =
        options.source === 'camera'
          ? await Camera.takePhoto({ ...native, saveToGallery: false })
          : (await Camera.chooseFromGallery({ ...native, mediaType: MediaTypeSelection.Photo })).results[0];
      return photo ? await fitPhoto(photo.webPath ?? '', options) : null;
    } catch (error) {
      const { code } = error as { code?: string };
      if (code === CameraErrorCode.TakePhotoCancelled || code === CameraErrorCode.ChooseMediaCancelled)
        return null;
      throw error;
    }
  }
}
