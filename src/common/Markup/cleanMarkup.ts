import DOMPurify from 'dompurify';

// Text markup only: no pictures, forms or style sheets, and no class or id, which would borrow the app's own look.
const tags = `
  a b strong i em u s strike del ins sub sup small mark code font span br
  p div blockquote pre hr h1 h2 h3 h4 h5 h6 ul ol li table caption thead tbody tfoot tr th td`;
const plainAttributes = ['align', 'color', 'colspan', 'dir', 'face', 'rowspan', 'size', 'start'];

const colour = /^(#[\da-f]+|[a-z]+|(rgb|hsl)a?\([\d\s.,%/]+\))$/i;
const keywords = /^[a-z\d\s-]+$/i;

/** The styles that stay, each with the values it may have. None can move text out of its place or load a file. */
const harmlessStyles = new Map([
  ['color', colour],
  ['background-color', colour],
  ['font-family', /^[\w\s,'"-]+$/],
  ['font-size', /^([1-3]?\d(\.\d+)?p[xt]|(x-)?(small|large)|medium)$/i],
  ['font-style', keywords],
  ['font-weight', keywords],
  ['list-style-type', keywords],
  ['margin-left', /^1?\d?\dpx$/],
  ['text-align', keywords],
  ['text-decoration', keywords],
  ['text-decoration-line', keywords],
]);

// An instance of its own, so that the settings reach no library that uses DOMPurify too.
const purifier = DOMPurify();
purifier.setConfig({
  ALLOWED_TAGS: tags.trim().split(/\s+/),
  ALLOWED_ATTR: ['href', 'style', ...plainAttributes],
  ALLOW_ARIA_ATTR: false,
  ALLOW_DATA_ATTR: false,
  // No relative URL: it would lead to a screen of the app.
  ALLOWED_URI_REGEXP: /^(https?:\/\/|mailto:|tel:)/i,
  ADD_URI_SAFE_ATTR: plainAttributes,
});
purifier.addHook('afterSanitizeAttributes', (element) => {
  const style = keepHarmless(element.getAttribute('style') ?? '');
  if (style) element.setAttribute('style', style);
  else element.removeAttribute('style');

  // A linked page must not take the app's place in its window.
  if (/^http/i.test(element.getAttribute('href') ?? '')) {
    element.setAttribute('target', '_blank');
    element.setAttribute('rel', 'noopener noreferrer');
  }
});

/** Makes a note, a description or an e-mail body safe to put into the page. */
export function cleanMarkup(markup: string | null | undefined): string {
  return purifier.sanitize(markup ?? '');
}

function keepHarmless(style: string): string {
  return style
    .split(';')
    .map((declaration) => declaration.trim())
    .filter((declaration) => {
      const [, name = '', value = ''] = /^([\w-]+)\s*:\s*(.*)$/.exec(declaration) ?? [];
      return harmlessStyles.get(name.toLowerCase())?.test(value);
    })
    .join('; ');
}
