import type { Benefit, LoyaltyMember, PointsTransaction } from '../../src/records/europe.ts';
import type { AvailableCoupons, MemberBenefits, PreferenceQuiz } from '../../src/records/loyalty.ts';
import { requireBag } from '../cart/bags.ts';
import { calculateQuote } from '../cart/record.ts';
import { findVoucher, offers, toLocalAmount } from '../catalogue/offers.ts';
import { countryOf } from '../countries.ts';
import { type Call, type Handler, refusal } from '../http/call.ts';
import { requireFields } from '../http/fields.ts';
import { languageOf, translate } from '../languages/languages.ts';
import { coinsOf } from '../loyalty/coins.ts';
import { answerQuiz, enterRaffle, readBenefits, readQuiz } from '../loyalty/loyalty.ts';
import { earnCoins, type Member, translateCoinReason } from '../members/members.ts';
import { requireMember, requireSession } from '../members/session.ts';

/** Returns the signed-in member. The path may use any of the member's ids, but must not name another member. */
function requireSignedInMember(call: Call): Member {
  const { member } = requireSession(call, call.headers.user_token);
  const { member: name } = call.params;
  const isSelf = member && (!name || name === member.profile.loyaltyID || call.shop.members.find(name) === member);
  if (!isSelf) throw refusal('UnknownIdentifierError', `There is no member ${name}`);
  return member;
}

const readMember: Handler = (call): LoyaltyMember => {
  const member = requireSignedInMember(call);
  return { totalPoints: coinsOf(member), consumerId: member.id, createdAt: member.earnedCoins[0]?.date };
};

const changeMember: Handler = (call) => {
  const { profile } = requireSignedInMember(call);
  const { birthday } = call.body;
  if (typeof birthday === 'string') profile.dob = birthday;
  return {};
};

const listTransactions: Handler = (call): PointsTransaction[] => {
  const { earnedCoins, usedVouchers } = requireSignedInMember(call);
  const spent = usedVouchers.flatMap((voucher): PointsTransaction[] => {
    const { code = '', coins } = findVoucher(voucher) ?? {};
    const date = new Date(call.shop.clock.now()).toISOString();
    return coins
      ? [
          {
            points: -coins,
            date,
            benefit: { id: code, pointsFixed: coins, description: translateCoinReason('Voucher'), pointType: 'burn' },
          },
        ]
      : [];
  });
  return [...earnedCoins, ...spent];
};

const coinVouchers = offers.filter(({ coins }) => coins);

const listCoupons: Handler = (call): AvailableCoupons => ({
  totalPoints: coinsOf(requireMember(call)),
  loyaltyCoupons: coinVouchers.map(({ voucher = '', amount = 0, coins = 0 }) => ({
    couponId: voucher,
    value: toLocalAmount(amount, countryOf(call.params.site)) / 100,
    pointsRequired: coins,
  })),
});

const voucherRefusal = (message: string) => refusal('VoucherOperationError', message);

const applyOrRemoveCoupon: Handler = (call) => {
  const member = requireMember(call);
  const bag = requireBag(call);
  const coupon = coinVouchers.find(({ voucher }) => voucher === call.query.get('voucherCode'));
  if (!coupon) throw voucherRefusal('coupon.invalid.code.provided');
  if (call.params.action === 'remove') {
    if (!bag.vouchers.includes(coupon)) throw voucherRefusal('coupon.invalid.code.provided');
    bag.vouchers = bag.vouchers.filter((voucher) => voucher !== coupon);
    return {};
  }
  if (call.params.action !== 'apply') throw refusal('ValidationError', 'A coupon is applied or removed');
  if (bag.vouchers.some(({ coins }) => coins)) throw voucherRefusal('coupon.not.applied.stacking');
  const appliedOffers = calculateQuote({ ...bag, vouchers: [...bag.vouchers, coupon] }, call.shop).applied;
  if (coinsOf(member) < (coupon.coins ?? 0) || !appliedOffers.some(({ offer }) => offer === coupon)) {
    throw voucherRefusal('coupon.not.applied.removed');
  }
  bag.vouchers.push(coupon);
  return {};
};

const listVouchers: Handler = (call): Benefit[] => {
  requireMember(call);
  const country = countryOf(`vell${/country:(\w\w)/.exec(call.query.get('q') ?? '')?.[1] ?? 'GB'}Site`);
  return coinVouchers.map(({ code, voucher, amount = 0, coins = 0 }) => ({
    id: code,
    endDate: '2099-12-31T23:59:59.000Z',
    pointConversion: { pointsValue: coins, monetaryValue: toLocalAmount(amount, country) / 100 },
    xstorePromoId: voucher,
    minimumSpend: toLocalAmount(5000, country) / 100,
  }));
};

const coinsPerVisit = 100;

/** Members earn coins for a visit once a day in each store. */
const checkIn: Handler = (call) => {
  const member = requireMember(call);
  requireFields(call.body, ['storeCode']);
  const now = call.shop.clock.now();
  const id = `visit-${call.body.storeCode}-${new Date(now).toISOString().slice(0, 10)}`;
  if (member.earnedCoins.some(({ benefit }) => benefit.id === id))
    throw refusal('ValidationError', 'One visit a day counts');
  earnCoins(member, id, coinsPerVisit, now, 'Visit');
  return { points: coinsPerVisit };
};

const raffleBenefit = (origin: string, language?: string): MemberBenefits['benefits'][number] => {
  const picture = `${origin}/pictures/editorials/gold-loop.jpg`;
  return {
    benefitDetails: { benefitId: 'raffle-black-trucker', category: 'RAFFLE', promoGroupId: '' },
    bannerContent: {
      title: translate('Win the black trucker', language),
      eyebrow: translate('Raffle', language),
      headline: translate('The black trucker, signed', language),
      copy: translate('One of twelve, sewn by the people who draw our patterns.', language),
      benefit_name: 'raffle-black-trucker',
      modal_content: '',
      image_aem: { imageBaseUrl: `${picture}?` },
      image: { url: picture },
      cta_links: [],
      shared_content: {
        raffle_content: [
          {
            step_1_entry: {
              headline_text: translate('Take part', language),
              legal_text: translate('One entry for each member. The draw is on the first of next month.', language),
              button_text: translate('Enter now', language),
            },
            step_2_question: [
              {
                headline_text: translate('One question first', language),
                question_text: translate('How many buttons close a trucker jacket?', language),
                answer_text: ['Five', 'Six', 'Seven'].map((text) => translate(text, language)),
                correct_answer: '2',
                button_text: translate('Submit', language),
              },
            ],
            confirmation: {
              headline_text: translate('Good luck', language),
              confirmation_copy: translate('We write to you if you have won.', language),
            },
          },
        ],
      },
    },
  };
};

const listBenefits: Handler = (call): MemberBenefits => ({
  benefits: [
    ...(readBenefits(call) as MemberBenefits).benefits,
    raffleBenefit(call.shop.origin, languageOf(call.query)),
  ],
});

/**
 * The quiz that Europe's app shows after a registration. It has the same questions as the American quiz, but another
 * id.
 */
const readOptionalQuiz: Handler = async (call): Promise<PreferenceQuiz> => ({
  ...((await readQuiz(call)) as PreferenceQuiz),
  quiz_id: 'eu_onboarding_quiz',
});

export const loyaltyProgrammeRoutes = {
  'GET /benefit/search': listVouchers,
  'GET /member': readMember,
  'GET /member/:member': readMember,
  'PUT /member/:member': changeMember,
  'GET /member/:member/transactions': listTransactions,
  'GET /member/:member/quiz/eu_onboarding_quiz': readOptionalQuiz,
  'PATCH /member/:member/quiz': answerQuiz,
  'GET /:site/loyalty-coupons': listCoupons,
  'GET /loyalty-vka/userBenefits': listBenefits,
  'POST /loyalty-vka/sweepstakes/entries': enterRaffle,
};
export const couponRoutes = { 'POST /users/:user/carts/:cart/loyalty/voucher/:action': applyOrRemoveCoupon };
export const pointsRoutes = { 'POST /api/loyalty/points': checkIn };
