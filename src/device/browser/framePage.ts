import type { SitePage } from '../inAppBrowser';
import { sitePageFrame } from '../insideSitePage';
import { Listeners } from '../listeners';

/**
 * A page of the web site in a frame over the whole window.
 *
 * It has the app's own origin and so shares its local storage, where a phone keeps the two apart: what the page
 * stores is in the app at once, and what the app leaves out of the page is there all the same.
 */
export class FramePage implements SitePage {
  private readonly loaded = new Listeners<string>();
  private readonly failed = new Listeners();
  private readonly closed = new Listeners();
  private readonly window = document.createElement('dialog');
  private readonly frame = document.createElement('iframe');

  constructor(private url: string) {
    const button = document.createElement('button');
    button.type = 'button';
    button.textContent = 'Close';
    button.addEventListener('click', () => this.window.close());
    this.frame.name = sitePageFrame;
    this.frame.title = 'Web site';
    this.frame.autofocus = true;
    this.frame.src = url;
    this.frame.addEventListener('load', () => void this.report());
    this.window.addEventListener('close', () => {
      this.window.remove();
      this.closed.emit();
    });
    this.window.append(button, this.frame);
    this.window.className = 'svSitePage';
    document.body.append(this.window);
  }

  onLoad(callback: (url: string) => void) {
    return this.loaded.add(callback);
  }

  onLoadError(callback: () => void) {
    return this.failed.add(callback);
  }

  onClose(callback: () => void) {
    return this.closed.add(callback);
  }

  async run(script: string): Promise<unknown> {
    const page = this.frame.contentWindow as (Window & { deviceAnswer?: Promise<string> }) | null;
    if (!page) throw new Error('The page is closed');
    const element = page.document.createElement('script');
    element.textContent = `window.deviceAnswer = (async () => { ${script}\n })().then((answer) => JSON.stringify(answer ?? null))`;
    page.document.documentElement.append(element);
    element.remove();
    return JSON.parse((await page.deviceAnswer) ?? 'null');
  }

  async show(): Promise<void> {
    if (this.window.isConnected) this.window.showModal();
  }

  async close(): Promise<void> {
    this.window.remove();
  }

  /** The browser tells neither another site's URL nor that a page failed; both look the same from here. */
  private async report(): Promise<void> {
    const url = this.readUrl();
    if (url) {
      this.url = url;
      this.loaded.emit(url);
    } else if (await isReachable(this.url)) this.loaded.emit('');
    else this.failed.emit();
  }

  private readUrl(): string | undefined {
    try {
      return this.frame.contentWindow?.location.href;
    } catch {
      return undefined;
    }
  }
}

function isReachable(url: string): Promise<boolean> {
  return fetch(url, { method: 'HEAD', mode: 'no-cors' }).then(
    () => true,
    () => false,
  );
}
