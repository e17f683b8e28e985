import type { FastifyRequest } from 'fastify';
import type { Site } from '../site.ts';
import { siteRoot } from './siteRoot.ts';

/** A new link to the page on which one login's password is set. */
export function setupLink(site: Site, request: FastifyRequest, accessId: string): string {
  return `${siteRoot(request)}/SignUp/#/registration/setup?hash=${site.recovery.linkFor(accessId)}`;
}
