// Both are given by angular.json: empty in a build that its own server serves, absolute in the packaged app.
declare const SITE_ROOT: string;
declare const SECONDARY_API: string;

const ownServer = globalThis.location?.origin ?? '';

/** Root of the service's web site, without a trailing slash. */
export const siteroot = SITE_ROOT || ownServer;
/** Base of every table of the server. */
export const api = `${siteroot}/api`;
export const imageUploadScript = `${siteroot}/images/saveImage.php`;
/** Where the sign-up redirects visitors whom it turns away. */
export const publicSite = `${siteroot}/`;

/** Host of the translation, language-detection and phone-validation services. */
export const secondaryApi = SECONDARY_API || `${ownServer}/secondary`;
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
