import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { StateService, UIRouterModule } from '@uirouter/angular';
import { wholeBodyStep } from '@/common/Requests/wholeBodyStep';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { NetworkService } from '@/common/Utils/networkService';
import { LocalSql } from '@/device/localSql';
import { testLocalSql } from '@/device/testing/openTestSql';
import type { SessionUser } from '@/wiring/sessionUser';
import { mobileAppConst, userConst, userIdConst, usernameConst } from '@/wiring/storageKeys';
import { replyCheckStep } from '../Steps/replyCheckStep';
import { StoredCredential } from '../storedCredential';
import { tokenStep } from '../Steps/tokenStep';

const states = [
  { name: 'authenticate', abstract: true },
  { name: 'authenticate.login', url: '/login?app&logout&desktop' },
  { name: 'authenticate.recover', url: '/recover' },
  { name: 'member', url: '/member' },
  { name: 'member.home', url: '/home' },
  { name: 'member.review', url: '/review' },
];

/** A token that runs out in that many seconds. */
export function tokenFor(seconds: number): string {
  const exp = Math.floor(Date.now() / 1000) + seconds;
  return `head.${btoa(JSON.stringify({ exp }))}.signature`;
}

export const sam = { userid: '7', userAccessId: '12', firstName: 'Sam', language: 'en' } as SessionUser;

/** The phone app, online, with the real router and the request steps but for the offline one; requests wait for the test's answer. */
export async function startApp({ screen = 'member.home', token = tokenFor(7200) } = {}) {
  TestBed.configureTestingModule({
    imports: [UIRouterModule.forRoot({ states, useHash: true })],
    providers: [
      provideHttpClient(withInterceptors([replyCheckStep, tokenStep, wholeBodyStep])),
      provideHttpClientTesting(),
      { provide: LocalSql, useValue: testLocalSql() },
    ],
  });
  const storage = TestBed.inject(LocalStorageService);
  storage.set(mobileAppConst, 'Y');
  storage.set(userConst, { ...sam, token });
  storage.set(userIdConst, sam.userid);
  await TestBed.inject(StoredCredential).keep({ username: 'sam', password: 'secret' });
  TestBed.inject(NetworkService).setOnline(true);
  const router = TestBed.inject(StateService);
  await router.go(screen);
  return { storage, router, http: TestBed.inject(HttpTestingController) };
}

/** The one request to that address, as soon as it is out. */
export function sent(http: HttpTestingController, path: string) {
  return vi.waitFor(() => http.expectOne((request) => request.url.endsWith(path)), { timeout: 10_000 });
}

export const storedUsername = () => TestBed.inject(LocalStorageService).get(usernameConst);
