import type { MailingToken } from '@/records/token';
import { BaseStore } from '../baseStore';
import { credentialStore } from '../credentialStore';
import { createAndLogVellsError, VellsErrorType } from '../errors';
import { setCurrentMember } from '../person';

export type HybrisAuthInfo = { accessToken: string; uid?: string; guestMode: boolean };

// These tokens are only kept in memory. The refresh token, which must survive a restart, is in the credential store.
let hybrisAuthInfo: HybrisAuthInfo | undefined;
let responsysAuthInfo: MailingToken | undefined;
let loyaltySystem: string | undefined;
let storeId: string | undefined;

function setSession(info?: HybrisAuthInfo) {
  if (info?.uid !== hybrisAuthInfo?.uid) responsysAuthInfo = undefined;
  hybrisAuthInfo = info;
  setCurrentMember(info?.uid);
}

export async function setHybrisAuthInfo(info: HybrisAuthInfo) {
  setSession(info);
}

export { setHybrisAuthInfo as setAuthInfo };

export async function setHybrisAuthInfoUidFromStorage(accessToken: string) {
  const uid = (await credentialStore.getUsername()) ?? hybrisAuthInfo?.uid ?? 'never';
  setSession({ accessToken, uid, guestMode: false });
}

export const removeHybrisAuthInfo = () => setSession();

export const hasHybrisAuthInfo = () => hybrisAuthInfo !== undefined;

/**
 * Returns the tokens of the session. Throws a token error if there is none, so that the app fetches a new token and
 * repeats the request.
 */
export function getHybrisAuthInfo() {
  if (hybrisAuthInfo) return hybrisAuthInfo;
  throw createAndLogVellsError({
    devNote: 'missing hybrisAuthInfo',
    errorType: VellsErrorType.InvalidHybrisTokenLocal,
  });
}

export const getHybrisAccessToken = () => getHybrisAuthInfo().accessToken;
export const getUid = () => getHybrisAuthInfo().uid;

export function setResponsysAuthInfo(info: MailingToken) {
  responsysAuthInfo = info;
}

export const hasResponsysAuthInfo = () => responsysAuthInfo !== undefined;

export function getResponsysAuthInfo() {
  if (responsysAuthInfo) return responsysAuthInfo;
  throw createAndLogVellsError({
    devNote: 'missing responsysAuthInfo',
    errorType: VellsErrorType.InvalidResponsysTokenLocal,
  });
}

export const getResponsysAuthToken = () => getResponsysAuthInfo().authToken;

export const isGuestUser = () => hybrisAuthInfo?.guestMode ?? true;

/** The path segment for the user in URLs of the commerce API. */
export const getUserRequestPath = () => (isGuestUser() ? 'anonymous' : 'current');

/** @public For members whose loyalty system is not that of the shop. */
export function setLoyaltySystem(record: { loyaltySystem?: string }) {
  loyaltySystem = record.loyaltySystem;
}

export const getLoyaltySystem = () => loyaltySystem || BaseStore.getLoyaltySystem();
export const getGlobalGoldLoopLoyaltySystem = () => getLoyaltySystem() === 'GOLDLOOP_GLOBAL';

/** @public For requests that depend on a store. The app passes the store to each request instead. */
export function setStoreId(id: string) {
  storeId = id;
}

/** @public See `setStoreId`. */
export function removeStoreId() {
  storeId = undefined;
}

/** @public See `setStoreId`. */
export const getStoreId = () => storeId;
