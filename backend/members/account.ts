import { randomUUID } from 'node:crypto';
import type { AddressList } from '../../src/records/address.ts';
import type { PaymentInfoList } from '../../src/records/payment.ts';
import type { User } from '../../src/records/user.ts';
import { countryOf, countryRecord } from '../countries.ts';
import { type Call, type Handler, Refusal, Reply, refusal } from '../http/call.ts';
import { isRecord, pickValues, requireFields, type UnknownRecord } from '../http/fields.ts';
import { parseAddress, requiredAddressFields } from './address.ts';
import { requireValidCard } from './cardDates.ts';
import type { Member } from './members.ts';
import { requireMember, requireToken } from './session.ts';

const textFields = [
  'firstName',
  'lastName',
  'phoneNumber',
  'graduationYear',
  'loyaltyID',
  'consumerId',
  'phone',
  'dob',
];
const booleanFields = ['student', 'onBoarded', 'optIn', 'personalizedOffer', 'c_addToEmailList', 'c_addToSmsList'];

/** Copies the fields that members can change, if the values have the right type. */
export function changeProfile({ profile }: Member, record: UnknownRecord) {
  Object.assign(profile, pickValues(record, textFields, booleanFields));
  Object.assign(profile.loyaltyProfile, pickValues(record, ['PreferredStore'], ['EmailIsOptIn', 'SMSIsOptin']));
  const { preferences, language, country } = record;
  const birth = isRecord(preferences) && isRecord(preferences.birth_date) ? preferences.birth_date : undefined;
  if (birth) {
    const [month, year] = [Number(birth.month), Number(birth.year)];
    if (month >= 1 && month <= 12 && year > 1900) profile.preferences.birth_date = { month, year };
  }
  if (typeof language === 'string') profile.language = { isocode: language.slice(0, 2).toLowerCase() };
  if (isRecord(country) && typeof country.isocode === 'string') {
    profile.country = countryRecord(countryOf(`vell${country.isocode}`));
  }
  if (profile.loyaltyID) profile.loyaltyCustomer = true;
}

const readUser: Handler = (call): User => {
  const { member } = requireToken(call);
  if (!member) throw refusal('UnknownIdentifierError', 'A guest has no account');
  const { profile, addresses, sizes } = member;
  return {
    ...profile,
    name: `${profile.firstName} ${profile.lastName}`.trim(),
    defaultAddress: addresses.find(({ defaultAddress }) => defaultAddress),
    addresses,
    savedSizes: sizes,
  };
};

export const changeUser: Handler = (call) => {
  const member = requireMember(call);
  const { body, shop } = call;
  if (typeof body.uid === 'string' && body.uid) {
    const holder = shop.members.find(body.uid);
    if (holder && holder !== member) throw new Refusal(400, { ErrorCode: 50025 });
    member.profile.uid = body.uid;
    member.profile.displayUid = body.uid;
  }
  changeProfile(member, body);
  return new Reply(204);
};

/** Only one item in a list can be the default. If `savedItem` has the flag, all other items lose it. */
export function keepOneDefault<Item extends object>(items: Item[], flag: keyof Item, savedItem: Item) {
  if (!savedItem[flag]) return;
  for (const item of items) if (item !== savedItem) Object.assign(item, { [flag]: false });
}

const requireItemById = <Item extends { id: string }>(items: Item[], id: string | undefined): Item => {
  const item = items.find((candidate) => candidate.id === id);
  if (!item) throw refusal('UnknownIdentifierError', `There is nothing saved as ${id}`);
  return item;
};

const listAddresses: Handler = (call): AddressList => ({ addresses: requireToken(call).member?.addresses ?? [] });

const addAddress: Handler = (call) => {
  const { addresses } = requireMember(call);
  requireFields(call.body, requiredAddressFields);
  const address = { ...parseAddress(call.body, call.params.site), id: randomUUID() };
  address.defaultAddress ??= addresses.length === 0;
  addresses.push(address);
  keepOneDefault(addresses, 'defaultAddress', address);
  return new Reply(201, address);
};

const changeAddress: Handler = (call) => {
  const { addresses } = requireMember(call);
  const address = requireItemById(addresses, call.params.id);
  const { country, region, ...changes } = parseAddress(call.body, call.params.site);
  Object.assign(address, changes, call.body.country && { country }, call.body.region && { region });
  keepOneDefault(addresses, 'defaultAddress', address);
  return new Reply(200, address);
};

const createRemoveHandler = (list: (member: Member) => { id: string }[]) => (call: Call) => {
  const items = list(requireMember(call));
  items.splice(items.indexOf(requireItemById(items, call.params.id)), 1);
  return new Reply(200, {});
};

const listPayments: Handler = (call): PaymentInfoList => {
  const payments = requireToken(call).member?.payments ?? [];
  const withVenmo = call.query.get('includeVenmo') === 'true';
  return { payments: payments.filter(({ type }) => type !== 'venmoPaymentDetailsWsDTO' || withVenmo) };
};

const changePayment: Handler = (call) => {
  const { payments } = requireMember(call);
  const payment = requireItemById(payments, call.params.id);
  const { billingAddress, expiryMonth, expiryYear } = call.body;
  if (expiryMonth || expiryYear) requireValidCard({ ...payment, ...call.body }, call.shop.clock.now());
  Object.assign(payment, pickValues(call.body, ['expiryMonth', 'expiryYear', 'accountHolderName'], ['defaultPayment']));
  if (isRecord(billingAddress)) {
    payment.billingAddress = { id: randomUUID(), ...parseAddress(billingAddress, call.params.site) };
  }
  keepOneDefault(payments, 'defaultPayment', payment);
  return payment;
};

export const accountRoutes = {
  'GET /users/:user': readUser,
  'GET /users/:user/addresses': listAddresses,
  'POST /users/:user/addresses': addAddress,
  'PATCH /users/:user/addresses/:id': changeAddress,
  'DELETE /users/:user/addresses/:id': createRemoveHandler(({ addresses }) => addresses),
  'GET /users/:user/paymentdetails': listPayments,
  'PATCH /users/:user/paymentdetails/:id': changePayment,
  'DELETE /users/:user/paymentdetails/:id': createRemoveHandler(({ payments }) => payments),
};
