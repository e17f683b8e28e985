import { phoneNumberConst } from '@/common/Widgets/phone/phoneNumberConst';
import type { Place } from '@/domain/Customers/customer';

/** What the form edits. Each table has a word of its own for the name; the screens translate. */
export interface FormRecord extends Place {
  name: string;
  website?: string | null;
}

export type PhoneKey = `phone${1 | 2 | 3}`;
export type EmailKey = 'email' | 'additional_email';
export type TextKey = Exclude<keyof FormRecord, `${PhoneKey}Type` | 'hasPhoto' | 'photoNum'>;

export type FormField = { label: string } & (
  | { control: 'text' | 'name' | 'street' | 'website'; key: TextKey; isHalf?: boolean }
  | { control: 'phone'; key: PhoneKey; typeKey: `${PhoneKey}Type`; types: readonly string[] }
  | { control: 'emails'; key: EmailKey }
);

export interface FormSection {
  title?: string;
  fields: FormField[];
}

/** The fields above alarm, photo and notes, which every record has. */
export interface FormLayout {
  sections: FormSection[];
  /** In characters; for the two e-mail fields, those of the whole list. */
  limits: Partial<Record<TextKey, number>>;
}

export const customerCharacterLimit = 100;
export const emailListCharacterLimit = 4000;

const sharedLimits = { name: customerCharacterLimit, phone1: 50, phone2: 50, phone3: 50 };

export const characterLimits = {
  ...sharedLimits,
  address: 100,
  city: 100,
  state: 50,
  zip: 20,
  website: 250,
  firstName: 100,
  lastName: 50,
  title: 100,
  additional_firstName: 100,
  additional_lastName: 50,
  additional_title: 100,
  email: emailListCharacterLimit,
  additional_email: emailListCharacterLimit,
};

/** Scheduled follow-up e-mails carry these as they were when they were scheduled. */
export const followUpFields: readonly string[] = ['name', 'firstName', 'lastName', 'email'];

const address: FormField[] = [
  { control: 'street', key: 'address', label: 'Street' },
  { control: 'text', key: 'city', label: 'City' },
  { control: 'text', key: 'state', label: 'State', isHalf: true },
  { control: 'text', key: 'zip', label: 'Zip', isHalf: true },
];

const phones = ([1, 2, 3] as const).map((slot): FormField => ({
  control: 'phone',
  key: `phone${slot}`,
  label: `Phone ${slot}`,
  typeKey: `phone${slot}Type`,
  types: phoneNumberConst[`phone${slot}Options`],
}));

const contact = (prefix: '' | 'additional_'): FormField[] => [
  { control: 'text', key: `${prefix}firstName`, label: 'First Name', isHalf: true },
  { control: 'text', key: `${prefix}lastName`, label: 'Last Name', isHalf: true },
  { control: 'text', key: `${prefix}title`, label: 'Title' },
  { control: 'emails', key: `${prefix}email`, label: 'Email' },
];

const sections = (nameLabel: string): FormSection[] => [
  { fields: [{ control: 'name', key: 'name', label: nameLabel }, ...address] },
  { fields: phones },
  { title: 'Contact', fields: contact('') },
  { title: 'Additional', fields: contact('additional_') },
];

export function customerLayout(nameLabel: string): FormLayout {
  const website: FormField = { control: 'website', key: 'website', label: 'Website' };
  return { sections: [...sections(nameLabel), { fields: [website] }], limits: characterLimits };
}

export function buildingLayout(nameLabel: string): FormLayout {
  return { sections: sections(nameLabel), limits: sharedLimits };
}

/** Maids work in homes: Home, Mobile and Other. Everyone else starts with Business, Mobile and Fax. */
export function startingPhoneTypes(fromModule: unknown): Pick<Place, `${PhoneKey}Type`> {
  return fromModule === 'Maid'
    ? { phone1Type: '6', phone2Type: '5', phone3Type: '7' }
    : { phone1Type: '0', phone2Type: '5', phone3Type: '0' };
}
