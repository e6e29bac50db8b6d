import { trKeys } from '@/i18n';
import { text } from '@/platform/forms';
import type { Field } from './fields';

const { Form } = trKeys;

type Name = 'postalCode' | 'town' | 'region';

/** Where an address of the Americas lies, for parcels and for bills. The ids are those of the form. */
export const americanTown = (country: string | undefined, ids: Record<Name, string>): Field<Name>[] => [
  {
    name: 'postalCode',
    label: Form.ZIP,
    preset: 'zip',
    isHalf: true,
    // Nine digits are a ZIP with the four that many leave out, whatever stands between them.
    keep: (typed) => typed.replace(/^(\d{5})\W*(\d{4})$/, '$1-$2'),
    rule: ({ caPostalCode, zip }) => (country === 'CA' ? caPostalCode : zip).required(),
    automationId: ids.postalCode,
  },
  {
    name: 'town',
    label: Form.CITY,
    preset: 'city',
    isHalf: true,
    rule: () => text().required(),
    automationId: ids.town,
  },
  {
    name: 'region',
    label: Form.STATE,
    preset: 'state',
    input: 'state',
    rule: () => text().required(),
    automationId: ids.region,
  },
];
