import uniqBy from 'lodash/uniqBy';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { filterVoucherID, getAutoAppliedPromotions, getReplacedCodes } from '@/commerce/vouchers';
import type { VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { trKeys, useTr } from '@/i18n';
import type { AppliedPromotion, Cart } from '@/records/cart';
import { chainActionCreators, getState, useAppDispatch, useAppSelector } from '@/store';
import { useStillHere } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import type { Bag } from '../model/bag';
import {
  createPromotionCards,
  findNewlyEnteredPromotions,
  getCouponCode,
  type PromotionCard,
} from '../model/promotions';
import { trackPromotionClicked, trackPromotionError, trackPromotionRemoved } from './analytics';
import { isNotApplicable, requireAppliedCode } from './CodeForm';
import { useRetryWhenBagIsRead } from './useRetryWhenBagIsRead';

export type PromotionMessage = { kind: 'positive' | 'negative' | 'neutral'; text: string };

const { Bag: texts, Error: errors } = trKeys;
const getCart = () => getState().cart.data;
/** Includes the title, so that a promotion is announced again if its text changes, for example in another language. */
const getAnnouncementKey = ({ code, title }: Record<'code' | 'title', string>) => `${code} ${title}`;

/** The promotions that the shop has applied by itself, except those for shipping, and all vouchers in the bag. */
function getPromotionsToAnnounce({
  appliedOrderPromotions,
  appliedProductPromotions,
  appliedVouchers = [],
}: Partial<Cart>) {
  const vouchers = uniqBy(appliedVouchers, (voucher) => voucher.coupon_item_id || voucher.voucherCode);
  return [
    ...getAutoAppliedPromotions(appliedOrderPromotions, appliedProductPromotions),
    ...vouchers.filter(({ code }) => code).map(({ code }) => ({ code, title: '' })),
  ];
}

/** The promotion cards of the bag, and messages about what has just changed. Only one change runs at a time. */
export function usePromotions(cart: Bag['cart']) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const isStillHere = useStillHere();
  const offered = useAppSelector(({ promoCarousel }) => promoCarousel.data.promotions);
  const [isLoading, setIsLoading] = useState(true);
  const [isChanging, setIsChanging] = useState(false);
  const [messages, setMessages] = useState<PromotionMessage[]>([]);
  const [entered, setEntered] = useState<AppliedPromotion[]>([]);
  const announcedKeys = useRef<string[]>([]);

  const applied = [...(cart.appliedOrderPromotions ?? []), ...(cart.appliedProductPromotions ?? [])];
  const promotionData = { offered, entered, applied, vouchers: cart.appliedVouchers };
  const newlyEntered = findNewlyEnteredPromotions(promotionData);
  if (newlyEntered.length > 0) setEntered([...newlyEntered, ...entered]);

  async function load() {
    await chainActionCreators().promoCarousel.fetchPromoCarousel(dispatch).catch(ignore);
    setIsLoading(false);
  }
  const loadInEffect = useEffectEvent(load);
  const locale = tr.currentLocale();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the shop sends the texts in the language of the app
  useEffect(() => void loadInEffect(), [locale]);
  useRetryWhenBagIsRead(({ promoCarousel }) => promoCarousel.requests.fetchPromoCarousel.error, load);

  const createMessage = (kind: PromotionMessage['kind'], text: string): PromotionMessage => ({ kind, text });
  const appliedText = (promo: string) => tr.string(texts.PROMO_APPLIED_CODE_INCLUDED_SHORT, { promo });

  const currentKeys = getPromotionsToAnnounce(cart).map(getAnnouncementKey);
  const announcePromotions = useEffectEvent(() => {
    if (currentKeys.join() === announcedKeys.current.join()) return;
    const newPromotions = getPromotionsToAnnounce(cart).filter(
      (promotion) => !announcedKeys.current.includes(getAnnouncementKey(promotion)),
    );
    announcedKeys.current = currentKeys;
    for (const { code, title } of newPromotions) trackPromotionClicked(code, title, 'auto');
    setMessages(newPromotions.map(({ code, title }) => createMessage('positive', title || appliedText(code))));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when the shop applies promotions by itself
  useEffect(() => {
    if (!isChanging) announcePromotions();
  }, [isChanging, currentKeys.join()]);

  /** Runs a change that the shopper has asked for. The messages about this change replace all older messages. */
  async function change(run: () => Promise<PromotionMessage[]>) {
    setIsChanging(true);
    setMessages([]);
    await run()
      .then(setMessages)
      .finally(() => {
        announcedKeys.current = getPromotionsToAnnounce(getCart()).map(getAnnouncementKey);
        setIsChanging(false);
      });
  }

  async function add(voucherId: string) {
    const before = getCart().appliedVouchers;
    const now = requireAppliedCode(voucherId, await chainActionCreators().cart.addVoucher(dispatch, { voucherId }));
    ToastNotification(appliedText(voucherId));
    return getReplacedCodes(now.appliedVouchers, before).map((promo) =>
      createMessage('neutral', tr.string(texts.PROMO_REMOVED_ONLY_ONE, { promo })),
    );
  }

  async function remove(card: PromotionCard) {
    const voucherId = filterVoucherID(card, getCart().appliedVouchers);
    await chainActionCreators().cart.removeVoucher(dispatch, { voucherId });
    trackPromotionRemoved(getCouponCode(card), card.title);
    ToastNotification(tr.string(texts.PROMO_REMOVED_CODE_INCLUDED_SHORT, { promo: getCouponCode(card) }));
    return [];
  }

  const getErrorText = (error: unknown) =>
    (error as Partial<VellsException>).uiMessage || tr.string(errors.AN_ERROR_OCCURRED);

  async function press(card: PromotionCard) {
    if (isChanging) return;
    const run = async () => {
      if (card.isSelected) return remove(card);
      const displaced = await add(getCouponCode(card));
      trackPromotionClicked(getCouponCode(card), card.title, 'selected');
      return displaced;
    };
    await change(run).catch((error) => {
      trackPromotionError(getErrorText(error));
      const text = isNotApplicable(error) ? tr.string(errors.PROMO_NOT_APPLICABLE) : getErrorText(error);
      if (isStillHere()) setMessages([createMessage('negative', text)]);
      else ToastNotification(text, 'negative');
    });
  }

  /**
   * Applies a promo code that the shopper has typed. Rejects if the shop refuses it, and the form then shows the
   * reason.
   */
  async function enter(code: string) {
    await change(async () => {
      const displaced = await add(code);
      const appliedPromotion = getCart().appliedOrderPromotions?.find(({ voucherCodes }) =>
        voucherCodes?.includes(code),
      );
      trackPromotionClicked(code, appliedPromotion?.promotion.title ?? '', 'input');
      return displaced;
    }).catch((error) => {
      trackPromotionError(getErrorText(error));
      throw error;
    });
  }

  return { offered, cards: createPromotionCards(promotionData), messages, isLoading, isChanging, press, enter };
}
