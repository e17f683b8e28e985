import { RejectType, type UIRouter } from '@uirouter/angular';
import { restartOvertakenChanges } from './restartOvertakenChanges';
import { redirects } from './redirects';
import { sameRecord } from './sameRecord';

/** Call it before the states are registered, since their parameters get their types then. */
export function configureRouter(router: UIRouter): void {
  const { urlService, stateService, globals } = router;
  const { config, rules } = urlService;

  // "any" is the type of every parameter without a place in the URL.
  config.type('any', { encode: same, decode: same, is: () => true, pattern: /.*/, equals: sameRecord });

  for (const [from, to] of Object.entries(redirects)) rules.when(from, to);
  rules.when(/\/member\/?$/, '/member/home');
  // Mail programs and people add to a link, and the customer who follows this one has no account to sign in with.
  rules.when(/^(\/member\/review\/inspection\/[^/]+)\//, '$1');

  // An unknown URL leaves the screen as it is. Only when the app starts there is none yet.
  rules.otherwise(() => (globals.current.name ? undefined : { state: 'authenticate.login' }));

  restartOvertakenChanges(router);

  // A change that another one replaces, as when a screen without its record goes back, is no error.
  const report = stateService.defaultErrorHandler();
  stateService.defaultErrorHandler((error) => {
    if (error?.type !== RejectType.SUPERSEDED) report(error);
  });
}

const same = <T>(value: T): T => value;
