import type { Id } from '@/common/Requests/resource';
import { formatPhone } from '@/common/Widgets/phone/phoneFilter';
import { fillPlaceholders } from '@/domain/Email/fillPlaceholders';
import type { EmployeeOfLogin } from '@/domain/Employees/employee';
import { isOn } from '@/domain/FollowUps/followUp';
import type { FollowUpPrefs } from '@/domain/FollowUps/followUpPrefsService';
import type { FollowUpType } from '@/domain/FollowUps/followUpTitles';

/** The e-mail of a follow-up, as the bid has it or would have it. */
export interface Template {
  /** Missing until the bid has a row of its own. */
  id?: Id;
  userAccessId?: Id;
  useCustom: '0';
  useLogo: boolean;
  usePhoto: boolean;
  sendSubject: string;
  sendMessage: string;
  sendEmail: string;
  sendBcc: string;
}

/** Whoever the bid belongs to, who also signs its e-mails. */
export interface Sender {
  companyName?: string | null;
  employee: EmployeeOfLogin | null;
}

/** Whom the follow-ups of a bid go to. */
export interface Addressee {
  email: string;
  firstName?: string | null;
  lastName?: string | null;
  companyName?: string | null;
  useSecondaryBuilding: '0' | '1';
}

export interface TemplateLevels {
  global: readonly FollowUpPrefs[];
  user: readonly FollowUpPrefs[];
  bid: readonly FollowUpPrefs[];
}

const emptyTemplate: Template = {
  useCustom: '0',
  useLogo: false,
  usePhoto: false,
  sendSubject: '',
  sendMessage: '',
  sendEmail: '',
  sendBcc: '',
};

/** The bid's own template, else the user's if it is custom, else the standard one with the user's pictures. */
export function templateOf(type: FollowUpType, levels: TemplateLevels, sender: Sender): Template {
  const [bid, user, global] = [levels.bid, levels.user, levels.global].map((rows) =>
    rows.find(({ followUpType }) => followUpType === type),
  );
  const texts = bid ?? (isOn(user?.useCustom) ? user : global);
  const pictures = bid ?? user ?? global;
  const ofBid = bid && {
    id: bid.id,
    userAccessId: bid.userAccessId,
    sendEmail: bid.sendEmail ?? '',
    sendBcc: bid.sendBcc ?? '',
  };
  return {
    ...emptyTemplate,
    ...ofBid,
    useLogo: isOn(pictures?.useLogo),
    usePhoto: isOn(pictures?.usePhoto),
    sendSubject: withSender(texts?.sendSubject, sender),
    sendMessage: withSender(texts?.sendMessage, sender),
  };
}

function withSender(text: string | null | undefined, { companyName, employee }: Sender): string {
  return fillPlaceholders(text ?? '', {
    '{User Company Name}': companyName,
    '{User First Name}': employee?.firstName,
    '{User Last Name}': employee?.lastName,
    '{User Mobile Or Email}': employee?.mobile ? formatPhone(employee.mobile) : employee?.email,
  });
}

/** The template that the bid gets for its own. */
export function addressedTo(addressee: Addressee, template: Template, { employee }: Sender): Template {
  const { firstName, lastName, companyName } = addressee;
  const fill = (text: string) =>
    fillPlaceholders(text, {
      '{First Name}': firstName,
      '{Last Name}': lastName,
      '{Company Name}': companyName,
      '{Dear First Name,}': firstName && `Dear ${firstName},`,
      '{Thanks First Name,}': firstName && `Thanks ${firstName},`,
    });
  return {
    ...template,
    sendEmail: addressee.email,
    sendBcc: employee?.email ?? '',
    sendSubject: fill(template.sendSubject),
    sendMessage: fill(template.sendMessage),
  };
}
