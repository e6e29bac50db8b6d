import type { Address } from '../../src/records/address.ts';
import type { PaymentInfo } from '../../src/records/payment.ts';
import { type Member, newMember } from './members.ts';

/** The members to sign in with, on this machine only. */
export const signIns = {
  /** Has just registered: nothing saved, nothing ordered. */
  newcomer: { uid: 'nina@example.com', password: 'Cotton-2026' },
  /** Has addresses, cards, favourites, vouchers and orders. */
  regular: { uid: 'sam@example.com', password: 'Cotton-2026' },
  /** The same in Europe, with coins. */
  european: { uid: 'ella@example.com', password: 'Cotton-2026' },
  /** Lives where India's parcels go. */
  indian: { uid: 'asha@example.com', password: 'Cotton-2026' },
  /** Is refused with "User is disabled". */
  locked: { uid: 'lee@example.com', password: 'Cotton-2026' },
};

const home = {
  firstName: 'Sam',
  lastName: 'Rivera',
  email: signIns.regular.uid,
  phone: '4155550142',
  country: { isocode: 'US', isocode3: 'USA', name: 'United States' },
  visibleInAddressBook: true,
  shippingAddress: true,
  avsVerified: true,
};

const addresses: Address[] = [
  {
    ...home,
    id: '8800000000001',
    line1: '2140 Larkspur Street',
    line2: 'Apt 5',
    town: 'San Francisco',
    postalCode: '94110',
    region: { isocode: 'US-CA', isocodeShort: 'CA', countryIso: 'US', name: 'California' },
    defaultAddress: true,
  },
  {
    ...home,
    id: '8800000000002',
    line1: '77 Harbor Avenue',
    line2: '',
    town: 'Portland',
    postalCode: '97201',
    region: { isocode: 'US-OR', isocodeShort: 'OR', countryIso: 'US', name: 'Oregon' },
    defaultAddress: false,
  },
];

const card = {
  accountHolderName: 'Sam Rivera',
  expiryMonth: '09',
  expiryYear: '2031',
  saved: true,
  billingAddress: addresses[0],
};

const payments: PaymentInfo[] = [
  {
    ...card,
    id: '8900000000001',
    cardNumber: '************1111',
    cardType: { code: 'VISA', name: 'Visa' },
    defaultPayment: true,
  },
  {
    ...card,
    id: '8900000000002',
    cardNumber: '************4444',
    cardType: { code: 'MASTERCARD', name: 'Mastercard' },
    defaultPayment: false,
  },
];

const american = {
  country: { isocode: 'US', isocode3: 'USA', name: 'United States' },
  language: { isocode: 'en' },
  currency: { isocode: 'USD', symbol: '$' },
};

const britain = { isocode: 'GB', isocode3: 'GBR', name: 'United Kingdom' };
const london: Address = {
  id: '8800000000101',
  firstName: 'Ella',
  lastName: 'Hughes',
  email: signIns.european.uid,
  phone: '02055500142',
  line1: '18 Larch Road',
  line2: '',
  town: 'London',
  postalCode: 'N1 9GU',
  country: britain,
  visibleInAddressBook: true,
  shippingAddress: true,
  defaultAddress: true,
};
const europeanCard = {
  accountHolderName: 'Ella Hughes',
  expiryMonth: '09',
  expiryYear: '2031',
  saved: true,
  billingAddress: london,
};

const european = (): Member => {
  const id = 'a1000000-0000-4000-8000-000000000004';
  const member = newMember(
    {
      ...signIns.european,
      firstName: 'Ella',
      lastName: 'Hughes',
      country: britain,
      language: { isocode: 'en' },
      currency: { isocode: 'GBP', symbol: '£' },
      phoneNumber: london.phone,
      loyaltyCustomer: true,
      loyaltyID: '70000047',
      loyaltyProfile: { LoyaltyZoneCode: 'GBR', EmailIsOptIn: true },
      onBoarded: true,
      optIn: true,
    },
    id,
  );
  return {
    ...member,
    addresses: [structuredClone(london)],
    payments: [
      {
        ...europeanCard,
        id: '8900000000101',
        adyenSelectedReference: 'card-0101',
        cardNumber: '************1111',
        cardType: { code: 'VISA', name: 'Visa' },
        defaultPayment: true,
      },
      {
        ...europeanCard,
        id: '8900000000102',
        adyenSelectedReference: 'card-0102',
        cardNumber: '************0000',
        cardType: { code: 'MASTERCARD', name: 'Mastercard' },
        defaultPayment: false,
      },
    ],
    earnedCoins: [
      {
        points: 500,
        date: '2026-01-12T10:00:00.000Z',
        expiryDate: '2027-01-12T10:00:00.000Z',
        benefit: {
          id: 'welcome',
          pointsFixed: 500,
          description: { en: 'Welcome', en_GB: 'Welcome', de_DE: 'Willkommen' },
        },
      },
      {
        points: 210,
        date: '2026-03-02T10:00:00.000Z',
        expiryDate: '2027-03-02T10:00:00.000Z',
        benefit: {
          id: 'purchase',
          pointsFixed: 210,
          description: { en: 'Purchase', en_GB: 'Purchase', de_DE: 'Einkauf' },
        },
      },
    ],
  };
};

const indian = (): Member => {
  const name = { firstName: 'Asha', lastName: 'Rao' };
  const country = { isocode: 'IN', isocode3: 'IND', name: 'India' };
  const member = newMember(
    {
      ...signIns.indian,
      ...name,
      country,
      language: { isocode: 'en' },
      currency: { isocode: 'INR', symbol: '₹' },
      phoneNumber: '9876543210',
      onBoarded: true,
      optIn: true,
    },
    'a1000000-0000-4000-8000-000000000005',
  );
  const bengaluru: Address = {
    ...name,
    id: '8800000000201',
    full_name: 'Asha Rao',
    email: signIns.indian.uid,
    phone: '9876543210',
    line1: '12 Juniper Road',
    line2: 'Flat 4',
    town: 'Bengaluru',
    postalCode: '560001',
    region: { isocode: 'IN-KA', isocodeShort: 'KA', countryIso: 'IN', name: 'Karnataka' },
    country,
    addressName: 'Home',
    c_addressName: 'Home',
    visibleInAddressBook: true,
    shippingAddress: true,
    defaultAddress: true,
  };
  return { ...member, addresses: [bengaluru] };
};

export const seededMembers = (): Member[] => [
  newMember(
    { ...signIns.newcomer, ...american, firstName: 'Nina', lastName: 'Okafor' },
    'a1000000-0000-4000-8000-000000000001',
  ),
  {
    ...newMember(
      {
        ...signIns.regular,
        ...american,
        firstName: 'Sam',
        lastName: 'Rivera',
        phoneNumber: home.phone,
        preferences: {
          hybris_user_id: 'a1000000-0000-4000-8000-000000000002',
          birth_date: { month: 7, year: 1990 },
        },
        loyaltyCustomer: true,
        loyaltyID: '7000000002',
        loyaltyProfile: { LoyaltyZoneCode: 'USA', EmailIsOptIn: true, SMSIsOptin: false },
        onBoarded: true,
        optIn: true,
      },
      'a1000000-0000-4000-8000-000000000002',
    ),
    addresses: structuredClone(addresses),
    payments: structuredClone(payments),
    sizes: [{ productType: { code: 'Jeans', productSizeType: 'TWO_DIMENTIONAL' }, waist: '32', length: '32' }],
  },
  {
    ...newMember(
      { ...signIns.locked, ...american, firstName: 'Lee', lastName: 'Tanaka' },
      'a1000000-0000-4000-8000-000000000003',
    ),
    locked: true,
  },
  european(),
  indian(),
];
