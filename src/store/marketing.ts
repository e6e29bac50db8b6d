import { hashMemberId } from '@/core/analytics';
import { VellsClient } from '@/core/client';
import { ignore } from '@/core/ignore';
import { rememberPerson } from '@/core/person';
import { runtime } from '@/core/runtime';
import { splitContentCards } from '@/data/contentCards';
import { getRegionSpecificData } from '@/env';
import { type Attribute, marketing } from '@/platform/marketing';
import type { User } from '@/records/user';
import { chainActionCreators } from './chains';
import type { Dispatch } from './scheme/record';
import { brazeActionCreators } from './slices/content';
import { userActionCreators } from './slices/member';

/** This file connects the app with the marketing service, which has content cards and a profile for each person. */

/** In milliseconds. The marketing service may never answer, so after this time the app uses the cards that it has. */
const refreshTimeout = 10_000;
let refreshTimer: ReturnType<typeof setTimeout> | undefined;

/**
 * Asks the marketing service for new content cards. The service answers with an event, and
 * `startBrazeContentCardListener` stores the cards from that event.
 */
export function requestContentCardsRefresh(dispatch: Dispatch) {
  const { start, done } = brazeActionCreators.fetchContentCards;
  start(dispatch);
  clearTimeout(refreshTimer);
  refreshTimer = setTimeout(() => done(dispatch), refreshTimeout);
  marketing.refresh();
}

/**
 * The marketing service sends the cards of the person whom `identifyBrazeUser` has named last. This returns false if
 * that person no longer uses the app.
 */
let isCardOwnerHere = () => true;

export const startBrazeContentCardListener = (dispatch: Dispatch) =>
  marketing.on('contentCardsUpdated', ({ cards }) => {
    clearTimeout(refreshTimer);
    brazeActionCreators.fetchContentCards.done(dispatch, splitContentCards(isCardOwnerHere() ? cards : []));
  });

export const getBrazeInstallId = () =>
  new Promise<string>((resolve, reject) => {
    marketing.installId((error, id = '') => (error ? reject(error) : resolve(id)));
  });

/** The gender is in the preferences or in the loyalty profile, depending on the edition. */
type Member = User & { preferences: { clothing_type?: string }; loyaltyProfile: { Gender?: string } };

const genderCodes: Readonly<Record<string, string>> = { MEN: 'm', WOMEN: 'f', H: 'm', F: 'f', NR: 'p' };

function getAttributes(member: Member): Partial<Record<Attribute, string>> {
  const [, languageCountry] = member.language?.isocode.split('_') ?? [];
  const { clothing_type } = member.preferences ?? {};
  const { Gender } = member.loyaltyProfile ?? {};
  const gender = getRegionSpecificData(clothing_type, Gender, Gender);
  const country = member.country?.isocode;
  return {
    email: member.uid,
    firstName: member.firstName,
    lastName: member.lastName,
    gender: gender && (genderCodes[gender] ?? 'u'),
    language: VellsClient.getInstance().getUserLanguage().toLowerCase(),
    phoneNumber: member.phoneNumber,
    country: getRegionSpecificData(languageCountry, country, country),
  };
}

/** The names of the attributes in the profile that the service returns. */
const profileFields: Readonly<Record<Attribute, string>> = {
  email: 'email',
  firstName: 'firstname',
  lastName: 'lastname',
  gender: 'gender',
  language: 'language',
  phoneNumber: 'phone',
  country: 'country',
};

type Profile = Readonly<Record<string, unknown>> & { customattributes?: Readonly<Record<string, unknown>> };

/** Sends only data that the marketing service does not have yet. */
function sendMissingProfileData(member: Member, { customattributes = {}, ...profile }: Profile) {
  const attributes = getAttributes(member);
  for (const [name, field] of Object.entries(profileFields) as [Attribute, string][]) {
    const value = attributes[name];
    if (value && value !== profile[field]) marketing.set(name, value);
  }
  const zone = member.loyaltyProfile?.LoyaltyZoneCode;
  if (zone && zone !== customattributes.loyaltyZoneCode) marketing.setCustomAttribute('loyaltyZoneCode', zone, ignore);
  if (member.student && !customattributes.isStudent) marketing.setCustomAttribute('isStudent', true, ignore);
}

let identifiedUserId = '';
let newestIdentification = {};

async function sendProfile(externalUserId: string, member?: Member) {
  if (member) {
    const profile = await chainActionCreators().user.fetchBrazeProfile(runtime.dispatch, externalUserId);
    // If another person has been identified in the meantime, the data would be assigned to that person.
    if (identifiedUserId !== externalUserId) return;
    sendMissingProfileData(member, profile);
  }
  marketing.setCustomAttribute('isAnonymous', !member, ignore);
  marketing.flush();
}

/** Informs the marketing service whether a member or a guest uses the app. The profile follows in the background. */
export async function identifyBrazeUser(member?: User) {
  brazeActionCreators.fetchContentCards.init(runtime.dispatch);
  const identification = {};
  newestIdentification = identification;
  const isSamePerson = rememberPerson();
  const externalUserId = hashMemberId(member?.uid || (await getBrazeInstallId()));
  // A guest may have signed in while the install id was being read.
  if (newestIdentification !== identification) return;
  identifiedUserId = externalUserId;
  isCardOwnerHere = isSamePerson;
  marketing.changeUser(externalUserId);
  sendProfile(externalUserId, member).catch(ignore);
}

export async function setBrazeCustomAttribute(attributeName: string, attributeValue: string | number | boolean) {
  await new Promise<void>((resolve, reject) => {
    marketing.setCustomAttribute(attributeName, attributeValue, (error) => (error ? reject(error) : resolve()));
  });
  marketing.flush();
  userActionCreators.setBrazeCustomAttribute(runtime.dispatch, { attributeName, attributeValue });
}

export function brazeCustomEvent(name: string, properties: Readonly<Record<string, unknown>>) {
  marketing.event(name, properties);
  marketing.flush();
}
