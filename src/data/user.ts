import isEqual from 'lodash/isEqual';
import isMatch from 'lodash/isMatch';
import isUndefined from 'lodash/isUndefined';
import omitBy from 'lodash/omitBy';
import { isSameAddress } from '@/commerce/addressRules';
import type { VellsClient } from '@/core/client';
import { getUserRequestHeaders } from '@/core/client';
import { createAndLogVellsError } from '@/core/errors';
import { isGoldLoopGlobal, saveVenmoPayment } from '@/core/featureFlags';
import { isRecord } from '@/core/isRecord';
import { runtime } from '@/core/runtime';
import { User } from '@/core/user';
import type { Address, AddressList } from '@/records/address';
import type { MemberBenefits } from '@/records/loyalty';
import type { AfterpayOrder, PaymentInfo, PaymentInfoList } from '@/records/payment';
import type { MarketingProfile, User as Member } from '@/records/user';
import { cartPath } from './cart';
import {
  getUserEmailSettingsOptInStatusApiFactory,
  ResponsysAuthApiFactory,
  setUserEmailSettingsOptInStatusApiFactory,
} from './mailing';
import { accountUrl, combineFactories, command, operation, path, userHeaders } from './operation';
import { outcomeUnknown } from './outcome';
import { type Request, sendRequest } from './request';

export const fetchUserApiFactory = operation<[], Member>({
  method: 'get',
  url: (client) => client.getVellUrl() + path`/users/${client.getUserRequestPath()}`,
  query: () => (isGoldLoopGlobal() ? { loyaltySystem: 'goldloop', refresh: true } : { fields: 'FULL' }),
  headers: getUserRequestHeaders,
  hasKeys: ['uid'],
});

export type NewAddress = Omit<Address, 'id'>;

export const fetchSavedAddressesApiFactory = operation<[], AddressList>({
  method: 'get',
  url: (client) => `${accountUrl(client)}/addresses`,
  query: () => ({ fields: 'FULL' }),
  headers: userHeaders,
  lists: ['addresses'],
});

/** Compares the address's own name, such as "Office", which `isSameAddress` ignores. */
const hasSameName = (one: NewAddress, other: NewAddress) => (one.addressName ?? '') === (other.addressName ?? '');

/**
 * Returns functions that find out, after a lost answer, whether the address book was changed. All editions use them.
 */
export const createAddressBookLookup = (addressList: Promise<AddressList>) => ({
  find: async (address: NewAddress) =>
    (await addressList).addresses.find(
      (savedAddress) => isSameAddress(savedAddress, address) && hasSameName(savedAddress, address),
    ),
  isGone: async (id: string) => (await addressList).addresses.every((savedAddress) => savedAddress.id !== id),
  isChanged: async (address: Address) =>
    (await addressList).addresses.some(
      (savedAddress) =>
        savedAddress.id === address.id &&
        isSameAddress(savedAddress, address) &&
        hasSameName(savedAddress, address) &&
        (savedAddress.email ?? '') === (address.email ?? '') &&
        Boolean(savedAddress.defaultAddress) === Boolean(address.defaultAddress),
    ),
});

export const addSavedAddressApiFactory = operation<[address: NewAddress], Address>({
  method: 'post',
  url: (client) => `${accountUrl(client)}/addresses`,
  headers: userHeaders,
  body: (_client, address) => address,
  recoverLostAnswer: (client, address) =>
    createAddressBookLookup(fetchSavedAddressesApiFactory(client)()).find(address),
  hasKeys: ['id'],
});

export const updateSavedAddressApiFactory = command<[address: Address]>({
  method: 'patch',
  url: (client, { id }) => accountUrl(client) + path`/addresses/${id}`,
  headers: userHeaders,
  body: (_client, address) => address,
  recoverLostAnswer: (client, address) =>
    createAddressBookLookup(fetchSavedAddressesApiFactory(client)()).isChanged(address),
});

export const removeSavedAddressApiFactory = command<[address: Pick<Address, 'id'>]>({
  method: 'delete',
  url: (client, { id }) => accountUrl(client) + path`/addresses/${id}`,
  headers: userHeaders,
  recoverLostAnswer: (client, { id }) => createAddressBookLookup(fetchSavedAddressesApiFactory(client)()).isGone(id),
});

export const fetchPaymentInfosFactory = operation<[], PaymentInfoList>({
  method: 'get',
  url: (client) => `${accountUrl(client)}/paymentdetails?fields=FULL&saved=true`,
  query: () => ({ includeVenmo: saveVenmoPayment(), saved: true }),
  headers: userHeaders,
  lists: ['payments'],
});

export type PaymentInfoChange = { paymentInfoId: string; paymentDetails: Partial<PaymentInfo> };

export const updatePaymentInfoApiFactory = operation<[change: PaymentInfoChange], unknown>({
  method: 'patch',
  expects: 'anything',
  url: (client, { paymentInfoId }) => accountUrl(client) + path`/paymentdetails/${paymentInfoId}`,
  headers: userHeaders,
  body: (_client, { paymentDetails }) => paymentDetails,
  recoverLostAnswer: async (client, { paymentInfoId, paymentDetails }) =>
    (await fetchPaymentInfosFactory(client)()).payments.some(
      (payment) => payment.id === paymentInfoId && isMatch(payment, paymentDetails),
    ),
  allowedStatuses: [200, 204],
});

export const removePaymentInfoApiFactory = operation<[payment: { paymentDetailsId: string }], unknown>({
  method: 'delete',
  expects: 'anything',
  url: (client, { paymentDetailsId }) => accountUrl(client) + path`/paymentdetails/${paymentDetailsId}`,
  headers: userHeaders,
  recoverLostAnswer: async (client, { paymentDetailsId }) =>
    (await fetchPaymentInfosFactory(client)()).payments.every(({ id }) => id !== paymentDetailsId),
  allowedStatuses: [200, 204],
});

export type PasswordChange = Record<'oldPassword' | 'newPassword' | 'confirmedNewPassword' | 'userId', string>;

/** The back end expects the passwords in the query, so this URL must never be shown or logged. */
export const changePasswordApiFactory = operation<[change: PasswordChange], unknown>({
  method: 'put',
  expects: 'anything',
  url: (client) => `${accountUrl(client)}/password`,
  query: (_client, change) => change,
  headers: userHeaders,
  recoverLostAnswer: outcomeUnknown,
  allowedStatuses: [200, 201, 202],
});

export type MemberChange = Partial<Omit<Member, 'preferences'>> & {
  newUid?: string;
  EmailIsOptIn?: boolean;
  SMSIsOptin?: boolean;
  /** The member's preferred store. Only Europe's members have one in this record. */
  PreferredStore?: string;
  preferences?: Partial<Member['preferences']>;
};

/**
 * Converts a change to the form of the member record, to find out whether the record contains the change. Every edition
 * uses it. `optIn`, `personalizedOffer`, `consumerId` and `language` are left out, because the record may lack them.
 */
export function toMemberRecord({
  optIn,
  personalizedOffer,
  consumerId,
  newUid,
  EmailIsOptIn,
  SMSIsOptin,
  PreferredStore,
  language,
  preferences,
  ...change
}: MemberChange) {
  const record = {
    ...change,
    uid: newUid,
    preferences: omitBy(preferences, isUndefined),
    loyaltyProfile: omitBy({ EmailIsOptIn, SMSIsOptin, PreferredStore }, isUndefined),
  };
  return omitBy(record, (value) => value === undefined || isEqual(value, {}));
}

export const isChangeSaved = (member: Member, change: MemberChange) => isMatch(member, toMemberRecord(change));

/**
 * Returns the id of the member to save. Throws if the session has ended in the meantime, so that no other record is
 * changed.
 */
function getMemberId() {
  const id = User.getHybrisId();
  if (!id) throw createAndLogVellsError({ devNote: 'There is no member to save' });
  return id;
}

export const saveUserApiFactory = command<[change: MemberChange]>({
  method: 'patch',
  url: (client) => client.getAccountUrl() + path`/${getMemberId()}`,
  query: (client) => (client.getGlobalGoldLoopLoyaltySystem() ? { loyaltySystem: 'goldloop' } : {}),
  headers: userHeaders,
  body: (_client, change) => ({
    ...change,
    uid: change.newUid,
    loyaltyOptIn: change.EmailIsOptIn,
    language: change.language ?? runtime.getState().user.data.language,
    preferences: { ...change.preferences, birth_date: change.preferences?.birth_date ?? User.getBirthday() },
  }),
  recoverLostAnswer: async (client, change) => isChangeSaved(await fetchUserApiFactory(client)(), change),
  allowedStatuses: [200, 204],
});

export const fetchBenefitsApiFactory = operation<[hybrisUserId: string, email: string], MemberBenefits>({
  method: 'get',
  url: ({ apiConfig }) => `${apiConfig.vkaLoyaltyBaseUrl}/loyalty-vka/userBenefits`,
  query: (_client, hybrisUserId, email) => ({
    hybrisUserId,
    email,
    pageType: 'Account',
    pageId: 'Loyalty Customer Page',
    source: 'VMA',
    preview: false,
  }),
  headers: userHeaders,
  allowedStatuses: [200],
});

const sweepstakesEntry: Request<[sweepstakeId: string], unknown> = {
  method: 'post',
  expects: 'anything',
  url: ({ apiConfig }) => `${apiConfig.vkaSweepstakesBaseUrl}/loyalty-vka/sweepstakes/entries`,
  query: (_client, sweepstake_id) => ({ sweepstake_id }),
  headers: userHeaders,
  body: (client, sweepstake_id) => ({
    sweepstake_id,
    email: User.getEmail(),
    source: 'App',
    country: client.getAppCountry(),
    language: client.getLanguageCode(),
  }),
  allowedStatuses: [200],
};

export const entrySweepstakesApiFactory = operation({
  ...sweepstakesEntry,
  /**
   * An entry cannot be looked up, but entries are free, so the same entry is sent again. If the shop refuses the second
   * one, the first one has arrived.
   */
  recoverLostAnswer: async (client, sweepstakeId) => {
    const reply = await sendRequest(client, sweepstakesEntry, sweepstakeId);
    return isRecord(reply) && reply.status === 'failed' ? { status: 'success' } : reply;
  },
});

/**
 * When the shopper has paid or cancelled, Afterpay redirects to one of these pages, and the app continues. The pages
 * are the same for all countries.
 */
const afterPayPayload = ({ apiConfig }: VellsClient) => {
  const pages = `${apiConfig.vellsBaseDomain}/US/en_US/checkout/payment/afterpay`;
  return {
    merchant: {
      redirectCancelUrl: `${pages}/cancelAfpResponse`,
      redirectConfirmUrl: `${pages}/handleAfpResponse`,
    },
  };
};

export const afterPayCreateOrderFactory = operation<[], AfterpayOrder>({
  method: 'post',
  url: async (client) =>
    `${client.getPaymentBaseUrl()}${await cartPath(client)}/checkout/payment/afterpay/create-order`,
  query: () => ({ refreshCart: false, isAppOrder: true }),
  headers: userHeaders,
  body: afterPayPayload,
  allowedStatuses: [200],
  hasKeys: ['token'],
});

export const fetchBrazeProfileApiFactory = operation<[externalUserId: string], MarketingProfile>({
  method: 'get',
  url: (client, externalUserId) => client.getBrazeProfileUrl() + path`users/${externalUserId}/profile`,
  headers: getUserRequestHeaders,
  hasKeys: ['brazeId'],
});

export const userDataSourceFactory = combineFactories({
  fetchUser: fetchUserApiFactory,
  addSavedAddress: addSavedAddressApiFactory,
  fetchSavedAddresses: fetchSavedAddressesApiFactory,
  updateSavedAddress: updateSavedAddressApiFactory,
  removeSavedAddress: removeSavedAddressApiFactory,
  fetchPaymentInfos: fetchPaymentInfosFactory,
  updatePaymentInfo: updatePaymentInfoApiFactory,
  removePaymentInfo: removePaymentInfoApiFactory,
  changePassword: changePasswordApiFactory,
  saveUser: saveUserApiFactory,
  fetchBenefits: fetchBenefitsApiFactory,
  entrySweepstakes: entrySweepstakesApiFactory,
  afterPayCreateOrder: afterPayCreateOrderFactory,
  fetchBrazeProfile: fetchBrazeProfileApiFactory,
  fetchResponsysAuth: ResponsysAuthApiFactory,
  getUserEmailSettingsOptInStatus: getUserEmailSettingsOptInStatusApiFactory,
  setUserEmailSettingsOptInStatus: setUserEmailSettingsOptInStatusApiFactory,
});
