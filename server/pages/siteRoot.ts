import type { FastifyRequest } from 'fastify';

/** Where links in mails lead. Not the host that the request names, which is whatever its sender likes. */
export const siteRoot = ({ socket }: FastifyRequest) => `http://localhost:${socket.localPort}`;
