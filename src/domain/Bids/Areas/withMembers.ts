import type { ReadAction } from '@/common/Requests/serverActions';
import type { Fields } from '../Records/wire';

type FieldsRead<R> = ReadAction<Fields, R>;

/** A read whose path has `db` and `table` filled in: `CachedLists.follow` must know its URL from the start. */
export function withMembers<R>(action: (args: never) => Promise<R>, fixed: Fields = {}): FieldsRead<R> {
  const read = action as FieldsRead<R>;
  const whole = (args: Fields) => ({ ...fixed, ...args });
  const extras: Pick<FieldsRead<R>, 'call' | 'liveOnly'> = {
    call: (args) => read.call(whole(args)),
    liveOnly: (args, options) => read.liveOnly(whole(args), options),
  };
  return Object.assign((args: Fields) => read(whole(args)), extras);
}
