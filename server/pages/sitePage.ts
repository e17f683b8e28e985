/*
 * Answers requests that no route has taken. A GET outside the app's and the API's own paths gets a
 * small HTML page that lists the local storage and links back to the app; anything else gets a 404
 * in JSON. The "do" parameter makes the same page change shared keys, break the connection or move
 * to another host.
 */
import type { FastifyInstance } from 'fastify';
import { escapeHtml } from './escapeHtml.ts';

/** What a page does when `?do=` is in its address: the ways in which a visit to the web site can go wrong. */
const scripts: Record<string, string> = {
  'change-keys': `localStorage.setItem('viewUser', '62'); localStorage.setItem('preview', 'true');`,
  'delete-keys': `localStorage.removeItem('recipient'); localStorage.removeItem('goBack');`,
};

/** Stands in for every page of the web site that the app hands its user to. */
export function sitePage(app: FastifyInstance) {
  app.setNotFoundHandler((request, reply) => {
    // request.url has only path and query, and URL needs a host to parse it, so any name will do.
    const { pathname, searchParams } = new URL(request.url, 'http://site');
    // Under these folders an unknown address is a mistake of the caller, and an HTML page with
    // status 200 would hide it.
    if (request.method !== 'GET' || /^\/(api|secondary|Mobile|SignUp|_test)\//.test(pathname)) {
      return reply.code(404).send({ message: `There is nothing at ${pathname}` });
    }
    const wish = searchParams.get('do') ?? '';
    if (wish === 'fail') {
      // hijack tells Fastify that no reply will come from it. The socket is then closed without a
      // response, which the browser sees as a failed load.
      reply.hijack();
      return request.raw.socket.destroy();
    }
    // The same server under its number: to a browser that is another origin than localhost, with a
    // local storage of its own. The query is left out, so the page there doesn't redirect again.
    if (wish === 'leave') return reply.redirect(`http://127.0.0.1:${request.socket.localPort}${pathname}`);
    return reply.type('text/html').send(page(pathname, scripts[wish] ?? ''));
  });
}

/**
 * The script runs before the loop that fills the table, so the table shows the keys as they are
 * after the change. Links that begin with "?" stay on the current path.
 */
function page(path: string, script: string) {
  const links = [
    ['Back to the app', '/Mobile/#/member/home'],
    ['Back to the bid', '/Mobile/#/member/bids/bid/info'],
    ['Change shared keys', '?do=change-keys'],
    ['Delete shared keys', '?do=delete-keys'],
    ['Fail to load', '?do=fail'],
    ['Go to another host', '?do=leave'],
  ];
  return `<!doctype html>
<html lang="en">
<meta name="viewport" content="width=device-width">
<title>Web site</title>
<style>
  body { font: 16px/1.5 system-ui; margin: 16px; }
  h1 { font-size: 22px; }
  a { display: block; padding: 12px 0; }
  td { display: block; overflow-wrap: anywhere; font-size: 14px; }
  td:first-child { margin-top: 8px; font-weight: 600; }
</style>
<h1>A page of the web site</h1>
<p id="path">${escapeHtml(path)}</p>
${links.map(([text, href]) => `<a href="${href}">${text}</a>`).join('\n')}
<h2>Local storage</h2>
<table id="keys"></table>
<script>
  ${script}
  for (const [key, value] of Object.entries(localStorage)) {
    const row = document.getElementById('keys').insertRow();
    row.insertCell().textContent = key;
    row.insertCell().textContent = value;
  }
</script>
</html>`;
}
