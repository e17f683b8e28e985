import { execFileSync } from 'node:child_process';

/** The system's own browser: CHROMIUM names another one. */
export function chromiumPath(): string {
  const names = [process.env['CHROMIUM'], 'chromium', 'chromium-browser', 'google-chrome'];
  for (const name of names) {
    if (!name) continue;
    try {
      return execFileSync('which', [name], { encoding: 'utf8' }).trim();
    } catch {
      // Try the next one.
    }
  }
  throw new Error('No Chromium found: install it, or name yours with CHROMIUM=/path/to/chromium');
}

/** Even headless, each test's window loads the address bar's pop-ups and a spare renderer: 2 s of CPU time. */
const unusedFeatures = ['WebUIOmniboxPopup', 'WebUIOmniboxAimPopup', 'SpareRendererForSitePerProcess'];

/** Chromium reads only the last `--disable-features`, so ours has to repeat what Playwright turns off. */
const offInPlaywright = [
  'AimEnabled',
  'AvoidCorsURLLoaderRestartOnRedirect',
  'AvoidUnnecessaryBeforeUnloadCheckSync',
  'DestroyProfileOnBrowserClose',
  'HttpsFirstBalancedModeAutoEnable',
  'HttpsUpgrades',
  'LensOverlay',
  'MediaRouter',
  'NetworkTimeServiceQuerying',
  'OptimizationHints',
  'PaintHolding',
  'PreconnectToSearch',
  'SuppressFullscreenFromUnfocusedView',
  'ThirdPartyStoragePartitioning',
];

export const leanChromium = [`--disable-features=${[...unusedFeatures, ...offInPlaywright].join()}`];
