/*
 * An HTTP interceptor that watches replies on their way back. A maintenance page that arrives as a
 * success becomes an error, so that the caller doesn't take it for data. A 403 ends the session,
 * unless the request's context rules that out or the token has changed meanwhile.
 */
import { HttpErrorResponse, HttpResponse, type HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { map, tap } from 'rxjs';
import { KEEPS_SESSION, WITHOUT_TOKEN } from '@/common/Requests/requestContext';
import { BrowserService } from '@/common/Utils/browserService';
import { PageAddress } from '@/common/Utils/pageAddress';
import { siteroot } from '@/wiring/settings';
import { LogoutService } from '../logoutService';
import { SignedInUser } from '../signedInUser';
import { isMaintenancePage } from './isMaintenancePage';

/** Ends the session when a reply shows that the service is in maintenance or refuses the user. */
export const replyCheckStep: HttpInterceptorFn = (request, next) => {
  // inject works only while the interceptor itself runs, so the services are fetched here and not
  // in the callbacks below.
  const logouts = inject(LogoutService);
  const browser = inject(BrowserService);
  const page = inject(PageAddress);
  const user = inject(SignedInUser);
  // Noted before the request goes out, to be compared with the token in use when a failure
  // arrives.
  const { token } = user;

  return next(request).pipe(
    map((event) => {
      if (!(event instanceof HttpResponse) || !isMaintenancePage(event.body)) return event;
      logouts.forceLogout('Error: Maintenance mode enabled');
      if (!browser.isMobile()) page.leaveFor(`${siteroot}/maintenance.html`);
      const { body: error, headers, status, statusText, url } = event;
      // The error keeps the reply's own status, such as 200, so the check for 403 below doesn't
      // log out a second time.
      throw new HttpErrorResponse({ error, headers, status, statusText, url: url ?? undefined });
    }),
    tap({
      // tap only watches: wherever this callback returns, the error still goes on to the caller.
      error: (error: unknown) => {
        const { context } = request;
        if (context.get(KEEPS_SESSION) || context.get(WITHOUT_TOKEN)) return;
        // A late refusal says nothing about a token that has been issued since.
        if (user.token !== token) return;
        if (error instanceof HttpErrorResponse && error.status === 403) {
          logouts.forceLogout('Error: Received status 403 Forbidden', 'partial');
        }
      },
    }),
  );
};
