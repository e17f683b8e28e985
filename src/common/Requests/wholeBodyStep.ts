import type { HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { from, switchMap } from 'rxjs';
import { IS_WRITE, KEEPS_SESSION, REST } from './requestContext';
import { WholeBodies } from './wholeBodies';

/**
 * Makes the body of an action whole right before it goes out. It comes after the offline step, which keeps order: what
 * is sent ahead of the action is stored by then.
 */
export const wholeBodyStep: HttpInterceptorFn = (request, next) => {
  const { body, context, url } = request;
  if (!context.get(IS_WRITE) || typeof body !== 'string') return next(request);
  const flags = context.get(KEEPS_SESSION) ? [KEEPS_SESSION] : [];
  const whole = inject(WholeBodies).complete(url, body, context.get(REST), { flags });
  return whole
    ? from(whole).pipe(switchMap((filled) => next(request.clone({ body: filled }))))
    : next(request);
};
