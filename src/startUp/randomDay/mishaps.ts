import { HttpErrorResponse, HttpResponse, type HttpRequest } from '@angular/common/http';
import { IS_REPLAY, IS_WRITE } from '@/common/Requests/requestContext';
import { api } from '@/wiring/settings';

/**
 * What can become of a request. The first three never reach the server, the next three are answered by it or by
 * somebody on the way without a change, and after the last ones the server has made the change.
 */
export const mishaps = [
  'lost',
  'hangs',
  'signal goes',
  'refused',
  'fails',
  'Wi-Fi page',
  'reply lost',
  'reply hangs',
  'gateway',
  'signal goes with the reply',
] as const;
export type Mishap = (typeof mishaps)[number];

interface Planned {
  mishap: Mishap;
  /** How many changes pass before it. */
  after: number;
}

/** Every change of these addresses meets it. */
export interface TableOutage {
  table: string;
  mishap: Mishap;
  until: number;
}

/** The mishaps that are due, each for one change. Reads meet those that the changes around them cause. */
export class Mishaps {
  private planned: Planned[] = [];
  /** Every request gets a 503. */
  isServerDown = false;
  tableOutage?: TableOutage;
  private hadOutage = false;
  /**
   * A queued change was refused, or failed once more after an outage had set it aside. It holds nothing back, so it may
   * follow newer changes.
   */
  mayComeLate = false;
  /** By area: when a queued room was last tried in vain, or for ever once one was refused. Nothing waits for such a room. */
  private readonly roomsFailed = new Map<string, number>();
  /** The areas whose items were counted right after that. */
  readonly lackRooms = new Set<string>();

  constructor(private readonly onRefusal: (request: HttpRequest<unknown>) => void) {}

  plan(planned: Planned): void {
    this.planned.push({ ...planned });
  }

  clear(): void {
    this.planned = [];
    this.isServerDown = false;
    this.tableOutage = undefined;
  }

  noSignal({ url }: HttpRequest<unknown>): never {
    throw new HttpErrorResponse({ status: 0, url });
  }

  async run(
    request: HttpRequest<unknown>,
    answer: () => Promise<HttpResponse<string>>,
    loseSignal: () => void,
  ): Promise<HttpResponse<string>> {
    const ofTable = this.ofTable(request);
    this.hadOutage ||= this.isServerDown || !!ofTable;
    const mishap = request.context.get(IS_WRITE) && !this.isServerDown ? (ofTable ?? this.next()) : undefined;
    if (mishap && request.context.get(IS_REPLAY)) this.mayComeLate ||= this.hadOutage || mishap === 'refused';
    this.watchRooms(request, mishap);
    const { url } = request;
    const fail = (status: number, error = '{"message":"No"}') =>
      new HttpErrorResponse({ status, url, error });
    const never = () => new Promise<never>(() => undefined);
    if (this.isServerDown) throw fail(503, '<h1>Unavailable</h1>');
    switch (mishap) {
      case undefined:
        return answer();
      case 'lost':
        throw fail(0);
      case 'hangs':
        return never();
      case 'signal goes':
        loseSignal();
        throw fail(0);
      case 'refused':
        this.onRefusal(request);
        throw fail(400);
      case 'fails':
        throw fail(500);
      case 'Wi-Fi page':
        // The site's own pages do their work whatever they answer.
        if (!url.startsWith(api)) await answer();
        return new HttpResponse({ status: 200, url, body: '<h1>Welcome</h1>' });
      case 'reply lost':
        await answer();
        throw fail(0);
      case 'reply hangs':
        await answer();
        return never();
      case 'gateway':
        await answer();
        throw fail(504, '<h1>Bad gateway</h1>');
      case 'signal goes with the reply':
        await answer();
        loseSignal();
        throw fail(0);
    }
  }

  private watchRooms({ url, context, body }: HttpRequest<unknown>, mishap: Mishap | undefined): void {
    const isFailure = !!mishap || this.isServerDown;
    const failedAt = (area: string) => this.roomsFailed.get(area) ?? -Infinity;
    if (isFailure && context.get(IS_REPLAY) && url.endsWith('/addRoomToArea')) {
      const { a2b_id: area } = JSON.parse(String(body)) as { a2b_id: string };
      this.roomsFailed.set(area, mishap === 'refused' ? Infinity : Math.max(failedAt(area), Date.now()));
    }
    if (!isFailure && url.endsWith('/calculateItemCounts')) {
      const { areas } = JSON.parse(String(body)) as { areas: { id: string }[] };
      for (const { id } of areas) if (Date.now() - failedAt(id) < 120_000) this.lackRooms.add(id);
    }
  }

  private ofTable({ url, context }: HttpRequest<unknown>): Mishap | undefined {
    const { table, mishap, until } = this.tableOutage ?? { table: '', until: 0 };
    return context.get(IS_WRITE) && Date.now() < until && url.includes(table) ? mishap : undefined;
  }

  private next(): Mishap | undefined {
    const due = this.planned.find(({ after }) => !after);
    this.planned = this.planned.filter((each) => each !== due);
    for (const each of this.planned) if (each.after) each.after--;
    return due?.mishap;
  }
}
