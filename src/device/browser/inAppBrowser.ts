import type { SitePage } from '../inAppBrowser';
import { Listeners } from '../listeners';

/**
 * A page of the web site in a frame over the whole window. It lives at the app's own address, so it also shares
 * the app's local storage, where a phone keeps the two apart: what such a page stores is in the app at once.
 */
export class FramePage implements SitePage {
  private readonly loaded = new Listeners<string>();
  private readonly failed = new Listeners();
  private readonly closed = new Listeners();
  private readonly overlay = document.createElement('dialog');
  private readonly frame = document.createElement('iframe');

  constructor(address: string) {
    this.frame.title = 'Web site';
    this.frame.addEventListener('load', () => this.reportLoad());
    this.frame.src = address;
    const button = document.createElement('button');
    button.type = 'button';
    button.textContent = 'Close';
    button.addEventListener('click', () => this.overlay.close());
    this.overlay.append(button, this.frame);
    document.body.append(this.overlay);
  }

  onLoad(callback: (address: string) => void) {
    return this.loaded.add(callback);
  }

  onLoadError(callback: () => void) {
    return this.failed.add(callback);
  }

  onClose(callback: () => void) {
    return this.closed.add(callback);
  }

  async run(script: string): Promise<unknown> {
    return undefined;
  }

  async readStorage(): Promise<Record<string, string>> {
    return {};
  }

  async show(): Promise<void> {
    this.overlay.showModal();
  }

  async close(): Promise<void> {
    this.overlay.remove();
  }

  private reportLoad(): void {
    this.loaded.emit('');
  }
}
