import type { LiveResult } from '@/common/Requests/saveResult';

/** For a form that stays open when the screen of what it has made doesn't open: the next tap makes no second one. */
export class CreateOnce<R> {
  private made?: { request: string; result: LiveResult<R> };

  async run(request: object, create: () => Promise<LiveResult<R>>): Promise<LiveResult<R>> {
    const text = JSON.stringify(request);
    if (this.made?.request === text) return this.made.result;
    const result = await create();
    if (result.outcome === 'saved') this.made = { request: text, result };
    return result;
  }
}
