import type { Field } from '@/features/addresses';
import { trKeys } from '@/i18n';
import { textRules } from '@/platform/forms';
import { actionCreators, getState } from '@/store';
import { automation } from '@/ui/automation';
import type { Payments } from '../types';
import { toBillingFields } from './forms';

const { Error: errors, Form } = trKeys;
const testIds = automation.id.PaymentDetails;

const fields: readonly Field[] = [
  {
    name: 'firstName',
    label: Form.FIRST_NAME,
    preset: 'firstName',
    rule: (_presets, tr) => textRules().required().min(2, tr.string(errors.FORM_MORE_LETTER)),
    automationId: testIds.FirstNameInput,
  },
  {
    name: 'lastName',
    label: Form.LAST_NAME,
    preset: 'lastName',
    rule: () => textRules().required(),
    automationId: testIds.LastNameInput,
  },
  {
    name: 'line1',
    label: Form.ADDRESS,
    preset: 'address',
    input: 'suggestions',
    rule: () => textRules().required(),
    automationId: testIds.AddressLineOneInput,
  },
  {
    name: 'line2',
    label: [Form.APARTMENT, Form.COMPANY],
    isMarkedOptional: true,
    preset: 'address2',
    automationId: testIds.AddressLineTwoInput,
  },
  {
    name: 'town',
    label: [Form.TOWN, Form.CITY],
    preset: 'city',
    isHalf: true,
    rule: () => textRules().required(),
    automationId: testIds.TownInput,
  },
  {
    name: 'postalCode',
    label: Form.POSTAL_CODE,
    preset: 'zip',
    isHalf: true,
    rule: () => textRules().required(),
    automationId: testIds.PostalCode,
  },
  {
    name: 'email',
    label: Form.EMAIL,
    preset: 'email',
    rule: ({ email }) => email,
    automationId: testIds.EmailInput,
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
