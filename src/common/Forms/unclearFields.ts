import type { SaveResult } from '@/common/Requests/saveResult';

/**
 * The fields of saves whose ending was unclear, by record. The server may have taken them, so the next save sends them
 * again even if the edit was undone.
 */
export class UnclearFields {
  private readonly names = new Map<string, readonly string[]>();

  of(id: unknown): readonly string[] {
    return this.names.get(String(id)) ?? [];
  }

  /** Notes how the save of these fields ends. */
  async follow<R>(id: unknown, sent: object, write: Promise<SaveResult<R>>): Promise<SaveResult<R>> {
    const result = await write;
    const fields = Object.keys(sent);
    const others = this.of(id).filter((name) => !fields.includes(name));
    if (result.outcome !== 'failed') this.names.set(String(id), others);
    else if (result.failure.isUnclear) this.names.set(String(id), [...others, ...fields]);
    return result;
  }

  forget(): void {
    this.names.clear();
  }
}
