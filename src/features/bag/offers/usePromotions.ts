import uniqBy from 'lodash/uniqBy';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { displacedCodes, filterVoucherID, getAutoAppliedPromotions } from '@/commerce/vouchers';
import type { VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { trKeys, useTr } from '@/i18n';
import type { AppliedPromotion, Cart } from '@/records/cart';
import { chainActionCreators, getState, useAppDispatch, useAppSelector } from '@/store';
import { useStillHere } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import type { Bag } from '../model/bag';
import { type Card, cardsOf, couponOf, enteredNow } from '../model/promotions';
import { trackPromotionClicked, trackPromotionError, trackPromotionRemoved } from './analytics';
import { isNotApplicable, requireApplied } from './CodeForm';
import { useReadAgain } from './useReadAgain';

export type Message = { kind: 'positive' | 'negative' | 'neutral'; text: string };

const { Bag: texts, Error: errors } = trKeys;
const cartNow = () => getState().cart.data;
/** Includes the title, so that a promotion is announced again if its text changes, for example in another language. */
const newsOf = ({ code, title }: Record<'code' | 'title', string>) => `${code} ${title}`;

/** All promotions that the shop has applied by itself, and all codes of the bag. */
function givenIn({ appliedOrderPromotions, appliedProductPromotions, appliedVouchers = [] }: Partial<Cart>) {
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
  const [messages, setMessages] = useState<Message[]>([]);
  const [entered, setEntered] = useState<AppliedPromotion[]>([]);
  const told = useRef<string[]>([]);

  const applied = [...(cart.appliedOrderPromotions ?? []), ...(cart.appliedProductPromotions ?? [])];
  const known = { offered, entered, applied, vouchers: cart.appliedVouchers };
  const fresh = enteredNow(known);
  if (fresh.length > 0) setEntered([...fresh, ...entered]);

  async function load() {
    await chainActionCreators().promoCarousel.fetchPromoCarousel(dispatch).catch(ignore);
    setIsLoading(false);
  }
  const begin = useEffectEvent(load);
  const locale = tr.currentLocale();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the shop sends the texts in the language of the app
  useEffect(() => void begin(), [locale]);
  useReadAgain(({ promoCarousel }) => promoCarousel.requests.fetchPromoCarousel.error, load);

  const say = (kind: Message['kind'], text: string): Message => ({ kind, text });
  const appliedText = (promo: string) => tr.string(texts.PROMO_APPLIED_CODE_INCLUDED_SHORT, { promo });

  const given = givenIn(cart).map(newsOf);
  const tellGiven = useEffectEvent(() => {
    if (given.join() === told.current.join()) return;
    const news = givenIn(cart).filter((one) => !told.current.includes(newsOf(one)));
    told.current = given;
    for (const { code, title } of news) trackPromotionClicked(code, title, 'auto');
    setMessages(news.map(({ code, title }) => say('positive', title || appliedText(code))));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when the shop applies promotions by itself
  useEffect(() => {
    if (!isChanging) tellGiven();
  }, [isChanging, given.join()]);

  /** Runs a change that the shopper has asked for. Its messages replace all others. */
  async function change(run: () => Promise<Message[]>) {
    setIsChanging(true);
    setMessages([]);
    await run()
      .then(setMessages)
      .finally(() => {
        told.current = givenIn(cartNow()).map(newsOf);
        setIsChanging(false);
      });
  }

  async function add(voucherId: string) {
    const before = cartNow().appliedVouchers;
    const now = requireApplied(voucherId, await chainActionCreators().cart.addVoucher(dispatch, { voucherId }));
    ToastNotification(appliedText(voucherId));
    return displacedCodes(now.appliedVouchers, before).map((promo) =>
      say('neutral', tr.string(texts.PROMO_REMOVED_ONLY_ONE, { promo })),
    );
  }

  async function remove(card: Card) {
    const voucherId = filterVoucherID(card, cartNow().appliedVouchers);
    await chainActionCreators().cart.removeVoucher(dispatch, { voucherId });
    trackPromotionRemoved(couponOf(card), card.title);
    ToastNotification(tr.string(texts.PROMO_REMOVED_CODE_INCLUDED_SHORT, { promo: couponOf(card) }));
    return [];
  }

  const textOf = (error: unknown) =>
    (error as Partial<VellsException>).uiMessage || tr.string(errors.AN_ERROR_OCCURRED);

  async function press(card: Card) {
    if (isChanging) return;
    const run = async () => {
      if (card.isSelected) return remove(card);
      const displaced = await add(couponOf(card));
      trackPromotionClicked(couponOf(card), card.title, 'selected');
      return displaced;
    };
    await change(run).catch((error) => {
      trackPromotionError(textOf(error));
      const text = isNotApplicable(error) ? tr.string(errors.PROMO_NOT_APPLICABLE) : textOf(error);
      if (isStillHere()) setMessages([say('negative', text)]);
      else ToastNotification(text, 'negative');
    });
  }

  /** Rejects with the reason, which the code field shows. */
  async function enter(code: string) {
    await change(async () => {
      const displaced = await add(code);
      const found = cartNow().appliedOrderPromotions?.find(({ voucherCodes }) => voucherCodes?.includes(code));
      trackPromotionClicked(code, found?.promotion.title ?? '', 'input');
      return displaced;
    }).catch((error) => {
      trackPromotionError(textOf(error));
      throw error;
    });
  }

  return { offered, cards: cardsOf(known), messages, isLoading, isChanging, press, enter };
}
