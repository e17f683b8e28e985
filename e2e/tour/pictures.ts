import type { Visitor } from './visitor.ts';

const looks = [
  // Its status bar and its home indicator lie over the page.
  { folder: 'phone', width: 390, height: 844, insets: { top: 59, bottom: 34 } },
  { folder: 'smallPhone', width: 360, height: 640 },
  { folder: 'desktop', width: 1280, height: 800 },
];

/** The screen as different users see it, to be looked at side by side. With large text on the phone only. */
export async function takePictures(visitor: Visitor, name: string): Promise<void> {
  const { page } = visitor.phone;
  const devTools = await page.context().newCDPSession(page);
  for (const look of visitor.hasLargeText ? [{ ...looks[0], folder: 'largeText' }] : looks) {
    const { folder, insets, ...size } = look;
    await devTools.send('Emulation.setSafeAreaInsetsOverride', { insets: insets ?? {} });
    await page.setViewportSize(size);
    await visitor.settle();
    await page.screenshot({ path: `tour-pictures/${folder}/${name}.png` });
  }
}
