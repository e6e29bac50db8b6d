import { normaliseIndianPhone } from './phones';

test.each([
  ['98450 12345', '9845012345'],
  ['+919845012345', '9845012345'],
  ['0091 98450-12345', '9845012345'],
  ['09845012345', '9845012345'],
  // An incomplete number, a number that begins with 91 but has no country code, and a number that is too long.
  ['91', '91'],
  ['9198450123', '9198450123'],
  ['98450123456', '9845012345'],
])('the phone number "%s" becomes %s', (typed, expected) => {
  expect(normaliseIndianPhone(typed)).toBe(expected);
});

test.each(['+91 98450 12345', '00919845012345', '098450 12345', '9198450123', '98450123456'])(
  '"%s" gives the same result if it is typed digit by digit',
  (typed) => {
    const phone = [...typed].reduce((field, key) => normaliseIndianPhone(field + key), '');
    expect(phone).toBe(normaliseIndianPhone(typed));
  },
);
