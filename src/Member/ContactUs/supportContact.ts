/** Where the makers of the app answer. */
export const supportPhone = '(800) 555-0142';
export const supportEmail = 'support@sparvik.example';
