import { HttpClient, HttpContext, type HttpErrorResponse, type HttpResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { SignedInUser } from '@/common/Account/signedInUser';
import { IS_SECRET, requestTimeLimit, WITHOUT_TOKEN } from '@/common/Requests/requestContext';
import { Resource } from '@/common/Requests/resource';
import { SitePages } from '@/common/Requests/sitePages';
import { anyRecord } from '@/common/Requests/subject';
import { accountingApi, accountingSandbox } from '@/wiring/outsideServices';
import type { Flag } from '@/wiring/sessionUser';
import { statusText } from './statusText';

/** An account's link to the accounting package, which takes over its employees and timesheets. */
export interface QBConnect {
  id: string;
  userId: string;
  isConnected: Flag;
  /** The package's id of the linked company. */
  realmId: string;
  /** A secret, as is the next one: the offline store refuses whatever holds them. */
  authToken: string;
  refreshToken: string;
  dateConnected: string | null;
  dateDisconnected: string | null;
  dateSynced: string | null;
  syncTimesheets: Flag;
}

/** The transfer itself runs on the server. No screen uses the link yet. */
@Injectable({ providedIn: 'root' })
export class QBConnectService extends Resource<QBConnect> {
  private readonly pages = inject(SitePages);
  private readonly http = inject(HttpClient);
  private readonly user = inject(SignedInUser);

  readonly isSandbox: boolean = false;

  constructor() {
    super('Janitorial/QBConnect', [
      'id',
      'userId',
      'isConnected',
      'realmId',
      'authToken',
      'refreshToken',
      'dateConnected',
      'dateDisconnected',
      'dateSynced',
      'syncTimesheets',
    ]);
  }

  readonly getQBSettingsByUserId = this.read<object, QBConnect>('getQBSettingsByUserId');
  readonly setDisconnect = this.write<object>('setDisconnect', anyRecord);

  readonly getQBStatusText = statusText;

  getBase(): string {
    return this.isSandbox ? accountingSandbox : accountingApi;
  }

  authorize(settings: object): Promise<string> {
    return this.pages.postJson('/qbconnect/OAuth2PHPExample.php', { qbConnect: settings }, [IS_SECRET]);
  }

  query(data: unknown): Promise<string> {
    const body = { svToken: this.user.token, data };
    return this.pages.postJson('/qbconnect/qbFromJS.php', body, [IS_SECRET]);
  }

  /** Never rejects: the reply's status tells how it went. */
  getCompany(realmId: string, authToken: string): Promise<HttpResponse<string> | HttpErrorResponse> {
    const id = encodeURIComponent(realmId);
    // A stranger's host: it gets neither our token nor our cookies.
    const reply = this.http.get(`${this.getBase()}/v3/company/${id}/companyinfo/${id}?minorversion=65`, {
      context: new HttpContext().set(WITHOUT_TOKEN, true).set(IS_SECRET, true),
      headers: { Authorization: `Bearer ${authToken}`, 'Content-Type': 'application/json' },
      observe: 'response',
      responseType: 'text',
      timeout: requestTimeLimit,
    });
    return firstValueFrom(reply).catch((failure: HttpErrorResponse) => failure);
  }
}
