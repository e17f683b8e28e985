import { inject } from '@angular/core';
import type { HttpInterceptorFn } from '@angular/common/http';
import { IS_REPLAY, IS_SECRET, IS_WRITE } from '@/common/Requests/requestContext';
import { BrowserService } from '@/common/Utils/browserService';
import { isApiAddress } from './apiAddress';
import { OfflineCache } from './offlineCache';

/**
 * Stands next to the network: every answer of the API is kept, so that the phone app can give it again
 * without a connection, and every change made without one is queued for the next sync.
 */
export const responseInterceptor: HttpInterceptorFn = (request, next) => {
  const passesBy = request.context.get(IS_SECRET) || !isApiAddress(request.url);
  if (passesBy || !inject(BrowserService).isMobileApp()) return next(request);
  const cache = inject(OfflineCache);
  if (!request.context.get(IS_WRITE)) return cache.read(request, next);
  return request.context.get(IS_REPLAY) ? next(request) : cache.write(request, next);
};
