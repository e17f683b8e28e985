/** Gives a function that runs at most `limit` tasks at a time, in the order in which they were handed in or the reverse. */
export function limitConcurrency(
  limit: number,
  order: 'inOrder' | 'lastFirst' = 'inOrder',
): <R>(task: () => Promise<R>) => Promise<R> {
  const waiting: (() => void)[] = [];
  let running = 0;
  return async (task) => {
    if (running < limit) running++;
    else await new Promise<void>((start) => waiting.push(start));
    try {
      return await task();
    } finally {
      // The slot passes straight to the next task, so that no newcomer takes it in between.
      const next = order === 'lastFirst' ? waiting.pop() : waiting.shift();
      if (next) next();
      else running--;
    }
  };
}
