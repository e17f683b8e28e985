const entities: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

export function escapeMarkup(value: unknown): string {
  return String(value ?? '').replace(/[&<>"']/g, (character) => entities[character]);
}

/** Builds a dialog's markup and HTML-escapes the values in it: msg`Delete ${name}?` */
export function msg(parts: TemplateStringsArray, ...values: unknown[]): string {
  return parts.reduce((text, part, index) => text + escapeMarkup(values[index - 1]) + part);
}
