import { computed, effect, untracked } from '@angular/core';

/** Acts on each new value, but not on the first. Call it in an injection context. */
export function onChange<T>(read: () => T, act: (value: T, before: T) => void): void {
  const value = computed(read);
  let last: { value: T } | undefined;
  effect(() => {
    const [now, before] = [value(), last];
    last = { value: now };
    if (before) untracked(() => act(now, before.value));
  });
}
