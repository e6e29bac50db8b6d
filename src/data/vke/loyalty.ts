import dayjs from 'dayjs';
import { getLoyaltyVouchers } from '@/commerce/vouchers';
import type { VellsClient } from '@/core/client';
import { User } from '@/core/user';
import type { BarcodePictures, Benefit, LoyaltyMember, PointsTransaction } from '@/records/europe';
import type { AvailableCoupons, MemberBenefits } from '@/records/loyalty';
import { fetchCartOrThrow } from '../cart';
import { combineFactories, getErrors, operation, path, userHeaders } from '../operation';

/** The URL of the loyalty programme, in which members earn and spend coins. */
const getProgrammeUrl = ({ apiConfig }: VellsClient) => apiConfig.goldLoopGlobalVellsApiLoyaltyBaseUrl;
const loyaltySystem = 'goldloop';
const allowedStatuses = [200];

const FetchGoldLoopVoucherListFactory = operation<[], Benefit[]>({
  method: 'get',
  expects: 'list',
  url: (client) => {
    const now = dayjs().format('YYYY-MM-DD HH:mm:ss');
    const period = encodeURIComponent(`startDate<${now},endDate>${now}`);
    const query = `status:active,benefitCategory:voucher,${period},country:${client.getAppCountry()}`;
    return `${getProgrammeUrl(client)}/benefit/search?q=${query}`;
  },
  headers: userHeaders,
  allowedStatuses,
});

const fetchGoldLoopTransactionsFactory = operation<[filter?: { points?: unknown }], PointsTransaction[]>({
  method: 'get',
  expects: 'list',
  url: (client) => getProgrammeUrl(client) + path`/member/${User.getHybrisId()}/transactions`,
  query: (_client, { points } = {}) => ({ idType: 'hybrisId', q: points ? 'points>0' : '' }),
  headers: userHeaders,
  allowedStatuses,
  hasErrors: getErrors,
});

/** Reports a visit to a store, or another event that earns coins, to the loyalty programme. */
const pushPointsFactory = operation<[event: object], unknown>({
  method: 'post',
  expects: 'anything',
  url: ({ apiConfig }) => `${apiConfig.vellsApiBaseUrl}/api/loyalty/points`,
  headers: userHeaders,
  body: (_client, event) => event,
  allowedStatuses,
});

const fetchLoyaltyCouponsFactory = operation<[], AvailableCoupons>({
  method: 'get',
  url: (client) => `${client.getGoldLoopGlobalLoyaltyBaseUrl()}/loyalty-coupons`,
  query: () => ({ fields: 'FULL', loyaltySystem, hybrisId: User.getHybrisId() }),
  headers: userHeaders,
  allowedStatuses,
  hasKeys: ['totalPoints'],
  lists: ['loyaltyCoupons'],
  hasErrors: getErrors,
  read: (reply) => ({ ...reply, totalPoints: reply.totalPoints ?? 0 }),
  reloginOnUnauthorized: false,
});

export const VoucherAction = { APPLY: 'apply', REMOVE: 'remove' } as const;
export type VoucherChange = {
  cartId: string;
  action: (typeof VoucherAction)[keyof typeof VoucherAction];
  /** The id of a coupon. */
  voucherCode: string;
};

const updateLoyaltyVoucherForCartFactory = operation<[change: VoucherChange], unknown>({
  method: 'post',
  expects: 'anything',
  url: (client, { cartId, action }) =>
    client.getLoyaltyBaseUrl() + path`/users/${client.getUserRequestPath()}/carts/${cartId}/loyalty/voucher/${action}`,
  query: (_client, { voucherCode }) => ({ refreshCart: false, voucherCode, loyaltySystem }),
  recoverLostAnswer: async (client, { action, voucherCode }) => {
    const applied = getLoyaltyVouchers((await fetchCartOrThrow(client)).appliedVouchers);
    return applied.some((voucher) => voucher.voucherCode === voucherCode) === (action === VoucherAction.APPLY);
  },
  headers: userHeaders,
  allowedStatuses,
  hasErrors: getErrors,
  reloginOnUnauthorized: false,
});

export const loyaltyDataSourceFactory = combineFactories({
  FetchGoldLoopVoucherList: FetchGoldLoopVoucherListFactory,
  fetchGoldLoopTransactions: fetchGoldLoopTransactionsFactory,
  checkIn: pushPointsFactory,
  pushPoints: pushPointsFactory,
  fetchLoyaltyCoupons: fetchLoyaltyCouponsFactory,
  updateLoyaltyVoucherForCart: updateLoyaltyVoucherForCartFactory,
});

const memberIdGetters: Record<string, () => string | undefined> = {
  email: User.getEmail,
  crm_id: User.getLoyaltyId,
  hybrisId: User.getHybrisId,
};

const fetchMemberDetailsApiFactory = operation<[by: { idType: string }], LoyaltyMember>({
  method: 'get',
  url: (client, { idType }) => {
    const id = memberIdGetters[idType]?.();
    return `${getProgrammeUrl(client)}/member${id ? path`/${id}` : ''}`;
  },
  query: (_client, { idType }) => ({ idType }),
  headers: (client) => client.publicLoyaltyRequestHeaders(),
  hasKeys: ['totalPoints'],
  reloginOnUnauthorized: false,
});

export const memberDataSourceFactory = combineFactories({ fetchMemberDetailsApiFactory });

const fetchBenefitsFactory = operation<[], MemberBenefits>({
  method: 'get',
  url: ({ apiConfig, getGlobalGoldLoopLoyaltySystem }) =>
    getGlobalGoldLoopLoyaltySystem()
      ? apiConfig.userBenefit
      : `${apiConfig.vkaLoyaltyBaseUrl}/loyalty-vka/userBenefits`,
  query: (client) => ({
    hybrisUserId: User.getCustomerId(),
    email: User.user?.uid,
    pageType: 'Account',
    source: 'VMA',
    loyaltySystem,
    lang: client.getLanguageCode(),
    pageId: `${client.getAppCountry()}_App_LoyaltyCustomerPage`,
  }),
  headers: userHeaders,
  allowedStatuses,
});

export const benefitsDataSourceFactory = combineFactories({ fetchBenefits: fetchBenefitsFactory });

/** With mode "EAN8", the service draws a barcode. Without a mode, it draws a QR code. */
export type CodeToDraw = { mode?: 'EAN8'; value: string[] };

/** Fetches an image of the code that a member shows at the till. */
const postQRCodeApiFactory = operation<[code: CodeToDraw], BarcodePictures>({
  method: 'post',
  url: ({ apiConfig }) => apiConfig.qrCodeUrl,
  headers: async (client) => ({ user_token: client.getHybrisAccessToken() }),
  body: (_client, code) => code,
  allowedStatuses,
  hasKeys: ['response'],
});

export const profileDataSourceFactory = combineFactories({ postQRCodeApiFactory });

/** `balance` is the number of coins before the entry, if known. */
type RaffleEntry = { benefitName: string; answer: string; balance?: number };

export const raffleEntrySweepstakesFactory = operation<[entry: RaffleEntry], unknown>({
  method: 'post',
  expects: 'anything',
  url: (client) => `${getProgrammeUrl(client)}/loyalty-vka/sweepstakes/entries`,
  query: (_client, { answer }) => ({ loyaltySystem, answer }),
  headers: userHeaders,
  body: (client, { benefitName }) => ({
    sweepstake_id: benefitName,
    email: User.getEmail(),
    source: 'registration',
    country: client.getAppCountry(),
    language: client.getLanguageCode(),
  }),
  allowedStatuses,
  // After a lost answer, a lower coin balance than before means that the member has paid for the entry.
  recoverLostAnswer: async (client, { benefitName, balance = 0 }) => {
    const { totalPoints } = await fetchMemberDetailsApiFactory(client)({ idType: 'hybrisId' });
    return totalPoints < balance && [{ [benefitName]: 'SUCCESS' }];
  },
});
