import DOMPurify from 'dompurify';
import { siteroot } from '@/wiring/settings';

// An instance of its own, so that the settings reach no library that uses DOMPurify too.
const purifier = DOMPurify();
purifier.setConfig({
  RETURN_DOM_FRAGMENT: true,
  USE_PROFILES: { html: true },
  // Not into a page's head, where style sheets would be left behind.
  FORCE_BODY: true,
  // Ids stay as they are: inside a shadow root they hide none of the document's own names.
  SANITIZE_DOM: false,
  FORBID_TAGS: ['form', 'audio', 'video'],
  FORBID_ATTR: [
    'action',
    'autofocus',
    'form',
    'formaction',
    'popover',
    'popovertarget',
    'tabindex',
    'usemap',
  ],
});
purifier.addHook('afterSanitizeAttributes', (element) => {
  const address = element.getAttribute('href');
  if (address !== null) {
    if (/^(https?:|mailto:|tel:)/i.test(address)) {
      element.setAttribute('target', '_blank');
      element.setAttribute('rel', 'noopener noreferrer');
    } else {
      // It would lead to a screen of the app.
      element.removeAttribute('href');
    }
  }
  // In the phone app the page isn't the web site's.
  const picture = element.getAttribute('src');
  if (picture?.startsWith('/')) element.setAttribute('src', siteAddress(picture));
  if (/^(INPUT|SELECT|TEXTAREA|BUTTON)$/.test(element.tagName)) element.setAttribute('inert', '');
});

/** What `drawProposal` leaves out with all that it holds, and what would take room on a page or load something. */
export const neverDrawn = 'iframe, object, embed, svg, math, audio, video, noscript, link, base, meta';

/**
 * A proposal's markup, which holds texts that customers wrote. Unlike a note it keeps its styles, classes, ids and
 * pictures, so it belongs into a shadow root. It runs no script, sends no form and opens nothing in the app's window.
 */
export function drawProposal(html: string): DocumentFragment {
  return purifier.sanitize(html) as unknown as DocumentFragment;
}

/** Of a picture, as the proposal names it. */
export const siteAddress = (path: string) => (/^\/(?!\/)/.test(path) ? siteroot + path : path);
