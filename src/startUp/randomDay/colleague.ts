import { HttpRequest } from '@angular/common/http';
import { roomTableOf } from '@/domain/Bids/Areas/bidAreas';
import { api } from '@/wiring/settings';
import { moduleLookupConst } from '@/wiring/tradeTable';
import type { Journal } from './journal';
import { sharedRecords, valueIn, type SharedField, type SharedFields } from './sharedFields';
import type { StandIn } from './standIn';

const userAccessId = '63';
const signIn = 'saveCredentials=true&mobile=Y&mobileApp=N&username=custom&password=clean123';

/** Changes the same records in the office, always with a signal, and by plain requests of one field each. */
export class Colleague {
  private planned: { field: SharedField; after: number }[] = [];
  private token = '';

  constructor(
    private readonly server: StandIn,
    private readonly journal: Journal,
    private readonly fields: SharedFields,
  ) {}

  async start(): Promise<void> {
    const reply = await this.post(
      '/member/authenticate.php',
      () => signIn,
      'application/x-www-form-urlencoded',
    );
    this.token = (JSON.parse(reply) as { token: string }).token;
    // A second line, so that one can be changed beside another.
    await this.ask(`${sharedRecords.wording.path}/addDescription`, { report_id: sharedRecords.bid.ids[0] });
    const { path, ids } = sharedRecords.price;
    await this.ask(`${path}/createProposalForBid`, { reportId: '511' });
    const price = { userhours: '2.5', usewages: 'd', wages: '17.25', finalprice: '1895.00' };
    await this.ask(`${path}/${ids[0]}`, { id: ids[0], ...price });
    await this.saveRoom(sharedRecords.room.ids[0], { qty: '1', sqft: '300.0' });
  }

  /** `after` so many requests of the phone: between the steps of a sync, or between a load and its save. */
  plan(field: SharedField, after: number): void {
    this.planned.push({ field, after });
  }

  /** Before each request of the phone that reaches the server. */
  async takeTurn(): Promise<void> {
    const due = this.planned.filter(({ after }) => !after);
    this.planned = this.planned.filter(({ after }) => after);
    for (const each of this.planned) each.after--;
    for (const { field } of due) await this.write(field);
  }

  async write(field: SharedField): Promise<void> {
    const { kind, id, name } = field;
    const { path } = sharedRecords[kind];
    const text = valueIn(field, this.journal.newText(userAccessId));
    this.journal.story.push(`  the colleague writes ${text} into ${name} of ${path} ${id}`);
    this.fields.writes(text, userAccessId, field);
    if (kind === 'wording') {
      const line = this.fields.recordOf(kind, id);
      await this.ask(`${path}/updateWording`, { wording: [{ ...line, [name]: text }] });
    } else if (kind === 'room') await this.saveRoom(id, { [name]: text });
    else await this.ask(`${path}/${id}`, { id, [name]: text });
    this.fields.ended(text, 'saved');
  }

  /** A room travels whole, with what the others have stored by then. */
  private async saveRoom(id: string, changes: object): Promise<void> {
    const { path } = sharedRecords.room;
    const room = () => {
      const { bidAreaId, ...row } = this.fields.recordOf('room', id);
      const roomInfo = { ...row, report_area_id: bidAreaId, ...changes };
      return JSON.stringify({ ...roomTableOf(moduleLookupConst.carpet), roomInfo });
    };
    await this.post(`${api}/${path}/saveRoom`, room, 'application/json');
  }

  private ask(path: string, body: object): Promise<string> {
    return this.post(`${api}/${path}`, () => JSON.stringify(body), 'application/json');
  }

  private async post(url: string, body: () => string, type: string): Promise<string> {
    const headers = { 'Content-Type': type, Authorization: `Bearer ${this.token}` };
    const build = () => new HttpRequest('POST', url, body()).clone({ setHeaders: headers });
    return (await this.server.answerInTurn(build)).body!;
  }
}
