import type { ReadAction } from '@/common/Requests/serverActions';
import type { Fields } from '../Records/wire';

/** A read whose path has `db` and `table` filled in: `CachedLists.follow` must know its URL from the start. */
export function withMembers<R>(read: ReadAction<Fields, R>, fixed: Fields = {}): ReadAction<Fields, R> {
  const whole = (args: Fields) => ({ ...fixed, ...args });
  const extras: Pick<ReadAction<Fields, R>, 'call' | 'liveOnly'> = {
    call: (args) => read.call(whole(args)),
    liveOnly: (args, options) => read.liveOnly(whole(args), options),
  };
  return Object.assign((args: Fields) => read(whole(args)), extras);
}
