import type { StateName } from '@/wiring/stateName';

/** Whether `name` is that state or one below it. Unlike `startsWith`, it fails the build for a misspelt state. */
export function isInside(name: string | undefined, state: StateName): boolean {
  return `${name}.`.startsWith(`${state}.`);
}
