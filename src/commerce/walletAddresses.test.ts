import {
  fillMissingShippingContactWithDefaultValues,
  getGooglePayShippingAddressName,
  googlePayPaymentObject,
  normalizeApplePayAddress,
  normalizeGooglePayAddress,
  toGooglePayPaymentAddress,
} from './walletAddresses';

test.each([
  ['Ann', 'Ann', 'Ann'],
  ['Ann Lee', 'Ann', 'Lee'],
  ['Mary Ann Lee', 'Mary', 'Ann Lee'],
  ['', '', ''],
])('the recipient "%s" gets the first name "%s" and the last name "%s"', (recipient, firstName, lastName) => {
  const name = getGooglePayShippingAddressName(recipient);
  expect(normalizeGooglePayAddress({ name }, {})).toMatchObject({ firstName, lastName });
});

test('converts an Apple Pay contact to an address', () => {
  const contact = fillMissingShippingContactWithDefaultValues({
    name: { givenName: 'Ann' },
    postalAddress: { street: '1 Main St', city: 'Austin', state: 'TX', postalCode: '78701' },
  });
  const address = {
    firstName: 'Ann',
    lastName: 'Ann',
    line1: '1 Main St',
    line2: '',
    town: 'Austin',
    postalCode: '78701',
    country: { isocode: 'US' },
  };
  expect(normalizeApplePayAddress(contact)).toEqual(address);
  const region = { isocodeShort: 'TX', isocode: 'US-TX' };
  expect(normalizeApplePayAddress(contact, true)).toEqual({ ...address, region });
});

test('joins the second and the third address line', () => {
  const lines = ['1 Main St', 'Tower B', 'Flat 7'];
  const contact = { postalAddress: { street: lines.join('\n') } };
  expect(normalizeApplePayAddress(contact)).toMatchObject({ line1: '1 Main St', line2: 'Tower B, Flat 7' });
  expect(toGooglePayPaymentAddress({ addressLine: lines })).toMatchObject({
    address1: '1 Main St',
    address2: 'Tower B, Flat 7',
  });
});

test('a Google Pay payment contains the billing address only if the back end requires it', () => {
  const payment = { apiVersion: 2, paymentMethodData: { type: 'CARD', info: { cardNetwork: 'VISA' } } };
  const sheet = (billingAddressRequired: boolean) => ({
    allowedPaymentMethods: [
      {
        type: 'CARD' as const,
        parameters: {
          allowedAuthMethods: [],
          allowedCardNetworks: [],
          billingAddressRequired,
          billingAddressParameters: { format: 'FULL' as const, phoneNumberRequired: true },
        },
        tokenizationSpecification: {
          type: 'PAYMENT_GATEWAY' as const,
          parameters: { gateway: '', gatewayMerchantId: '' },
        },
      },
    ],
  });
  const address = { recipient: 'Ann', addressLine: ['1 Main St'], phone: '+1 555 0100', country: 'US', region: 'TX' };
  expect(googlePayPaymentObject(sheet(false), payment, address)).toBe(payment);
  const { info } = googlePayPaymentObject(sheet(true), payment, address).paymentMethodData;
  expect(info).toEqual({
    cardNetwork: 'VISA',
    billingAddress: {
      phoneNumber: '+15550100',
      address1: '1 Main St',
      address2: '',
      address3: '',
      sortingCode: '',
      countryCode: 'US',
      postalCode: '',
      name: 'Ann Ann',
      locality: '',
      administrativeArea: 'TX',
    },
  });
  expect(payment.paymentMethodData.info).toEqual({ cardNetwork: 'VISA' });
});
