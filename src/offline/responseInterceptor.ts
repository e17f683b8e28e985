import { inject } from '@angular/core';
import type { HttpInterceptorFn } from '@angular/common/http';
import { from } from 'rxjs';
import { IS_REPLAY, IS_SECRET, IS_WRITE } from '@/common/Requests/requestContext';
import { BrowserService } from '@/common/Utils/browserService';
import { isApiAddress } from './apiAddress';
import { OfflineCache } from './offlineCache';
import { OfflineWrites } from './offlineWrites';
import { holdsSecret } from './requestRow';

/**
 * Stands next to the network: every answer of the API is kept, so that the phone app can give it again
 * without a connection, and every change made without one is queued for the next sync.
 */
export const responseInterceptor: HttpInterceptorFn = (request, next) => {
  const { context, url, body } = request;
  const passesBy = context.get(IS_SECRET) || !isApiAddress(url) || holdsSecret(body);
  if (passesBy || !inject(BrowserService).isMobileApp()) return next(request);
  if (!context.get(IS_WRITE)) return inject(OfflineCache).read(request, next);
  return context.get(IS_REPLAY) ? next(request) : from(inject(OfflineWrites).write(request, next));
};
