import { inject } from '@angular/core';
import type { HttpInterceptorFn } from '@angular/common/http';
import { from } from 'rxjs';
import { IS_REPLAY, IS_WRITE } from '@/common/Requests/requestContext';
import { BrowserService } from '@/common/Utils/browserService';
import { isApiAddress } from './apiAddress';
import { OfflineCache } from './offlineCache';
import { OfflineWrites } from './offlineWrites';
import { isSecret } from './requestRow';

/**
 * The offline step: every answer of the API is kept, so that the phone app can give it again without a connection, and
 * every change made without one is queued for the next sync.
 */
export const responseInterceptor: HttpInterceptorFn = (request, next) => {
  const { context, url } = request;
  if (!isApiAddress(url) || context.get(IS_REPLAY)) return next(request);
  if (context.get(IS_WRITE)) return from(inject(OfflineWrites).write(request, next));
  if (isSecret(request) || !inject(BrowserService).isMobileApp()) return next(request);
  return inject(OfflineCache).read(request, next);
};
