import isEqual from 'lodash/isEqual';
import isMatch from 'lodash/isMatch';
import isUndefined from 'lodash/isUndefined';
import omitBy from 'lodash/omitBy';
import { getUserRequestHeaders } from '@/core/client';
import { createAndLogVellsError } from '@/core/errors';
import { isGoldLoopGlobal } from '@/core/featureFlags';
import { runtime } from '@/core/runtime';
import { User } from '@/core/user';
import type { MemberBenefits } from '@/records/loyalty';
import type { MarketingProfile, User as Member } from '@/records/user';
import { afterPayCreateOrderFactory } from './afterpay';
import {
  getUserEmailSettingsOptInStatusApiFactory,
  ResponsysAuthApiFactory,
  setUserEmailSettingsOptInStatusApiFactory,
} from './mailing';
import { accountUrl, combineFactories, command, operation, path, userHeaders } from './operation';
import { outcomeUnknown } from './outcome';
import {
  addSavedAddressApiFactory,
  fetchSavedAddressesApiFactory,
  removeSavedAddressApiFactory,
  updateSavedAddressApiFactory,
} from './savedAddresses';
import { fetchPaymentInfosFactory, removePaymentInfoApiFactory, updatePaymentInfoApiFactory } from './savedPayments';
import { entrySweepstakesApiFactory } from './sweepstakes';

export const fetchUserApiFactory = operation<[], Member>({
  method: 'get',
  url: (client) => client.getVellUrl() + path`/users/${client.getUserRequestPath()}`,
  query: () => (isGoldLoopGlobal() ? { loyaltySystem: 'goldloop', refresh: true } : { fields: 'FULL' }),
  headers: getUserRequestHeaders,
  hasKeys: ['uid'],
  lists: ['savedSizes'],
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
