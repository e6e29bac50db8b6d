import { tr } from '@/i18n';
import { defineSchema } from '@/ui/forms';
import { registrationRules } from './join/registrationRules';
import { getLocaleCode, getSupportedLocale } from './language/locale';
import { loginRules } from './login/loginRules';
import { changePasswordRules, resetPasswordRules } from './passwords/passwordRules';

const formRules = {
  login: loginRules(tr),
  join: registrationRules(tr),
  reset: defineSchema(resetPasswordRules(tr)),
  change: defineSchema(changePasswordRules(tr)),
};
const account = {
  country: 'US',
  language: 'EN',
  firstName: 'Kim',
  username: 'kim@example.com',
  newPassword: 'Ab1!efgh',
};
const newPasswords = { newPassword: 'Ab1!efgh', confirmedNewPassword: 'Ab1!efgh' };

const getErrors = (schema: (typeof formRules)[keyof typeof formRules], values: object) =>
  schema.validate({ ...values }).then(
    () => ({}),
    ({ inner }) => Object.fromEntries(inner.map(({ path, message }: Record<string, string>) => [path, message])),
  );

test.each<[keyof typeof formRules, object, object]>([
  ['login', { username: 'kim@example.com', password: 'weak but long' }, {}],
  ['login', {}, { username: 'Please enter your email address', password: 'Please enter your password' }],
  [
    'login',
    { username: 'kim@example', password: 'short' },
    {
      username: 'Please enter a valid email address.',
      password: 'Passwords must be at least 8 characters & pass basic security.',
    },
  ],
  ['join', account, {}],
  ['join', { ...account, birthday: '13/2000' }, { birthday: 'Birthday is invalid' }],
  ['join', { ...account, newPassword: 'Ab1_efgh' }, { newPassword: expect.any(String) }],
  [
    'join',
    { country: 'CA' },
    {
      language: 'Language is a required field.',
      firstName: 'Please enter your first name.',
      username: 'Please enter a valid email address.',
      newPassword: expect.any(String),
    },
  ],
  ['reset', newPasswords, {}],
  ['reset', { newPassword: 'Ab1!efgh' }, { confirmedNewPassword: 'Confirm New Password is a required field' }],
  [
    'reset',
    { ...newPasswords, confirmedNewPassword: 'ab1!efgh' },
    { confirmedNewPassword: 'Your new passwords do not match' },
  ],
  ['change', newPasswords, { oldPassword: 'Current Password is a required field' }],
])('the form "%s" with %j has the expected errors', async (form, values, expected) => {
  expect(await getErrors(formRules[form], values)).toEqual(expected);
});

test.each([
  ['CA', 'FR', 'fr-ca'],
  ['US', 'FR', 'en-us'],
  ['CA', '', 'en-ca'],
])('in %s with the language "%s", the app uses the locale %s', (country, language, expected) => {
  expect(getLocaleCode(getSupportedLocale(country, language))).toBe(expected);
});
