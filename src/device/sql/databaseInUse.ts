/** In a browser a database belongs to one tab at a time. The message is for the user. */
export class DatabaseInUse extends Error {
  constructor() {
    super('The local database is open in another tab. Close that tab and try again.');
  }
}
