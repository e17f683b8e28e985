/** A stored phone type is the place in the table of its own field: 1 is "Business 2" in the first, "Business" in others. */
export const phoneNumberConst = {
  phone1Options: ['Business', 'Business 2', 'Primary', 'Secondary', 'Fax', 'Mobile', 'Home', 'Other'],
  phone2Options: ['Business 2', 'Business', 'Primary', 'Secondary', 'Fax', 'Mobile', 'Home', 'Other'],
  phone3Options: ['Fax', 'Business', 'Business 2', 'Primary', 'Secondary', 'Mobile', 'Home', 'Other'],
} as const;
