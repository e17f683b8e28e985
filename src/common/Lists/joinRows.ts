/** Gives each parent, under `list`, the children that name its id, in their order. A child without a parent is left out. */
export function joinRows<Parent extends { id: string }, Child, List extends string>(
  parents: readonly Parent[],
  list: List,
  children: readonly Child[],
  parentKey: keyof Child,
): (Parent & Record<List, Child[]>)[] {
  const lists = new Map(parents.map(({ id }) => [String(id), [] as Child[]]));
  for (const child of children) lists.get(String(child[parentKey]))?.push(child);
  // For thousands of rows: a spread is compiled into something ten times slower.
  return parents.map((parent) => {
    const joined = { [list]: lists.get(String(parent.id)) } as Record<List, Child[]>;
    return Object.assign({}, parent, joined);
  });
}

/** By the number in `printOrder`, which the server sends as a text. Equal ones keep their order. */
export function byPrintOrder<Row extends { printOrder?: string | number | null }>(
  rows: readonly Row[],
): Row[] {
  return rows.toSorted((a, b) => Number(a.printOrder) - Number(b.printOrder));
}
