import { HttpErrorResponse, type HttpInterceptorFn } from '@angular/common/http';
import { throwError, timeout } from 'rxjs';
import { requestTimeLimit } from './requestContext';

/**
 * Ends a request that gets no reply as if the connection were gone. A browser does so by itself, but on a phone
 * requests are made by the system, which isn't told their time limit.
 */
export const timeLimitStep: HttpInterceptorFn = (request, next) => {
  const noReply = () => new HttpErrorResponse({ status: 0, statusText: 'Request timeout', url: request.url });
  return next(request).pipe(
    timeout({ each: request.timeout ?? requestTimeLimit, with: () => throwError(noReply) }),
  );
};
