import type { BrowserContext, Page } from '@playwright/test';

/**
 * A phone's in-app browser: it has the app's cookies, and a storage of its own that lasts from visit to visit.
 * As on a phone, only a script in an open page can clear that storage.
 */
export class WebView {
  /** The page that the user sees over the app. */
  shown?: Page;
  private page?: Page;
  private id = '';
  private context?: BrowserContext;
  isConnected = true;

  constructor(
    private readonly app: BrowserContext,
    private readonly tell: (event: string, data: object) => Promise<void>,
  ) {}

  async open(address: string): Promise<{ id: string }> {
    const id = (this.id = crypto.randomUUID());
    const tell = (event: string, data = {}) => void this.tell(event, { id, ...data }).catch(() => undefined);
    this.context ??= await this.app.browser()!.newContext();
    await this.context.setOffline(!this.isConnected);
    await this.context.addCookies(await this.app.cookies());
    const page = (this.page = await this.context.newPage());
    await page.exposeFunction('tellApp', (message: object) => tell('messageFromWebview', message));
    await page.addInitScript('window.mobileApp = { postMessage: tellApp }');
    page.on('framenavigated', (frame) => tell('urlChangeEvent', { url: frame.url() }));
    page.on('load', () => tell('browserPageLoaded'));
    page.on('requestfailed', (request) => request.isNavigationRequest() && tell('pageLoadError'));
    page.goto(address).catch(() => undefined);
    return { id };
  }

  async run(code: string): Promise<void> {
    await this.page?.evaluate(code);
  }

  show(): void {
    this.shown = this.page;
  }

  get isOpen(): boolean {
    return !!this.page;
  }

  async close(): Promise<void> {
    const { page, id } = this;
    this.page = this.shown = undefined;
    await page?.close();
    await this.tell('closeEvent', { id });
  }

  /** What the site at that address has stored. */
  async storageOf(origin: string): Promise<Record<string, string>> {
    const { origins } = await this.context!.storageState();
    const stored = origins.find((site) => site.origin === origin)?.localStorage ?? [];
    return Object.fromEntries(stored.map(({ name, value }) => [name, value]));
  }

  async end(): Promise<void> {
    await this.context?.close();
  }
}
