import type { RegistrationRequest } from '@/common/Account/validationService';

export const emptyAccount = {
  company: '',
  firstname: '',
  lastname: '',
  title: '',
  email: '',
  address: '',
  city: '',
  state: '',
  postal: '',
  phone: '',
  /** Id in the server's list, as is the time zone. */
  country: '',
  /** The company phone once it is known to be a mobile line. */
  mobile: '',
  timezone: '',
  timezoneName: '',
  username: '',
  password: '',
  confirm: '',
};

/** What a new company says about itself and its master user. */
export type SignUpAccount = Readonly<typeof emptyAccount>;
export type AccountField = keyof SignUpAccount;

export function registrationRequest(
  account: SignUpAccount,
  { affiliateId, referralId }: Record<'affiliateId' | 'referralId', string | null>,
): RegistrationRequest {
  return {
    companyInfo: {
      users__address: account.address,
      users__city: account.city,
      users__companyname: account.company,
      users__companyPhone: account.phone,
      users__contactfirstname: account.firstname,
      users__contactlastname: account.lastname,
      users__country: account.country,
      users__state: account.state,
      users__title: account.title,
      users__zip: account.postal,
      users__email: account.email,
    },
    createLogin: { users__password: account.password, users__username: account.username },
    timezone: account.timezone,
    timezoneName: account.timezoneName,
    affiliateId: parseInt(affiliateId ?? '', 10) || 0,
    referralId,
    mobileNumber: account.mobile,
  };
}
