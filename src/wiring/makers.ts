import { siteroot } from './settings';

/** Where the makers of the app answer. */
export const supportPhone = '(800) 555-0142';
export const supportEmail = 'support@sparvik.example';
export const contactPage = `${siteroot}/contact`;

/** The app as the web site serves it. */
export const webApp = `${siteroot}/Mobile/`;
export const agreementPage = `${siteroot}/agreement`;
export const introductionVideo = `${siteroot}/introduction`;

/** The app's number in Apple's store. Android's store knows it by its package. */
export const appleId = '1500000001';
export const appleStorePage = `https://apps.apple.com/app/id${appleId}`;
export const androidStorePage = 'https://play.google.com/store/apps/details?id=app.sparvik';
