import { blank, frame, placeholder, screen, type StateTable } from './screen';

/** The sign-up of the web site. The phone app must not import these. */
export const registration = {
  registration: frame('/registration'),
  'registration.account': screen('/account', placeholder, { params: blank('accountInfo') }),
  'registration.agreement': screen('/agreement', placeholder),
  'registration.returning': screen('/mobile_return', placeholder),
  'registration.setup': screen('/setup?hash&reset', placeholder),
  'registration.summary': screen('/summary', placeholder, { params: blank('accountInfo') }),
  'registration.welcome': screen('/welcome/:type', placeholder, {
    params: { altView: false, reset: false, reject: false, loginReject: false, showDesktopLink: false },
  }),
} satisfies StateTable;
