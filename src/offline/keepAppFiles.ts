import { isPhone } from '@/device/platform';

/**
 * A phone has the app's own files in its package. A browser gets a copy of them (`public/appFilesWorker.js`), or
 * without a connection it could neither start the app nor open a screen for the first time.
 */
export function keepAppFiles(): void {
  if (isPhone() || !('serviceWorker' in navigator) || !navigator.onLine) return;
  refreshCopy().catch((error: unknown) =>
    console.error('Error: Could not keep the app for offline use', error),
  );
}

async function refreshCopy(): Promise<void> {
  await navigator.serviceWorker.register('appFilesWorker.js');
  const { active } = await navigator.serviceWorker.ready;
  active?.postMessage('refresh');
}
