import { createAndLogVellsError } from '@/core/errors';
import { enterEnvironment } from '@/env/testing';
import type { AppliedPromotion, AppliedVoucher } from '@/records/cart';
import { isNotApplicable } from '../offers/CodeForm';
import { getDiscountPromotions } from '../parts/AppliedPromotions';
import { createPromotionCards, findNewlyEnteredPromotions } from './promotions';

afterEach(() => enterEnvironment('vka_local'));

const createPromotion = (code: string, more: object = {}) => ({
  code,
  title: code,
  description: '',
  shippingOnly: false,
  showInCartPromoCarousel: true,
  promoCouponCode: code.toUpperCase(),
  ...more,
});
const createAppliedPromotion = (code: string, voucher?: string, more: object = {}): AppliedPromotion => ({
  promotion: createPromotion(code, { showInCartPromoCarousel: false, promoCouponCode: undefined, ...more }),
  description: '',
  voucherCodes: voucher ? [voucher] : [],
  consumedEntries: [],
});
const coinVoucher = { voucherType: 'LOYALTY', voucherCode: 'COINS5', code: 'COINS5' } as AppliedVoucher;
const describeCards = (cards: ReturnType<typeof createPromotionCards>) =>
  cards.map(({ code, isSelected }) => code + (isSelected ? '!' : ''));

test('selected promotion cards come first; if two have the same coupon, only the one with the higher priority is shown', () => {
  const offered = [
    createPromotion('a'),
    createPromotion('b', { promoCouponCode: 'X', priority: 1 }),
    createPromotion('c', { promoCouponCode: 'X', priority: 3 }),
    createPromotion('d'),
    createPromotion('hidden', { showInCartPromoCarousel: false }),
    createPromotion('free', { promoCouponCode: '' }),
  ];
  expect(
    describeCards(createPromotionCards({ offered, entered: [], applied: [createAppliedPromotion('d', 'D')] })),
  ).toEqual(['d!', 'a', 'c']);
});

test('the promotion of an entered code gets a card, and the card stays when the code is removed, except in India', () => {
  const offered = [createPromotion('a')];
  const promotionData = {
    offered,
    applied: [createAppliedPromotion('typed', 'TYPED'), createAppliedPromotion('coins', 'COINS5')],
    vouchers: [coinVoucher],
  };
  const entered = findNewlyEnteredPromotions({ ...promotionData, entered: [] });
  expect(entered.map((applied) => applied.promotion.code)).toEqual(['typed']);
  expect(findNewlyEnteredPromotions({ ...promotionData, entered })).toEqual([]);
  expect(describeCards(createPromotionCards({ ...promotionData, entered }))).toEqual(['typed!', 'a']);
  expect(describeCards(createPromotionCards({ ...promotionData, entered, applied: [] }))).toEqual(['typed', 'a']);
  enterEnvironment('merak_local');
  expect(describeCards(createPromotionCards({ ...promotionData, entered }))).toEqual(['typed!', 'a']);
  expect(describeCards(createPromotionCards({ ...promotionData, entered, applied: [] }))).toEqual(['a']);
});

test('the promotions that are listed below the discount include neither coin vouchers nor shipping promotions', () => {
  const names = getDiscountPromotions({
    appliedOrderPromotions: [
      createAppliedPromotion('order'),
      createAppliedPromotion('coins', 'COINS5'),
      createAppliedPromotion('ship', 'S', { shippingOnly: true }),
    ],
    appliedProductPromotions: [createAppliedPromotion('product')],
    appliedVouchers: [coinVoucher],
  }).map(({ code }) => code);
  expect(names).toEqual(['product', 'order']);
});

test('India: every refused code counts as not applicable, but a failed connection is no refusal', () => {
  enterEnvironment('merak_local');
  const isRefused = (errorType: 'InvalidPromoCode' | 'NetworkError' | 'OutcomeUnknown') =>
    isNotApplicable(createAndLogVellsError({ errorType }));
  expect([isRefused('InvalidPromoCode'), isRefused('NetworkError'), isRefused('OutcomeUnknown')]).toEqual([
    true,
    false,
    false,
  ]);
});
