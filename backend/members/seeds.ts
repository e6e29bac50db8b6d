import type { Address } from '../../src/records/address.ts';
import type { PaymentInfo } from '../../src/records/payment.ts';
import { day } from '../clock.ts';
import type { CountryCode } from '../countries.ts';
import type { UnknownRecord } from '../http/fields.ts';
import { parseAddress } from './address.ts';
import { countryFields, createMemberRecord, earnCoins, type Member, type NewMember } from './members.ts';

/** Members for trying out the app. They only exist in this local back end. */
export const signIns = {
  /** Has just registered: nothing saved, nothing ordered. */
  newcomer: { uid: 'nina@example.com', password: 'Cotton-2026' },
  /** Has addresses, cards, favourites, vouchers and orders. */
  regular: { uid: 'sam@example.com', password: 'Cotton-2026' },
  /** Lives in Europe, and has an address, cards, an order and coins. */
  european: { uid: 'ella@example.com', password: 'Cotton-2026' },
  /** Has an address to which India's shop delivers. */
  indian: { uid: 'asha@example.com', password: 'Cotton-2026' },
  /** Signing in fails with "User is disabled". */
  locked: { uid: 'lee@example.com', password: 'Cotton-2026' },
};

const createSeededMember = (number: number, country: CountryCode, person: NewMember): Member =>
  createMemberRecord({ ...countryFields(country), ...person }, `a1000000-0000-4000-8000-00000000000${number}`);

/** Takes the name, the phone number and the e-mail address from the member's profile. */
const createAddress = ({ profile }: Member, id: string, place: UnknownRecord): Address => {
  const { country, firstName, lastName, phoneNumber: phone, uid: email } = profile;
  const flags = { visibleInAddressBook: true, shippingAddress: true, defaultAddress: true };
  return { id, ...parseAddress({ country, firstName, lastName, phone, email, ...flags, ...place }, undefined) };
};

/** Test cards expire four years from now, so that they are always valid. */
export const createCardExpiry = (now: number) => ({
  expiryMonth: '09',
  expiryYear: String(new Date(now).getUTCFullYear() + 4),
});

const createCard = (
  { profile, addresses }: Member,
  id: string,
  name: string,
  lastDigits: string,
  now: number,
): PaymentInfo => ({
  id,
  accountHolderName: `${profile.firstName} ${profile.lastName}`,
  cardNumber: `************${lastDigits}`,
  cardType: { code: name.toUpperCase(), name },
  ...createCardExpiry(now),
  saved: true,
  defaultPayment: name === 'Visa',
  billingAddress: structuredClone(addresses[0]),
});

function createAmericanMember(now: number): Member {
  const sam = createSeededMember(2, 'US', {
    ...signIns.regular,
    firstName: 'Sam',
    lastName: 'Rivera',
    phoneNumber: '4155550142',
    loyaltyCustomer: true,
    loyaltyID: '7000000002',
    loyaltyProfile: { LoyaltyZoneCode: 'USA', EmailIsOptIn: true, SMSIsOptin: false },
    onBoarded: true,
    optIn: true,
  });
  sam.profile.preferences.birth_date = { month: 7, year: 1990 };
  const larkspur = { line1: '2140 Larkspur Street', line2: 'Apt 5', town: 'San Francisco', postalCode: '94110' };
  const harbor = { line1: '77 Harbor Avenue', line2: '', town: 'Portland', postalCode: '97201' };
  sam.addresses = [
    createAddress(sam, '8800000000001', { ...larkspur, region: 'CA', avsVerified: true }),
    createAddress(sam, '8800000000002', { ...harbor, region: 'OR', avsVerified: true, defaultAddress: false }),
  ];
  sam.payments = [
    createCard(sam, '8900000000001', 'Visa', '1111', now),
    createCard(sam, '8900000000002', 'Mastercard', '4444', now),
  ];
  sam.sizes = [
    { productType: { code: 'men_bottom_vka', productSizeType: 'TWO_DIMENTIONAL' }, waist: '32', length: '32' },
  ];
  return sam;
}

function createEuropeanMember(now: number): Member {
  const ella = createSeededMember(4, 'GB', {
    ...signIns.european,
    firstName: 'Ella',
    lastName: 'Hughes',
    phoneNumber: '02055500142',
    loyaltyCustomer: true,
    loyaltyID: '70000047',
    loyaltyProfile: { LoyaltyZoneCode: 'GBR', EmailIsOptIn: true },
    onBoarded: true,
    optIn: true,
  });
  const larch = { line1: '18 Larch Road', line2: '', town: 'London', postalCode: 'N1 9GU' };
  ella.addresses = [createAddress(ella, '8800000000101', larch)];
  ella.payments = [
    { ...createCard(ella, '8900000000101', 'Visa', '1111', now), adyenSelectedReference: 'card-0101' },
    { ...createCard(ella, '8900000000102', 'Mastercard', '0000', now), adyenSelectedReference: 'card-0102' },
  ];
  earnCoins(ella, 'welcome', 500, now - 200 * day, 'Welcome');
  earnCoins(ella, 'purchase', 210, now - 150 * day, 'Purchase');
  return ella;
}

function createIndianMember(): Member {
  const asha = createSeededMember(5, 'IN', {
    ...signIns.indian,
    firstName: 'Asha',
    lastName: 'Rao',
    phoneNumber: '9876543210',
    onBoarded: true,
    optIn: true,
  });
  const juniper = { line1: '12 Juniper Road', line2: 'Flat 4', town: 'Bengaluru', postalCode: '560001', region: 'KA' };
  asha.addresses = [createAddress(asha, '8800000000201', { ...juniper, addressName: 'Home', c_addressName: 'Home' })];
  return asha;
}

export const createSeededMembers = (now: number): Member[] => [
  createSeededMember(1, 'US', { ...signIns.newcomer, firstName: 'Nina', lastName: 'Okafor' }),
  createAmericanMember(now),
  { ...createSeededMember(3, 'US', { ...signIns.locked, firstName: 'Lee', lastName: 'Tanaka' }), locked: true },
  createEuropeanMember(now),
  createIndianMember(),
];
