import merge from 'lodash/merge';
import pick from 'lodash/pick';
import { VellsClient } from '@/core/client';
import { countrySupported } from '@/core/countries';
import { isUserCancelled } from '@/core/errors';
import { goldLoopEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { createPersonGuard } from '@/core/person';
import { User } from '@/core/user';
import { vellsDataSource } from '@/data';
import type { OptInChange } from '@/data/mailing';
import { type MemberChange, toMemberRecord } from '@/data/user';
import type { MailingToken } from '@/records/token';
import type { User as Member } from '@/records/user';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { userActionCreators } from '../slices/member';
import { getState } from '../state';

export const fetchBenefitsChainActionCreator = flow({
  request: userActionCreators.fetchBenefits,
  call: (customerId: string, uid: string) => vellsDataSource.user.fetchBenefits(customerId, uid),
  after: (benefits, dispatch) => userActionCreators.setBenefits(dispatch, benefits),
});

/** In the American edition, the loyalty club exists only in the United States. */
const isInClubCountry = () => VellsClient.getInstance().getAppCountry().toLowerCase() === 'us';

const getStudentFields = ({ student = false, graduationYear = '' }: Member) => ({
  student,
  graduationYear: student ? graduationYear : '',
});

/** These fields come from other requests, so reading the member record must keep them. */
const fieldsOfOtherRequests = ['userEmailSettingsOptIn', 'afterPayDetails', 'brazeProfile'] as const;

/**
 * Returns an error handler for a member record that cannot be read again after a change was saved. The handler stores
 * the values that were sent.
 */
const createMemberErrorHandler = (dispatch: Dispatch, change: MemberChange) => (error: unknown) => {
  const { data } = getState().user;
  if (!data.uid || isUserCancelled(error)) throw error;
  const member = merge({}, data, toMemberRecord(change)) as Member;
  User.setUser(member);
  userActionCreators.forceUpdate(dispatch, member);
  return member;
};

type AccountEdition = {
  /** Adapts the member record to the edition. */
  adapt?: (member: Member) => Member;
  /** Runs in the background, because the account works without benefits. */
  fetchBenefits?: (dispatch: Dispatch, member: Member) => Promise<unknown> | undefined;
};

export function createAccountFlows({ adapt = (member) => member, fetchBenefits }: AccountEdition) {
  const fetchUser = flow({
    request: userActionCreators.fetchUser,
    call: () => vellsDataSource.user.fetchUser(),
    result: (reply) => adapt({ ...reply, ...getStudentFields(reply), phoneNumber: reply.phoneNumber ?? '' }),
    data: (member) => {
      User.setUser(member);
      // Merging the records would keep fields that the member has deleted.
      return { ...pick(getState().user.data, fieldsOfOtherRequests), ...member };
    },
    options: () => ({ fullUpdate: true }),
    after: (member, dispatch) => {
      fetchBenefits?.(dispatch, member)?.catch(ignore);
    },
  });

  /** Resolves to `undefined` after a change of the e-mail address, because the member must sign in with the new one. */
  const saveUser = flow({
    request: userActionCreators.saveUser,
    call: (change: MemberChange) => vellsDataSource.user.saveUser(change),
    signsOut: true,
    result: async (_reply, dispatch, [change]): Promise<Member | undefined> => {
      if (!change.newUid) return fetchUser(dispatch).catch(createMemberErrorHandler(dispatch, change));
      await vellsDataSource.auth.logout(false);
      return undefined;
    },
  });

  return { fetchUser, saveUser };
}

export const { fetchUser: fetchUserChainActionCreator, saveUser: saveUserChainActionCreator } = createAccountFlows({
  adapt: (member) => ({
    ...member,
    country: { isocode: countrySupported(member.country?.isocode) },
    loyaltyCustomer: member.loyaltyCustomer && isInClubCountry(),
  }),
  fetchBenefits: (dispatch, { customerId, uid }) =>
    customerId && uid && goldLoopEnabled() ? fetchBenefitsChainActionCreator(dispatch, customerId, uid) : undefined,
});

/** Logs the member out and restarts the app. */
export const logoutUserChainActionCreator = flow({
  request: userActionCreators.logoutUser,
  call: () => vellsDataSource.auth.logout(true),
  signsOut: true,
});

export const fetchResponsysAuthChainActionCreator = flow({
  request: userActionCreators.fetchResponsysAuth,
  call: () => vellsDataSource.user.fetchResponsysAuth(),
  data: () => ({}),
  recover: (): Partial<MailingToken> => ({}),
});

export const getUserEmailSettingsOptInStatusChainActionCreator = flow({
  request: userActionCreators.getUserEmailSettingsOptInStatus,
  call: (customerId?: string) => vellsDataSource.user.getUserEmailSettingsOptInStatus(customerId),
  result: ignore,
  data: (_nothing, userEmailSettingsOptIn) => ({ userEmailSettingsOptIn }),
});

/**
 * Changes the setting, then stores the value that the mailing list returns. If the list cannot be read, stores the
 * value that was sent.
 */
export async function setUserEmailSettingsOptInStatusChainActionCreator(dispatch: Dispatch, change: OptInChange) {
  const checkPerson = createPersonGuard();
  await vellsDataSource.user.setUserEmailSettingsOptInStatus(change);
  checkPerson();
  await getUserEmailSettingsOptInStatusChainActionCreator(dispatch, change.customerId).catch((error: unknown) => {
    if (isUserCancelled(error)) throw error;
    userActionCreators.forceUpdate(dispatch, { userEmailSettingsOptIn: change.optinvalue });
  });
}
