// Given by a build whose secondary services have a host of their own.
declare const SECONDARY_API: string | undefined;

/** What `npm run phone` has noted in index.html. A page that comes from its own server has no such notes. */
const packageNote = (name: string) =>
  globalThis.document?.querySelector<HTMLMetaElement>(`meta[name="${name}"]`)?.content;

/** Root of the service's web site, without a trailing slash. */
export const siteroot = packageNote('site-root') ?? globalThis.location?.origin ?? '';
/** Whether the Android app was built with the push service's configuration, without which it can't register. */
export const hasAndroidPush = packageNote('android-push') === 'yes';
/** Base of every table of the server. */
export const api = `${siteroot}/api`;
export const imageUploadScript = `${siteroot}/images/saveImage.php`;
/** Where the sign-up redirects visitors whom it turns away. */
export const publicSite = `${siteroot}/`;

/** Host of the translation, language-detection and phone-validation services. */
export const secondaryApi = typeof SECONDARY_API === 'string' ? SECONDARY_API : `${siteroot}/secondary`;
export const awsTranslateEndpoint = `${secondaryApi}/Translate`;
export const awsComprehendEndpoint = `${secondaryApi}/Comprehend`;
export const phoneValidator = `${secondaryApi}/Communicate/validatePhone`;

/** The health authorities' advice that the reminders for disinfecting work link to. */
export const disinfectAdvicePages = {
  products: 'https://www.epa.gov/coronavirus-and-disinfectants',
  facilities: 'https://www.cdc.gov/hygiene/about/when-and-how-to-clean-and-disinfect-a-facility.html',
};

/** Makes the alert list refresh every five minutes instead of every minute. */
export const devMode: boolean = false;

/** The text that the server's maintenance page carries in every reply while it is in maintenance. */
export const maintenanceMarker = 'svMaintenanceOn20261';
