import type { FastifyInstance } from 'fastify';

/** A block of a town without names: a park here and there, and streets around it. */
function tile(x: number, y: number): string {
  const isPark = (x * 7 + y * 13) % 5 === 0;
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 256 256" width="256" height="256">
<path fill="${isPark ? '#dcebd3' : '#eef0ee'}" d="M0 0h256v256H0z"/>
<path fill="#e2e4e1" d="${isPark ? '' : 'M40 44h70v60H40zM134 44h84v36h-84zM40 132h56v84H40zM124 150h94v66h-94z'}"/>
<path fill="none" stroke="#fff" stroke-width="22" d="M0 0h256M0 0v256M0 256h256M256 0v256"/></svg>`;
}

/** In the place of the services that draw maps. */
export function mapRoutes(app: FastifyInstance) {
  app.get<{ Params: { x: string; file: string } }>('/secondary/Tiles/:z/:x/:file', (request, reply) =>
    reply.type('image/svg+xml').send(tile(Number(request.params.x), parseInt(request.params.file, 10))),
  );

  app.get('/secondary/maps/api/staticmap', (_request, reply) => {
    const pin = '<circle cx="128" cy="128" r="8" fill="red"/></svg>';
    return reply.type('image/svg+xml').send(tile(0, 1).replace('</svg>', pin));
  });
}
