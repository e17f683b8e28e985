/*
 * Opens a web page over the app, either hidden and returned once it has an id, for the caller to
 * steer, or shown at once with navigation buttons and no handle to it.
 */
import type { SitePage } from '../inAppBrowser';
import { PhonePage } from './phonePage';

export async function openPhonePage(url: string): Promise<SitePage> {
  const page = new PhonePage(url);
  await page.open();
  return page;
}

export async function showPhonePage(url: string): Promise<void> {
  const { InAppBrowser, ToolBarType } = await import('@capgo/capacitor-inappbrowser');
  await InAppBrowser.openWebView({ url, toolbarType: ToolBarType.NAVIGATION });
}
