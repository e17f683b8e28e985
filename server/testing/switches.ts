import type { Sent } from '../outbox.ts';

export interface Fault {
  /** Part of the address, as in "/Tickets/Ticket" or "/session.php"; letters count without regard to case. */
  address: string;
  /** Only requests whose body contains this text, as in '"localId":7'. */
  bodyHas?: string;
  /** The first call that suffers, counted from 1, and how many do from there on; all unless given. */
  from?: number;
  times?: number;
  /** Milliseconds before the server looks at the request. */
  delay?: number;
  /**
   * `fail`, `html` and `nothing` answer without storing anything. `noId`, `hang` (never answers) and `cut` (loses
   * the reply on its way) store first. Without an effect the request is only delayed.
   */
  effect?: 'fail' | 'html' | 'nothing' | 'noId' | 'hang' | 'cut';
  /** For `fail`; 500 unless given. */
  status?: number;
  message?: string;
}

export interface Arrival {
  method: string;
  url: string;
  /** Without passwords and tokens. */
  body: unknown;
}

/** Drives the test switches of a running server, as in `new Switches('http://localhost:8080')`. */
export class Switches {
  constructor(private readonly site: string) {}

  add = (fault: Fault) => this.post('fault', fault);
  setMaintenance = (isOn: boolean) => this.post('maintenance', { isOn });
  setTokenLife = (seconds: number) => this.post('tokenLife', { seconds });
  /** Takes a user out of their account, as its owner may at any time. */
  removeUser = (username: string) => this.post('removeUser', { username });
  /** Ends all faults and forgets what arrived; records stay. */
  reset = () => this.post('reset', {});
  /** Puts all records back to the demo data; everybody has to sign in again. */
  restoreDemo = () => this.post('restoreDemo', {});
  /** What reached the server, in order. */
  arrivals = () => this.get<Arrival[]>('arrivals');
  /** The e-mails, texts and push notices that would have been sent. */
  outbox = () => this.get<Sent[]>('outbox');

  private async post(name: string, body: object): Promise<void> {
    const headers = { 'content-type': 'application/json' };
    const reply = await fetch(`${this.site}/_test/${name}`, {
      method: 'POST',
      headers,
      body: JSON.stringify(body),
    });
    if (!reply.ok) throw new Error(`The server has no test switches (${reply.status})`);
  }

  private async get<T>(name: string): Promise<T> {
    return (await fetch(`${this.site}/_test/${name}`)).json() as Promise<T>;
  }
}
