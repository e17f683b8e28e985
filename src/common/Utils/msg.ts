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

/** Builds the text of a dialog, which is shown as markup, from parts that are not: msg`Delete ${name}?` */
export function msg(parts: TemplateStringsArray, ...values: unknown[]): string {
  return parts.reduce((text, part, index) => text + escapeMarkup(values[index - 1]) + part);
}
