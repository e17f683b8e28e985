/** A form's fields as a page receives them. */
export type Form = Record<string, string | undefined>;
