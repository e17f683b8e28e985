/** Shown when something that needs the server is tried without a connection. */
export const offlineTextConst = 'Need internet connection';
