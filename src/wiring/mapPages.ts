/** Where an address opens on a system without a map application of its own. */
export const windowsMapPage = 'https://www.bing.com/maps/default.aspx?where=';
export const generalMapPage = 'https://www.google.com/maps/search/?api=1&query=';
