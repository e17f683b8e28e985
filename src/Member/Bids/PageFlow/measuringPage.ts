import { siteroot } from '@/wiring/settings';
import { measuredStyles } from './pageStyles';
import { newPageRoot, type PageRoot } from './pageRoot';
import { neverDrawn } from './proposalMarkup';

/**
 * A page that nobody sees, on which texts are tried. It stands in a frame in which no script runs and no form is sent,
 * so a text needn't be cleaned for each of its many tries.
 */
export class MeasuringPage {
  private readonly frame = document.createElement('iframe');
  private readonly page = document.createElement('div');
  private root?: PageRoot;

  /** Resolves when texts can be tried. The frame goes with the element that it is placed in. */
  async attach(place: Element): Promise<this> {
    const { frame, page } = this;
    frame.sandbox.add('allow-same-origin');
    frame.title = 'Page layout';
    frame.inert = true;
    frame.style.cssText = 'position: absolute; width: 900px; height: 1200px; border: 0; visibility: hidden';
    // Pictures are named by their path on the web site.
    frame.srcdoc = `<!doctype html><base href="${siteroot}/"><body style="margin: 0">`;
    const isReady = new Promise((ready) => (frame.onload = ready));
    place.append(frame);
    await isReady;
    const host = this.document.createElement('div');
    this.document.body.append(host);
    this.root = newPageRoot(host, measuredStyles);
    this.root.container.append(page);
    return this;
  }

  /** Those that the proposal brings along. */
  useStyles(styles: string): void {
    this.root?.useStyles(styles);
  }

  get document(): Document {
    if (!this.frame.contentDocument) throw new Error('The measuring page has gone');
    return this.frame.contentDocument;
  }

  get width(): number {
    return this.page.clientWidth;
  }

  clear(pageClass: string): void {
    this.page.className = pageClass;
    this.page.replaceChildren();
  }

  fits(html: string): boolean {
    const wanted = this.document.createElement('template');
    wanted.innerHTML = html;
    for (const element of wanted.content.querySelectorAll(neverDrawn)) element.remove();
    replaceChanged(this.page, wanted.content);
    return this.page.scrollHeight <= this.page.clientHeight;
  }
}

/**
 * Gives a box the children of `wanted`, and leaves those that are the same: a try only changes the end of the page, and
 * what stays isn't laid out again.
 */
function replaceChanged(box: Node, wanted: Node): void {
  let [old, next] = [box.firstChild, wanted.firstChild];
  while (old && next?.isEqualNode(old)) [old, next] = [old.nextSibling, next.nextSibling];
  if (old && next?.cloneNode().isEqualNode(old.cloneNode())) {
    const rest = next.nextSibling;
    replaceChanged(old, next);
    [old, next] = [old.nextSibling, rest];
  }
  while (old) {
    const after = old.nextSibling;
    box.removeChild(old);
    old = after;
  }
  while (next) {
    const after = next.nextSibling;
    box.appendChild(next);
    next = after;
  }
}
