import type { Field } from '@/features/addresses';
import { trKeys } from '@/i18n';
import { text } from '@/platform/forms';
import { actionCreators, getState } from '@/store';
import { automation } from '@/ui/automation';
import type { Payments } from '../types';
import { toBillingFields } from './forms';

const { Error: errors, Form } = trKeys;
const ids = automation.id.PaymentDetails;

const fields: readonly Field[] = [
  {
    name: 'firstName',
    label: Form.FIRST_NAME,
    preset: 'firstName',
    rule: (_presets, tr) => text().required().min(2, tr.string(errors.FORM_MORE_LETTER)),
    automationId: ids.FirstNameInput,
  },
  {
    name: 'lastName',
    label: Form.LAST_NAME,
    preset: 'lastName',
    rule: () => text().required(),
    automationId: ids.LastNameInput,
  },
  {
    name: 'line1',
    label: Form.ADDRESS,
    preset: 'address',
    input: 'suggestions',
    rule: () => text().required(),
    automationId: ids.AddressLineOneInput,
  },
  {
    name: 'line2',
    label: [Form.APARTMENT, Form.COMPANY],
    isMarkedOptional: true,
    preset: 'address2',
    automationId: ids.AddressLineTwoInput,
  },
  {
    name: 'town',
    label: [Form.TOWN, Form.CITY],
    preset: 'city',
    isHalf: true,
    rule: () => text().required(),
    automationId: ids.TownInput,
  },
  {
    name: 'postalCode',
    label: Form.POSTAL_CODE,
    preset: 'zip',
    isHalf: true,
    rule: () => text().required(),
    automationId: ids.PostalCode,
  },
  {
    name: 'email',
    label: Form.EMAIL,
    preset: 'email',
    rule: ({ email }) => email,
    automationId: ids.EmailInput,
  },
];

/** The payment provider expects the billing address under its own field names, in the same record as the card. */
export const europeanBilling: NonNullable<Payments['billing']> = {
  fields,
  known: ({ adyenCardInfo: { useDeliveryAddress = false, ...info } = {} }) =>
    useDeliveryAddress
      ? {}
      : {
          firstName: info.billToFirstName,
          lastName: info.billToLastName,
          line1: info.billToStreet1,
          line2: info.billToStreet2,
          town: info.billToCity,
          postalCode: info.billToPostalCode,
          email: info.billToEmail,
        },
  save: (dispatch, address, useDeliveryAddress) =>
    actionCreators.cart.setAdyenCardInfo(dispatch, {
      ...getState().cart.adyenCardInfo,
      ...toBillingFields(address),
      useDeliveryAddress,
    }),
};
