import type { FastifyRequest } from 'fastify';
import type { Site } from '../site.ts';

/** A new link to the page on which one login's password is set. */
export function setupLink(site: Site, request: FastifyRequest, accessId: string): string {
  // Not the host that the request names, which is whatever its sender likes.
  const root = `http://localhost:${request.socket.localPort}`;
  return `${root}/SignUp/#/registration/setup?hash=${site.recovery.linkFor(accessId)}`;
}
