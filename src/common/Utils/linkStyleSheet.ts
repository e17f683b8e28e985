/** For the style sheet of a library that is fetched when it is first used: a bundle of its own in angular.json. */
export function linkStyleSheet(name: 'intlTelInput.css' | 'leaflet.css'): void {
  if (document.querySelector(`link[href="${name}"]`)) return;
  document.head.append(Object.assign(document.createElement('link'), { rel: 'stylesheet', href: name }));
}
