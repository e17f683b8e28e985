import { secondaryApi } from './settings';

// Given by angular.json in a build for the real service; the phone app and the web site each have a key of their own.
declare const EMAIL_VERIFIER: string | undefined;
declare const EMAIL_VERIFIER_KEY: string | undefined;

const host = typeof EMAIL_VERIFIER === 'string' ? EMAIL_VERIFIER : secondaryApi;

/** The outside service that tells whether an e-mail address exists. */
export const emailVerifier = `${host}/api/public/v1/fullverify`;
export const emailVerifierKey = typeof EMAIL_VERIFIER_KEY === 'string' ? EMAIL_VERIFIER_KEY : '';
