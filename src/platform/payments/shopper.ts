import { uuid4 } from '@/platform/crypto';
import { countries } from '@/platform/text';
import { type Town, towns } from '../places/towns';
import type { ApplePayContact, PaymentAddress, WalletDetails } from './types';

const person = { givenName: 'Joe', familyName: 'Shopper', email: 'joe.shopper@example.com', phone: '+1 415 555 0100' };
const card = { displayName: 'Visa 1234', network: 'Visa', type: 'credit' };

const addressOf = ({ street, town, region, postalCode, country }: Town): PaymentAddress => ({
  recipient: `${person.givenName} ${person.familyName}`,
  addressLine: [street],
  city: town,
  dependentLocality: town,
  region,
  postalCode,
  country,
  sortingCode: '',
  phone: person.phone,
});

function contactOf({ addressLine, city, region, postalCode, country }: PaymentAddress): ApplePayContact {
  const { email, phone, ...name } = person;
  return {
    name,
    postalAddress: {
      street: addressLine.join('\n'),
      city,
      state: region,
      postalCode,
      country: countries.name(country) ?? country,
      ISOCountryCode: country,
    },
    phoneNumber: phone,
    emailAddress: email,
  };
}

/** The data in the wallet of the simulated shopper. */
export const simulatedShopper = {
  email: person.email,
  card: card.displayName,
  addresses(country: string): [PaymentAddress, ...PaymentAddress[]] {
    const [first = towns[0] as Town, ...others] = towns.filter((town) => town.country === country).slice(0, 3);
    return [addressOf(first), ...others.map(addressOf)];
  },
};

type Addresses = { shipping: PaymentAddress | null; billing: PaymentAddress };

/**
 * Functions that return the payment details in the format of each wallet. The details cannot be used for a real charge.
 */
export const createWalletDetails: { [Method in keyof WalletDetails]: (addresses: Addresses) => WalletDetails[Method] } =
  {
    'apple-pay': ({ shipping, billing }) => ({
      // Absent if the sheet does not ask for a delivery address.
      ...(shipping && { shippingContact: contactOf(shipping) }),
      billingContact: contactOf(billing),
      paymentData: { header: { transactionId: uuid4() } },
      paymentMethod: card,
    }),
    'android-pay': () => ({
      getPaymentToken: async () => ({ serializedPaymentToken: `staged-${uuid4()}` }),
      paymentDescription: card.displayName,
    }),
  };
