import { trKeys } from '@/i18n';
import { textRules } from '@/platform/forms';
import type { Field } from './fields';

const { Form } = trKeys;

type Name = 'postalCode' | 'town' | 'region';

/**
 * The fields for ZIP code, city and state in the Americas, for delivery and billing addresses. `ids` are the test ids
 * of the form.
 */
export const createAmericanTownFields = (country: string | undefined, ids: Record<Name, string>): Field<Name>[] => [
  {
    name: 'postalCode',
    label: Form.ZIP,
    preset: 'zip',
    isHalf: true,
    // A ZIP code may have four more digits. They are separated by a hyphen, even if the shopper has typed another
    // character.
    normalise: (typed) => typed.replace(/^(\d{5})\W*(\d{4})$/, '$1-$2'),
    rule: ({ caPostalCode, zip }) => (country === 'CA' ? caPostalCode : zip).required(),
    automationId: ids.postalCode,
  },
  {
    name: 'town',
    label: Form.CITY,
    preset: 'city',
    isHalf: true,
    rule: () => textRules().required(),
    automationId: ids.town,
  },
  {
    name: 'region',
    label: Form.STATE,
    preset: 'state',
    input: 'state',
    rule: () => textRules().required(),
    automationId: ids.region,
  },
];
