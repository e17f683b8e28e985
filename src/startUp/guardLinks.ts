const schemes = ['http:', 'https:', 'ftp:', 'mailto:', 'tel:', 'sms:'];

/** Links may come from records. One of another scheme does nothing; files that the app made itself may be saved. */
export function guardLinks(page: Document): void {
  const allowed = new Set([...schemes, 'blob:', page.location.protocol]);
  const check = (event: Event) => {
    const link = event.target instanceof Element ? event.target.closest('a') : null;
    if (link?.href && !allowed.has(link.protocol)) event.preventDefault();
  };
  page.addEventListener('click', check, { capture: true });
  page.addEventListener('auxclick', check, { capture: true });
}
