import type { ListHeader } from './listHeader';
import { sortRows } from './sortRows';

/** Ticked rows of a grouped list, for rows with check boxes. They keep the order of their header. */
export function toggleCheckbox<T>(row: T, header: ListHeader<T>): void {
  const others = header.checkedItems().filter((ticked) => ticked !== row);
  const isTicked = others.length < header.checkedItems().length;
  const { propertyName, reverse } = header;
  header.checkedItems.set(
    isTicked ? others : sortRows([...others, row], propertyName(), { reverse: reverse() }),
  );
}

/** Ticks every row of the header, also those not shown, or none when all are ticked. */
export function checkMasterBox<T>(header: ListHeader<T>): void {
  header.checkedItems.set(isMasterChecked(header) ? [] : header.items());
}

export function isMasterChecked<T>(header: ListHeader<T>): boolean {
  const ticked = header.checkedItems().length;
  return ticked > 0 && ticked === header.items().length;
}

export function isMasterIndeterminate<T>(header: ListHeader<T>): boolean {
  return header.checkedItems().length > 0 && !isMasterChecked(header);
}

export function isAnyChecked<T>(headers: readonly ListHeader<T>[]): boolean {
  return headers.some((header) => header.checkedItems().length > 0);
}

export function resetBoxes<T>(headers: readonly ListHeader<T>[]): void {
  for (const header of headers) header.checkedItems.set([]);
}
