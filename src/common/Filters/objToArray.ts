import { Pipe, type PipeTransform } from '@angular/core';

/** The records of a collection that is keyed by id: ids in ascending order, then any other keys as added. */
export function objToArray<T>(collection: Record<string, T>): T[];
export function objToArray<T>(value: T): T;
export function objToArray(value: unknown): unknown {
  return typeof value === 'object' && value !== null ? Object.values(value) : value;
}

@Pipe({ name: 'svObjToArray' })
export class ObjToArray implements PipeTransform {
  readonly transform = objToArray;
}
