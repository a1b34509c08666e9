import { isEmail } from '../../kit/forms/email';
import { isPhone } from '../../kit/phone/plain-phone';

/** What a customer can change about himself as a line of text. */
export type ProfileField = 'name' | 'email' | 'phone_number';

interface FieldRules {
  readonly label: string;
  readonly type: 'text' | 'email' | 'tel';
  readonly autocomplete: string;
  /** What stands in the field at first. */
  shown?(value: string): string;
  /** Why the entry can't be meant; nothing when it can. */
  problem(entry: string, before: string): string;
  /** The entry as it is saved. */
  saved?(entry: string): string;
}

export const PROFILE_FIELDS: Readonly<Record<ProfileField, FieldRules>> = {
  name: {
    label: 'Name',
    type: 'text',
    autocomplete: 'name',
    problem: (entry) => (/^\S+(\s+\S+)+$/.test(entry) ? '' : 'Please Enter First and Last Name'),
  },
  email: {
    label: 'Email',
    type: 'email',
    autocomplete: 'email',
    problem: (entry, before) => {
      if (!isEmail(entry)) return 'Please Enter a Valid Email';
      return entry === before ? 'You cannot use the same e-mail address. Please choose another one' : '';
    },
  },
  phone_number: {
    label: 'Phone Number',
    type: 'tel',
    autocomplete: 'tel',
    shown: (number) => number.replace(/\D/g, ''),
    problem: (entry) => (isPhone(entry) ? '' : 'Please Enter Valid Phone Number'),
    saved: (entry) => entry.replace(/\D/g, '').slice(-10),
  },
};
