import type { Ng2StateDeclaration, UIRouter } from '@uirouter/angular';
import { PageAddress } from '@/common/Utils/pageAddress';
import { AccountController } from '@/Registration/Account/account';
import { RegistrationController } from '@/Registration/registration';
import { Returning } from '@/Registration/Returning/returning';
import { SetupController } from '@/Registration/Setup/setup';
import { SummaryController } from '@/Registration/Summary/summary';
import { WelcomeController } from '@/Registration/Welcome/welcome';
import { webApp } from '../makers';
import { blank, screen, type StateTable } from './screen';

/** The sign-up of the web site. The phone app must not import these. */
const registration: StateTable = {
  registration: {
    url: '/registration?affiliateId&referralId',
    abstract: true,
    component: RegistrationController,
  },
  'registration.account': { url: '/account', component: AccountController, params: blank('accountInfo') },
  // The only page that is fetched when entered: it brings the app's header bar along.
  'registration.agreement': screen(
    '/agreement',
    async () => (await import('@/Registration/Agreement/agreement')).AgreementController,
  ),
  'registration.returning': { url: '/mobile_return', component: Returning },
  'registration.setup': { url: '/setup?hash&reset', component: SetupController },
  'registration.summary': { url: '/summary', component: SummaryController, params: blank('accountInfo') },
  'registration.welcome': {
    url: '/welcome/:type',
    component: WelcomeController,
    params: { altView: false, reset: false, reject: false, loginReject: false, showDesktopLink: false },
  },
};

/** Where the way back ends. That screen is in the app's bundle, so the browser leaves for it. */
const login: StateTable = {
  authenticate: { abstract: true },
  'authenticate.login': {
    onEnter: (change) => {
      change.injector().get<PageAddress>(PageAddress).leaveFor(`${webApp}#/login`);
      return false;
    },
  },
};

export const signUpStates: Ng2StateDeclaration[] = Object.entries({ ...registration, ...login }).map(
  ([name, state]) => ({ name, ...state }),
);

export function configureSignUpRouter({ urlService }: UIRouter): void {
  // Also for "/registration" itself. The query goes along: it tells who recommended the service.
  urlService.rules.otherwise((_match, url) => ({
    state: 'registration.account',
    params: { affiliateId: url?.search?.['affiliateId'], referralId: url?.search?.['referralId'] },
    options: { location: 'replace' },
  }));
}
