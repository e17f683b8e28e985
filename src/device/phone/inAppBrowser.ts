import type { SitePage } from '../inAppBrowser';
import { PhonePage } from './phonePage';

export async function openPhonePage(address: string): Promise<SitePage> {
  const page = new PhonePage(address);
  await page.open();
  return page;
}

export async function showPhonePage(address: string): Promise<void> {
  const { InAppBrowser, ToolBarType } = await import('@capgo/capacitor-inappbrowser');
  await InAppBrowser.openWebView({ url: address, toolbarType: ToolBarType.NAVIGATION });
}
