import { secondaryApi } from './settings';

// Given by angular.json in a build for the real service.
declare const ACCOUNTING_API: string | undefined;
declare const ACCOUNTING_SANDBOX: string | undefined;

const standIn = `${secondaryApi}/Accounting`;

/** The outside accounting package, and where changes to the link with it are tried out. */
export const accountingApi = typeof ACCOUNTING_API === 'string' ? ACCOUNTING_API : standIn;
export const accountingSandbox = typeof ACCOUNTING_SANDBOX === 'string' ? ACCOUNTING_SANDBOX : standIn;
