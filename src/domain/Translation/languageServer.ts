/*
 * Asks one service to translate a text and another which languages it may be in. Both calls are
 * built by `callOf` and first looked up among the answers kept on the phone, where the URL and the
 * exact body are the key. Only what isn't known there goes out, and a reply of the wrong shape is
 * thrown as a failure, so callers have to be ready for a rejection.
 */
import { inject, Injectable } from '@angular/core';
import { WITHOUT_TOKEN } from '@/common/Requests/requestContext';
import { RequestFailure } from '@/common/Requests/requestFailure';
import { ServerClient, type ServerCall } from '@/common/Requests/serverClient';
import { TextRequests } from '@/common/Requests/textRequests';
import { BrowserService } from '@/common/Utils/browserService';
import { NetworkService } from '@/common/Utils/networkService';
import { RequestTable } from '@/offline/requestTable';
import type { Language } from '@/wiring/sessionUser';
import { awsComprehendEndpoint, awsTranslateEndpoint } from '@/wiring/settings';
import { languageName } from './languages';

export interface DetectedLanguage {
  LanguageCode: string;
  Score: number;
}

/** Texts are shown and saved without these answers, if need be. */
const timeLimit = 8_000;

/** The services that know languages. They are paid by use, so the phone app asks them each thing once. */
@Injectable({ providedIn: 'root' })
export class LanguageServer {
  private readonly server = inject(ServerClient);
  private readonly requests = inject(TextRequests);
  private readonly answers = inject(RequestTable);
  private readonly browser = inject(BrowserService);
  private readonly network = inject(NetworkService);

  async translate(text: string, from: string | null | undefined, to: Language): Promise<string> {
    // JSON leaves out an undefined field, so null and undefined give the same body and find the
    // same kept answer.
    const body = { Text: text, SourceLanguageCode: from ?? undefined };
    const call = callOf(`${awsTranslateEndpoint}/to${languageName(to)}`, body);
    const answer =
      (await this.knownAnswer<{ message: string }>(call)) ?? (await this.server.readAnswer(call));
    // Tests the type and not the truth, so that an empty translation still counts as an answer.
    if (typeof answer.message !== 'string') throw unexpected();
    return answer.message;
  }

  /** The languages that the text may be in. The answer is a list, which the offline cache leaves to its reader. */
  async detect(text: string): Promise<DetectedLanguage[]> {
    const call = callOf(`${awsComprehendEndpoint}/detectLanguage`, { Text: text });
    const known = await this.knownAnswer<DetectedLanguage[]>(call);
    if (known) return known;
    // Comes after the lookup, so that a kept answer still serves without a connection.
    if (this.network.isOfflineApp()) throw new RequestFailure('notReached', 0, 'There is no connection');
    const reply = await this.requests.send(call);
    // Refused before it is parsed or saved, or an error text would be kept as the answer for good.
    if (!reply.startsWith('[')) throw unexpected(reply);
    const languages = JSON.parse(reply) as DetectedLanguage[];
    // The raw reply is kept, since `knownAnswer` parses it again. A failed write is ignored: the
    // caller's answer is already there.
    if (this.browser.isMobileApp())
      await this.answers.saveAnswer(call.url, call.body, reply).catch(() => undefined);
    return languages;
  }

  /**
   * Undefined means not known, which includes a table that can't be read. The request then goes
   * out as if nothing had been kept.
   */
  private async knownAnswer<Answer>({ url, body }: LanguageCall): Promise<Answer | undefined> {
    if (!this.browser.isMobileApp()) return undefined;
    const answer = await this.answers.getAnswer(url, body).catch(() => undefined);
    return answer === undefined ? undefined : (JSON.parse(answer.response) as Answer);
  }
}

/**
 * The body is required here because it is half of the key of a kept answer.
 */
type LanguageCall = ServerCall & { body: string };

function callOf(url: string, body: object): LanguageCall {
  const options = { flags: [WITHOUT_TOKEN], timeLimit };
  return { method: 'POST', url, body: JSON.stringify(body), ...options };
}

const unexpected = (reply?: string) => new RequestFailure('notAnAnswer', 200, 'Unexpected reply', reply);
