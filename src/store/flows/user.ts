import merge from 'lodash/merge';
import pick from 'lodash/pick';
import { VellsClient } from '@/core/client';
import { countrySupported } from '@/core/countries';
import { isOwnChoice } from '@/core/errors';
import { goldLoopEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { endWithPerson } from '@/core/person';
import { User } from '@/core/user';
import { vellsDataSource } from '@/data';
import type { OptIn } from '@/data/mailing';
import { type MemberChange, recordOf } from '@/data/user';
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

/** The club has members in the United States only. */
const isInClubCountry = () => VellsClient.getInstance().getAppCountry().toLowerCase() === 'us';

const student = ({ student = false, graduationYear = '' }: Member) => ({
  student,
  graduationYear: student ? graduationYear : '',
});

/** What other requests have told of the member. */
const besideTheRecord = ['userEmailSettingsOptIn', 'afterPayDetails', 'brazeProfile'] as const;

/** What is saved stays so where the record cannot be read now. Until it can, the app goes by what it has sent. */
const keepChange = (dispatch: Dispatch, change: MemberChange) => (error: unknown) => {
  const { data } = getState().user;
  if (!data.uid || isOwnChoice(error)) throw error;
  const member = merge({}, data, recordOf(change)) as Member;
  User.setUser(member);
  userActionCreators.forceUpdate(dispatch, member);
  return member;
};

type Edition = {
  /** What else the app changes in the record of an account. */
  adapt?: (member: Member) => Member;
  /** Nobody waits for the benefits: the account works without them. */
  fetchBenefits?: (dispatch: Dispatch, member: Member) => Promise<unknown> | undefined;
};

export function accountFlows({ adapt = (member) => member, fetchBenefits }: Edition) {
  const fetchUser = flow({
    request: userActionCreators.fetchUser,
    call: () => vellsDataSource.user.fetchUser(),
    result: (reply) => adapt({ ...reply, ...student(reply), phoneNumber: reply.phoneNumber ?? '' }),
    data: (member) => {
      User.setUser(member);
      // A record that is laid over the older one would keep what the member has deleted.
      return { ...pick(getState().user.data, besideTheRecord), ...member };
    },
    options: () => ({ fullUpdate: true }),
    after: (member, dispatch) => {
      fetchBenefits?.(dispatch, member)?.catch(ignore);
    },
  });

  /** Nobody after a change of the e-mail address: the member has to sign in with the new one. */
  const saveUser = flow({
    request: userActionCreators.saveUser,
    call: (change: MemberChange) => vellsDataSource.user.saveUser(change),
    signsOut: true,
    result: async (_reply, dispatch, [change]): Promise<Member | undefined> => {
      if (!change.newUid) return fetchUser(dispatch).catch(keepChange(dispatch, change));
      await vellsDataSource.auth.logout(false);
      return undefined;
    },
  });

  return { fetchUser, saveUser };
}

export const { fetchUser: fetchUserChainActionCreator, saveUser: saveUserChainActionCreator } = accountFlows({
  adapt: (member) => ({
    ...member,
    country: { isocode: countrySupported(member.country?.isocode) },
    loyaltyCustomer: member.loyaltyCustomer && isInClubCountry(),
  }),
  fetchBenefits: (dispatch, { customerId, uid }) =>
    customerId && uid && goldLoopEnabled() ? fetchBenefitsChainActionCreator(dispatch, customerId, uid) : undefined,
});

/** Starts the app anew. */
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

/** What the mailing list says afterwards is what counts. Where it cannot be read now, that is what it was told. */
export async function setUserEmailSettingsOptInStatusChainActionCreator(dispatch: Dispatch, change: OptIn) {
  const checkPerson = endWithPerson();
  await vellsDataSource.user.setUserEmailSettingsOptInStatus(change);
  checkPerson();
  await getUserEmailSettingsOptInStatusChainActionCreator(dispatch, change.customerId).catch((error: unknown) => {
    if (isOwnChoice(error)) throw error;
    userActionCreators.forceUpdate(dispatch, { userEmailSettingsOptIn: change.optinvalue });
  });
}
