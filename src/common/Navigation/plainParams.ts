export type Params = Record<string, unknown>;

/**
 * Parameters as the history keeps them: a copy in plain data, so that a screen opened again gets the same after a
 * reload as before. Functions and whatever else JSON can't hold are left out; the state's default applies then.
 */
export function plainParams(params: Params): Params {
  const plain: Params = {};
  for (const [name, value] of Object.entries(params)) {
    // The router adds the page's anchor to every set.
    if (name === '#') continue;
    const text = toJson(value);
    if (text !== undefined) plain[name] = JSON.parse(text);
  }
  return plain;
}

function toJson(value: unknown): string | undefined {
  try {
    return JSON.stringify(value);
  } catch {
    return undefined;
  }
}
