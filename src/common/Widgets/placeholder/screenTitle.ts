const plainNames = ['list', 'select', 'detail', 'details'];

/** A readable title from a state's name: its last part, or the one before when that says little. */
export function screenTitle(state: string): string {
  const parts = state.split('.');
  const last = parts.pop() ?? '';
  const telling = plainNames.includes(last) ? (parts.pop() ?? last) : last;
  const words = telling.replace(/([a-z])([A-Z])/g, (_, end: string, start: string) => `${end} ${start}`);
  return words.charAt(0).toUpperCase() + words.slice(1);
}
