const linked = new Map<string, Promise<void>>();

/**
 * For the style sheet of a library that is fetched when it is first used: a bundle of its own in angular.json.
 * Settles when it is there; the next call tries again after a failure.
 */
export function linkStyleSheet(href: 'intlTelInput.css' | 'leaflet.css'): Promise<void> {
  const loading = linked.get(href) ?? load(href);
  linked.set(href, loading);
  return loading;
}

function load(href: string): Promise<void> {
  const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', href });
  document.head.append(link);
  return new Promise((resolve, reject) => {
    link.onload = () => resolve();
    link.onerror = () => {
      link.remove();
      linked.delete(href);
      reject(new Error(`${href} could not be loaded`));
    };
  });
}
