import type { FastifyReply } from 'fastify';
import { Refusal } from '../../refusal.ts';
import type { Trade } from '../../tables/bids/trades.ts';
import { escapeHtml } from '../escapeHtml.ts';

export interface Link {
  text: string;
  href: string;
}

interface Shell {
  title: string;
  /** The way back into the app. */
  back: string;
  links?: Link[];
  /** Markup. */
  content: string;
}

/** A page of the web site that the app hands its user to, made for a phone. */
export const shell = ({ title, back, links = [], content }: Shell) => `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>${escapeHtml(title)}</title>
<style>
  * { box-sizing: border-box; }
  body { margin: 0; font: 16px/1.5 system-ui, sans-serif; color: #14212b; background: #eef2f5; }
  header { position: sticky; top: 0; z-index: 1; display: flex; align-items: center; min-height: 56px; background: #fff; border-bottom: 1px solid #d3dbe1; }
  header h1 { flex: 1; margin: 0; padding: 0 8px; font-size: 18px; text-align: center; overflow-wrap: anywhere; }
  header a { padding: 16px; color: #0b63a5; text-decoration: none; }
  main { max-width: 840px; margin: 0 auto; padding: 12px; }
  nav { display: flex; flex-wrap: wrap; gap: 8px; margin-bottom: 12px; }
  nav a, button { flex: 1; min-height: 48px; padding: 12px 16px; border: 0; border-radius: 8px; font: inherit; color: #fff; background: #0b63a5; text-align: center; text-decoration: none; white-space: nowrap; }
  .sheet { margin: 0 0 12px; padding: clamp(16px, 6vw, 56px); background: #fff; border-radius: 4px; box-shadow: 0 1px 3px #14212b33; overflow-x: auto; }
  .row { display: flex; align-items: center; gap: 12px; min-height: 56px; padding: 8px 16px; color: inherit; background: #fff; border-bottom: 1px solid #d3dbe1; text-decoration: none; }
  .row span { margin-left: auto; color: #4a5a66; }
</style>
<header>
  <a href="${escapeHtml(back)}">Back</a>
  <h1>${escapeHtml(title)}</h1>
  <a href="/Mobile/#/member/home">Home</a>
</header>
<main>
  ${links.length ? `<nav>${links.map(({ text, href }) => `<a href="${escapeHtml(href)}">${escapeHtml(text)}</a>`).join('')}</nav>` : ''}
  ${content}
</main>
</html>`;

/** A visitor without a bid or a session gets a way back instead of an error. */
export function sendShell(reply: FastifyReply, make: () => Shell) {
  try {
    return reply.type('text/html').send(shell(make()));
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    const content = `<p class="sheet">${escapeHtml(error.message)}</p>`;
    return reply
      .code(404)
      .type('text/html')
      .send(shell({ title: 'Proposal', back: '/Mobile/#/member/bids', content }));
  }
}

/** The URL of a signed-in screen of the app. */
export const inApp = (screen: string) => `/Mobile/#/member/${screen}`;

export const priceOf = ({ moduleName }: Trade) => inApp(`bids/bid/price/${moduleName.toLowerCase()}`);

/** The tab on which a bid is measured. */
export const measurementsOf = ({ moduleName }: Trade) =>
  inApp(`bids/bid/${moduleName === 'Window' ? 'panes' : 'areas'}`);

/** The tab on which a bid's proposal is chosen. */
export const tabOf = ({ moduleName }: Trade) =>
  inApp(`bids/bid/${moduleName === 'Janitorial' ? 'proposal' : 'proposal2'}`);
