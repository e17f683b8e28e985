import { isPhone } from '@/device/platform';

/**
 * A phone has the app's own files in its package. A browser gets a copy of them (`public/appFilesWorker.js`), or
 * without a connection it could neither start the app nor open a screen for the first time.
 */
export async function keepAppFiles(): Promise<void> {
  if (isPhone() || !('serviceWorker' in navigator)) return;
  await navigator.serviceWorker.register('appFilesWorker.js');
  const { active } = await navigator.serviceWorker.ready;
  active?.postMessage('refresh');
}
