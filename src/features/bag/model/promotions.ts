import sortBy from 'lodash/sortBy';
import uniqBy from 'lodash/uniqBy';
import { getLoyaltyVouchers } from '@/commerce/vouchers';
import type { CarouselPromotion } from '@/data/promotions';
import { edition } from '@/env';
import type { AppliedPromotion, AppliedVoucher, Promotion } from '@/records/cart';

/** A promotion that the shopper can apply or remove with a tap. */
export type PromotionCard = Pick<Promotion, 'code' | 'title'> &
  Pick<CarouselPromotion, 'promoCouponCode' | 'voucherCode' | 'shortDescription' | 'priority'> & {
    isSelected: boolean;
  };

type PromotionData = {
  /** The shop's promotions, including those that get no card. */
  offered: CarouselPromotion[];
  /** Promotions from codes that were entered since the page was opened, newest first. */
  entered: AppliedPromotion[];
  applied: AppliedPromotion[];
  vouchers?: AppliedVoucher[];
};

export const getCouponCode = ({
  voucherCode,
  promoCouponCode,
}: Pick<PromotionCard, 'voucherCode' | 'promoCouponCode'>) => voucherCode || promoCouponCode || '';

const getLoyaltyVoucherCodes = (vouchers?: AppliedVoucher[]) =>
  getLoyaltyVouchers(vouchers).map(({ voucherCode }) => voucherCode);

/**
 * Finds promotions that the shopper has applied by typing a code, and that the promotion carousel does not show yet.
 * The carousel then gets a card for each, so that the shopper can remove them with a tap and, except in India, apply
 * them again.
 */
export function findNewlyEnteredPromotions({ offered, entered, applied, vouchers }: PromotionData): AppliedPromotion[] {
  const onCards = offered.filter(({ showInCartPromoCarousel }) => showInCartPromoCarousel);
  const codesOnCards = [...onCards, ...entered.map(({ promotion }) => promotion)].map(({ code }) => code);
  return applied.filter(
    ({ promotion, voucherCodes }) =>
      promotion?.code &&
      voucherCodes?.[0] &&
      !getLoyaltyVoucherCodes(vouchers).includes(voucherCodes[0]) &&
      !codesOnCards.includes(promotion.code),
  );
}

const isApplied = ({ code, promoCouponCode }: CarouselPromotion, applied: AppliedPromotion[]) =>
  applied.some(
    ({ promotion, voucherCodes }) =>
      promotion?.code === code || Boolean(promoCouponCode && voucherCodes?.[0]?.includes(promoCouponCode)),
  );

/**
 * If several promotions have the same coupon, keeps the one with the highest priority, in the position of the first.
 */
function keepOnePerCoupon(promotions: CarouselPromotion[]) {
  const byCoupon = new Map<string, CarouselPromotion>();
  for (const promotion of promotions) {
    const key = promotion.promoCouponCode || promotion.voucherCode || '';
    const best = byCoupon.get(key);
    if (!best || (promotion.priority ?? 0) > (best.priority ?? 0)) byCoupon.set(key, promotion);
  }
  return [...byCoupon.values()];
}

export function createPromotionCards({ offered, entered, applied, vouchers }: PromotionData): PromotionCard[] {
  const fromCodes = entered
    .filter(({ voucherCodes }) => voucherCodes[0] && !getLoyaltyVoucherCodes(vouchers).includes(voucherCodes[0]))
    .map(({ promotion, voucherCodes }) => ({ ...promotion, voucherCode: voucherCodes[0] }));
  const onCards = offered.filter((offer) => offer.showInCartPromoCarousel && offer.promoCouponCode);
  // In India, an entered code has a card only while it is applied. Without the card, the shopper could not remove the
  // code.
  const needsCardToRemove = ({ code, voucherCode = '' }: CarouselPromotion) =>
    applied.some(({ promotion }) => promotion?.code === code) &&
    !onCards.some(({ promoCouponCode = '' }) => voucherCode.includes(promoCouponCode));
  const all = edition().displayPromoUtilities
    ? [...fromCodes.filter(needsCardToRemove), ...onCards]
    : keepOnePerCoupon([...fromCodes, ...onCards]);
  const cards = uniqBy(
    all.filter(({ code }) => code),
    'code',
  ).map((promotion) => ({ ...promotion, isSelected: isApplied(promotion, applied) }));
  return sortBy(cards, ({ isSelected }) => !isSelected);
}
