import { normalisePhone } from '@/commerce/phones';
import { isLoyaltyEnabled } from '@/core/appType';
import { trKeys } from '@/i18n';
import { textRules } from '@/platform/forms';
import { dates } from '@/platform/text';
import { defineSchema, regexSchemaPresets } from '@/ui/forms';
import { getEuropeanMemberFields } from '../europeanMemberFields';
import { indianPhoneRules } from '../join/merakAccount';
import type { Member, PersonalInfoEdition } from './usePersonalInfo';

const { Form, FormikPresets, PreLogin } = trKeys;

const pickNameFields = ({ firstName = '', lastName = '' }: Member) => ({ firstName, lastName });

/** Returns the month and year of the birthday, such as "07/1990". */
const getBirthMonth = ({ preferences }: Member) => {
  const { month, year } = preferences?.birth_date ?? {};
  return month && year ? `${String(month).padStart(2, '0')}/${year}` : '';
};

export type AmericanFormValues = { firstName: string; lastName: string; newUid: string; birthDate: string };

export const americanPersonalInfo: PersonalInfoEdition<AmericanFormValues> = {
  toFormValues: (member) => ({ ...pickNameFields(member), newUid: member.uid ?? '', birthDate: getBirthMonth(member) }),
  rules(tr, member) {
    const { birthday, email } = regexSchemaPresets(tr);
    return defineSchema({
      firstName: textRules().trim().label(tr.string(Form.FIRST_NAME)).required(tr.string(FormikPresets.REQUIRED_FIELD)),
      newUid: email.label(tr.string(Form.EMAIL)).required(tr.string(FormikPresets.INVALID_EMAIL_ERROR)),
      ...(!getBirthMonth(member) && { birthDate: birthday.label(tr.string(Form.BIRTHDAY)) }),
    });
  },
  toMemberChange({ birthDate, newUid, ...values }, { preferences, uid }) {
    const [month = 0, year = 0] = birthDate.split('/').map(Number);
    return {
      ...values,
      preferences: { ...preferences, ...(birthDate && { birth_date: { month, year } }) },
      // Sending `newUid` ends the session, so it is sent only if the e-mail address has changed.
      ...(newUid.trim() !== uid && { newUid }),
    };
  },
  birthdayOf({ preferences }) {
    const { month, year } = preferences?.birth_date ?? {};
    return month && year ? new Date(Date.UTC(year, month - 1)) : undefined;
  },
};

export type EuropeanFormValues = {
  firstName: string;
  lastName: string;
  email: string;
  phoneNumber: string;
  student: boolean;
  graduationYear: string;
};

export const europeanPersonalInfo: PersonalInfoEdition<EuropeanFormValues> = {
  toFormValues: ({ uid = '', phoneNumber = '', student = false, graduationYear = '', ...member }) => ({
    ...pickNameFields(member),
    email: uid,
    phoneNumber: normalisePhone(phoneNumber),
    student,
    graduationYear: graduationYear.length >= 4 ? graduationYear : '',
  }),
  rules(tr) {
    const { graduationYear, noNumbers, vkePhone } = regexSchemaPresets(tr);
    return defineSchema({
      firstName: noNumbers.label(tr.string(Form.FIRST_NAME)).required(tr.string(PreLogin.EMPTY_FIRST_NAME_ERROR)),
      lastName: noNumbers.label(tr.string(Form.LAST_NAME)).required(tr.string(PreLogin.EMPTY_LAST_NAME_ERROR)),
      // Without the loyalty programme, these fields are hidden, so the member could not correct errors in them.
      ...(isLoyaltyEnabled() && {
        phoneNumber: vkePhone.label(tr.string(Form.PHONE)),
        graduationYear: textRules()
          .when('student', (isStudent, rules) => (isStudent ? graduationYear : rules))
          .label(tr.string(Form.GRADUATION_YEAR)),
      }),
    });
  },
  toMemberChange: ({ email: _, ...values }) => ({ ...getEuropeanMemberFields(), ...values }),
};

/** Returns the birthday as the form shows it: "1990-07-21" becomes "21/07/1990". */
const formatBirthday = ({ dob = '' }: Member) => dob.split('-').reverse().join('/');
const toIsoBirthday = (day: string) => day.split('/').reverse().join('-');

export type IndianFormValues = { firstName: string; lastName: string; phone: string; uid: string; dob: string };

export const indianPersonalInfo: PersonalInfoEdition<IndianFormValues> = {
  toFormValues: (member) => ({
    ...pickNameFields(member),
    phone: member.phone ?? '',
    uid: member.uid ?? '',
    dob: formatBirthday(member),
  }),
  rules(tr, { dob, phone }) {
    return defineSchema({
      firstName: textRules().trim().label(tr.string(Form.FIRST_NAME)).required(tr.string(FormikPresets.REQUIRED_FIELD)),
      ...(!phone && { phone: indianPhoneRules(tr) }),
      ...(!dob && { dob: regexSchemaPresets(tr).birthdayWithDate.label(tr.string(Form.BIRTHDAY)) }),
    });
  },
  toMemberChange: ({ dob, phone, ...values }) => ({
    ...values,
    phone: phone || undefined,
    ...(dob && { dob: toIsoBirthday(dob) }),
  }),
  birthdayOf: ({ dob }) => (dob ? dates.parse(dob, 'YYYY-MM-DD')?.utc(true).toDate() : undefined),
};
