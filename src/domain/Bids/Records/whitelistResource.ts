import { Resource } from '@/common/Requests/resource';

/** A table of bid data, whose list of fields holds at every level of a record. */
export abstract class WhitelistResource<T extends object> extends Resource<T> {
  protected constructor(
    table: string,
    private readonly whitelist: readonly (keyof T & string)[],
  ) {
    super(table, whitelist);
  }

  /** A deep copy, which later changes of `record` don't reach. */
  override createFrom(record: Partial<T>): Partial<T> {
    return JSON.parse(JSON.stringify(record, [...this.whitelist])) as Partial<T>;
  }
}
