import type { SitePage } from '../inAppBrowser';

export async function openPhonePage(address: string): Promise<SitePage> {
  throw new Error(address);
}

export async function showPhonePage(address: string): Promise<void> {
  const { InAppBrowser, ToolBarType } = await import('@capgo/capacitor-inappbrowser');
  await InAppBrowser.openWebView({ url: address, toolbarType: ToolBarType.NAVIGATION });
}
