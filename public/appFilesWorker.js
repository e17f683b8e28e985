// Keeps a copy of the app's own files, for the phone app in a browser. Requests to the server pass it by.

const { scope } = self.registration;
const copies = () => caches.open('appFiles');

/** The build names a file after its content, so a copy of it never gets old. Source maps need none. */
const hashedName = /(?:media\/)?\w[\w@-]{0,60}-[\w-]{8}\.(?:js|css|webp|png|svg|woff2)(?!\.map)/g;
const isHashed = (address) => address.match(hashedName) !== null;
/** Files whose names stay. The page comes last: its copy is the sign that all the others are there. */
const fixedFiles = ['icon.svg', 'intlTelInput.css', 'leaflet.css', 'sqlite/sqlite3.wasm']
  .map((name) => scope + name)
  .concat(scope);
/** On a connection that carries nothing, the copy is better than waiting. */
const patience = 4000;
/** Of a browser's six connections, some stay free for what the user is waiting for. */
const atOnce = 4;

self.addEventListener('install', (event) => {
  void self.skipWaiting();
  // Where the browser can, it doesn't even wake this worker for a request to the server.
  const toServer = { condition: { not: { urlPattern: `${scope}*` } }, source: 'network' };
  event.waitUntil(Promise.resolve(event.addRoutes?.(toServer)).catch(() => undefined));
});

self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()));

self.addEventListener('fetch', (event) => {
  const { method, url } = event.request;
  if (method === 'GET' && url.startsWith(scope)) event.respondWith(answer(event.request));
});

// The app asks after every sync. One that fails leaves the copies as they were, and the next goes on from there.
self.addEventListener('message', (event) => {
  // A page that was loading while this worker was installed, or was reloaded past it, would never ask it for a file.
  event.waitUntil(self.clients.claim());
  event.waitUntil(navigator.locks.request('appFiles', refresh).catch(() => undefined));
});

async function answer(request) {
  const address = request.url.replace(/(index\.html)?([?#].*)?$/, '');
  const copy = await (await copies()).match(address, { ignoreVary: true });
  if (!copy) return fetch(request);
  if (isHashed(address)) return copy;
  const tooLate = new Promise((resolve) => setTimeout(resolve, patience, copy));
  return Promise.race([fetch(request).catch(() => copy), tooLate]);
}

/** Finds the files by following the names in the page and in its scripts, so the build needn't list them. */
async function refresh() {
  const cache = await copies();
  const fixed = await Promise.all(fixedFiles.map(download));
  const needed = new Set(fixedFiles);
  const toFetch = [];

  async function follow(file) {
    if (!/html|css|javascript/.test(file.headers.get('content-type'))) return;
    for (const name of (await file.text()).match(hashedName) ?? []) {
      if (!needed.has(scope + name)) toFetch.push(scope + name);
      needed.add(scope + name);
    }
  }

  async function copy(address) {
    const known = await cache.match(address, { ignoreVary: true });
    const file = known ?? (await download(address));
    await Promise.all([follow(file.clone()), known ?? cache.put(address, file)]);
  }

  for (const file of fixed) await follow(file.clone());
  while (toFetch.length) await Promise.all(toFetch.splice(0, atOnce).map(copy));
  for (const [at, address] of fixedFiles.entries()) await cache.put(address, fixed[at]);
  for (const { url } of await cache.keys())
    if (!needed.has(url)) await cache.delete(url, { ignoreVary: true });
}

/** What isn't there is answered with a page of the web site or of a Wi-Fi, which is no copy of anything. */
async function download(address) {
  const file = await fetch(address, { priority: 'low' });
  const isPage = file.headers.get('content-type')?.includes('html') ?? false;
  if (!file.ok || file.redirected || isPage !== (address === scope)) throw new Error(`No ${address}`);
  return file;
}
