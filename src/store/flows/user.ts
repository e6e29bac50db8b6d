import pick from 'lodash/pick';
import { VellsClient } from '@/core/client';
import { countrySupported } from '@/core/countries';
import { goldLoopEnabled } from '@/core/featureFlags';
import { User } from '@/core/user';
import { vellsDataSource } from '@/data';
import type { MemberChange } from '@/data/user';
import type { MailingToken } from '@/records/token';
import type { User as Member } from '@/records/user';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { userActionCreators } from '../slices/member';
import { getState } from '../state';

const ignore = () => {};

export const fetchBenefitsChainActionCreator = flow({
  request: userActionCreators.fetchBenefits,
  call: (customerId: string, uid: string) => vellsDataSource.user.fetchBenefits(customerId, uid),
  after: (benefits, dispatch) => userActionCreators.setBenefits(dispatch, benefits),
});

/** The club has members in the United States only. */
const isInClubCountry = () => VellsClient.getInstance().getAppCountry().toLowerCase() === 'us';

const complete = (member: Member): Member => ({
  ...member,
  country: { isocode: countrySupported(member.country?.isocode) },
  loyaltyCustomer: member.loyaltyCustomer && isInClubCountry(),
  phoneNumber: member.phoneNumber ?? '',
  student: member.student ?? false,
  graduationYear: (member.student && member.graduationYear) || '',
});

/** What other requests have told of the member. */
const besideTheRecord = ['userEmailSettingsOptIn', 'afterPayDetails', 'brazeProfile'] as const;

export const fetchUserChainActionCreator = flow({
  request: userActionCreators.fetchUser,
  call: () => vellsDataSource.user.fetchUser(),
  result: (reply) => {
    const member = complete(reply);
    User.setUser(member);
    return member;
  },
  // A record that is laid over the older one would keep what the member has deleted.
  data: (member) => ({ ...pick(getState().user.data, besideTheRecord), ...member }),
  options: () => ({ fullUpdate: true }),
  after: ({ customerId, uid }, dispatch) => {
    // Nobody waits for the benefits: the account works without them.
    if (customerId && uid && goldLoopEnabled())
      fetchBenefitsChainActionCreator(dispatch, customerId, uid).catch(ignore);
  },
});

/** Nobody after a change of the e-mail address: the member has to sign in with the new one. */
export const saveUserChainActionCreator = flow({
  request: userActionCreators.saveUser,
  call: (change: MemberChange) => vellsDataSource.user.saveUser(change),
  result: async (_reply, dispatch, [{ newUid }]): Promise<Member | undefined> => {
    if (!newUid) return fetchUserChainActionCreator(dispatch);
    await vellsDataSource.auth.logout(false);
    return undefined;
  },
});

/** Starts the app anew. */
export const logoutUserChainActionCreator = flow({
  request: userActionCreators.logoutUser,
  call: () => vellsDataSource.auth.logout(true),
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

/** What the mailing list says afterwards is what counts. */
export async function setUserEmailSettingsOptInStatusChainActionCreator(
  dispatch: Dispatch,
  change: { uid: string; optinvalue: boolean; customerId?: string },
) {
  await vellsDataSource.user.setUserEmailSettingsOptInStatus(change);
  await getUserEmailSettingsOptInStatusChainActionCreator(dispatch, change.customerId);
}
