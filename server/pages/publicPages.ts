import type { FastifyInstance } from 'fastify';

/** The pages of the public web site that the sign-up shows in a frame. Their real content is the service's own. */
const pages = {
  '/agreement': ['Privacy Policy and User Agreement', 'The web site publishes its terms at this address.'],
  '/introduction': ['Introduction', 'The web site plays its video at this address.'],
};

export function publicPages(app: FastifyInstance) {
  for (const [address, [title, text]] of Object.entries(pages)) {
    app.get(address, (_request, reply) =>
      reply.type('text/html').send(`<!doctype html>
<html lang="en">
<title>${title}</title>
<body style="font: 16px/1.5 system-ui; margin: 24px">
<h2>${title}</h2>
<p>${text}</p>
</html>`),
    );
  }
}
