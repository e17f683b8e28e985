import { afterEach } from 'vitest';

// The test DOM has no layout, so nothing in it ever changes its size.
globalThis.ResizeObserver ??= class {
  observe = () => undefined;
  unobserve = () => undefined;
  disconnect = () => undefined;
};

afterEach(() => localStorage.clear());
