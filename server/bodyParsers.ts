import type { FastifyInstance } from 'fastify';

/** Some pages are sent JSON under a form's content type, and some requests announce JSON and bring nothing. */
export function bodyParsers(app: FastifyInstance) {
  app.removeContentTypeParser('application/json');
  app.addContentTypeParser('application/json', { parseAs: 'string' }, (_request, body, done) => {
    try {
      done(null, body ? JSON.parse(String(body)) : {});
    } catch {
      done(Object.assign(new Error('The body is not JSON'), { statusCode: 400 }));
    }
  });
  app.addContentTypeParser(
    'application/x-www-form-urlencoded',
    { parseAs: 'string' },
    (_request, body, done) => {
      const text = String(body);
      done(null, text.startsWith('{') ? JSON.parse(text) : Object.fromEntries(new URLSearchParams(text)));
    },
  );
}
