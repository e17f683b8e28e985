import type { Photo } from '@capacitor/camera';
import type { DeviceCamera, PhotoOptions } from '../deviceCamera';
import { fitPhoto } from '../fitPhoto';
import { isIphone } from '../platform';

type Size = Omit<PhotoOptions, 'source'>;

/** The phone makes the photo smaller: a full one can take more memory than the page may have. */
const native = { quality: 100, correctOrientation: true };

export class PhoneCamera implements DeviceCamera {
  takePhoto(options: PhotoOptions): Promise<string | null> {
    return options.source === 'camera' && !isIphone() ? takeRestorablePhoto(options) : takePhotoFile(options);
  }

  onRestoredPhoto(size: Size, callback: (photo: Promise<string>) => void): void {
    import('@capacitor/app')
      .then(({ App }) =>
        App.addListener('appRestoredResult', ({ pluginId, success, data }) => {
          if (pluginId === 'Camera' && success) callback(fitBase64(data as Photo, size));
        }),
      )
      .catch((error: unknown) => console.error('No restored photos', error));
  }
}

/**
 * `getPhoto` is deprecated, but only it saves its call for `appRestoredResult`. The plugin's `takePhoto` keeps the call
 * in memory, so its picture is lost when Android closes the app behind the camera.
 */
async function takeRestorablePhoto(size: Size): Promise<string | null> {
  const { Camera, CameraResultType, CameraSource } = await import('@capacitor/camera');
  try {
    const photo = await Camera.getPhoto({
      ...native,
      width: size.width,
      height: size.height,
      source: CameraSource.Camera,
      resultType: CameraResultType.Base64,
      saveToGallery: false,
    });
    return await fitBase64(photo, size);
  } catch (error) {
    // This call's errors have no code.
    if (/cancelled/i.test((error as Error).message)) return null;
    throw error;
  }
}

function fitBase64({ base64String }: Photo, size: Size): Promise<string> {
  return fitPhoto(`data:image/jpeg;base64,${base64String}`, size);
}

async function takePhotoFile(options: PhotoOptions): Promise<string | null> {
  const { Camera, CameraErrorCode, MediaTypeSelection } = await import('@capacitor/camera');
  const settings = { ...native, targetWidth: options.width, targetHeight: options.height };
  try {
    const photo =
      options.source === 'camera'
        ? await Camera.takePhoto({ ...settings, saveToGallery: false })
        : (await Camera.chooseFromGallery({ ...settings, mediaType: MediaTypeSelection.Photo })).results[0];
    return photo
      ? await fitPhoto(photo.webPath ?? '', options).finally(() => removeTemporaryFile(photo.uri))
      : null;
  } catch (error) {
    const { code } = error as { code?: string };
    if (code === CameraErrorCode.TakePhotoCancelled || code === CameraErrorCode.ChooseMediaCancelled)
      return null;
    throw error;
  }
}

/** Only from the app's own temporary folders: the library may name the user's original. */
async function removeTemporaryFile(path = ''): Promise<void> {
  if (!/\/(data\/(user\/\d+\/|data\/)?[\w.]+\/cache|Application\/[\w-]+\/(tmp|Library\/Caches))\//.test(path))
    return;
  const { Filesystem } = await import('@capacitor/filesystem');
  await Filesystem.deleteFile({ path }).catch(() => undefined);
}
