import mapValues from 'lodash/mapValues';
import merge from 'lodash/merge';
import { appRegion, type EditionCode, getRegionData } from '@/env';
import { merakFlows } from './flows/merak';
import { vkaFlows } from './flows/vka';
import { vkeFlows } from './flows/vke';

type Get<Table, Key> = Key extends keyof Table ? Table[Key] : unknown;
/** Where both have a flow of one name, the first one tells its type. */
type Merge<First, Second> = {
  readonly [Slice in keyof First | keyof Second]: Get<First, Slice> & Omit<Get<Second, Slice>, keyof Get<First, Slice>>;
};

const missing = (..._values: unknown[]): Promise<never> => Promise.reject(new Error('action create not available'));
const unavailable = <Name extends string>(...names: Name[]) =>
  Object.fromEntries(names.map((name) => [name, missing])) as Record<Name, typeof missing>;

/** Only Europe's or India's edition will have these. What all editions share can call them already. */
const expected = {
  adyen: unavailable('fetchAdyenAPIKey'),
  cart: unavailable(
    'availabilityCheck',
    'createOrder',
    'placeAdyenHostedPaymentPageOrder',
    'placeAdyenOrder',
    'setAdyenCardInfo',
    'setBillingAddress',
    'updateReservartionInfo',
  ),
  countries: unavailable('fetchCountriesRegions'),
  favorites: unavailable('createWishlist', 'fetchWishlist'),
  loyalty: unavailable(
    'checkIn',
    'fetchAvailableCoupons',
    'fetchGoldLoopTransactions',
    'fetchUserBenefitsVKE',
    'pushPoints',
    'updateLoyaltyVoucherForCart',
  ),
  memberDetails: unavailable('fetchMemberDetails'),
  orderHistory: unavailable('fetchPurchaseHistory'),
  pinCode: unavailable('fetchCountriesRegions', 'verifyPinCodeEligibility'),
  stores: unavailable('fetchStores'),
};

export type ChainActionCreators = Merge<
  Merge<Merge<typeof vkaFlows, typeof vkeFlows>, typeof merakFlows>,
  typeof expected
>;

type Flows = Readonly<Record<string, Readonly<Record<string, unknown>>>>;

/** Gives each edition the flows of all. Those that it lacks reject: a screen can say so and does not break. */
export function completeFlows(editions: Readonly<Record<EditionCode, Flows>>) {
  const all: Flows = merge({}, expected, ...Object.values(editions));
  return mapValues(editions, (own) =>
    mapValues(all, (flows, slice) => mapValues(flows, (_flow, name) => own[slice]?.[name] ?? missing)),
  );
}

const registries = completeFlows({ vka: vkaFlows, vke: vkeFlows, merak: merakFlows });

/** The flows of the running edition, by slice and name. */
export const chainActionCreators = () => getRegionData(registries, appRegion) as ChainActionCreators;
