import { afterAll, afterEach, vi } from 'vitest';

// The first test of a file also fetches its code, which takes a while on a busy machine.
vi.setConfig({ testTimeout: 30_000 });

// The test DOM has no layout, so nothing in it ever changes its size.
globalThis.ResizeObserver ??= class {
  observe = () => undefined;
  unobserve = () => undefined;
  disconnect = () => undefined;
};

afterEach(() => {
  localStorage.clear();
  sessionStorage.clear();
});

// Code that is still being fetched when a file ends would never arrive, not even for the next file that asks for it.
afterAll(() => vi.dynamicImportSettled());
