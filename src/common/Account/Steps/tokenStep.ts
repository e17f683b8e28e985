import type { HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { from, switchMap } from 'rxjs';
import { WITHOUT_TOKEN } from '@/common/Requests/requestContext';
import { secondaryApi, siteroot } from '@/wiring/settings';
import { AccessToken } from './accessToken';

/** Gives each request to the service's own site the signed-in user's token. It never stops a request. */
export const tokenStep: HttpInterceptorFn = (request, next) => {
  if (request.context.get(WITHOUT_TOKEN) || !isForSite(request.url)) return next(request);
  return from(inject(AccessToken).forRequest()).pipe(
    switchMap((token) =>
      next(token ? request.clone({ setHeaders: { Authorization: `Bearer ${token}` } }) : request),
    ),
  );
};

/** Other hosts never see the token, nor do the secondary services where they share the site's host. */
export function isForSite(address: string): boolean {
  const url = new URL(address, document.baseURI);
  return url.origin === new URL(siteroot, document.baseURI).origin && !url.href.startsWith(secondaryApi);
}
