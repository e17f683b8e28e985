/*
 * Answers requests for pictures with SVG drawn in code, whatever the extension in the address, as
 * the content type tells the browser what it gets. The picture depends on the address alone: a
 * person, a file kind's label or a general logo.
 */
import type { FastifyInstance } from 'fastify';

/** The site's own pictures: icons of file kinds, and what stands in for a missing logo, photo or face. */
export function drawings(app: FastifyInstance) {
  app.get('/modules/janitorial/images/proposalReports/pdficon_small.gif', (_request, reply) =>
    reply.type('image/svg+xml').send(pdfIcon),
  );

  app.get('/images/*', (request, reply) => {
    // The last part of the path up to its first dot: /images/fileIcons/docx.png gives docx, and so
    // the label DOCX.
    const [name] = request.url.split('/').at(-1)!.split('.');
    const isPerson = /person|staff/.test(name);
    // The label goes into the SVG unescaped, so it is limited to twelve word characters, none of
    // which is markup.
    const label = /^\w{1,12}$/.test(name) && request.url.includes('/fileIcons/') ? name.toUpperCase() : '';
    return reply
      .type('image/svg+xml')
      .header('cache-control', 'public, max-age=86400')
      .send(
        `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96" width="96" height="96">
        <rect width="96" height="96" rx="12" fill="#e6edf2"/>
        ${isPerson ? person : label ? '' : logo}
        <text x="48" y="56" text-anchor="middle" font-family="sans-serif" font-size="22" fill="#29475a">${label}</text>
      </svg>`,
      );
  });
}

const person =
  '<circle cx="48" cy="36" r="16" fill="#8aa4b3"/><path d="M16 88a32 32 0 0 1 64 0z" fill="#8aa4b3"/>';
const logo = '<path d="M20 68V40l28-18 28 18v28z" fill="#8aa4b3"/>';
const pdfIcon = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" width="24" height="24">
  <path d="M3 1h12l6 6v16H3z" fill="#b3261e"/>
  <text x="12" y="18" text-anchor="middle" font-family="sans-serif" font-size="8" font-weight="bold" fill="#fff">PDF</text>
</svg>`;
