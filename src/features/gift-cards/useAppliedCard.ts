import { useState } from 'react';
import type { VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { trKeys, useTr } from '@/i18n';
import { chainActionCreators, getState, useAppDispatch, useAppSelector } from '@/store';
import { useStillHere } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import { trackGiftCardApplied, trackGiftCardError, trackGiftCardRemoved } from './analytics';
import type { GiftCardValues } from './model/giftCardRules';

const { GIFT_CARD } = trKeys;

const getAppliedAmount = () => getState().cart.data.additionalPaymentInfos?.[0]?.appliedAmount?.value ?? 0;

type CardCallbacks = { giftCardApplied: () => void; giftCardRemoved: () => void };

/**
 * Returns the gift card that pays for the bag, and functions to apply and remove one. A bag can have only one gift
 * card.
 */
export function useAppliedCard({ giftCardApplied, giftCardRemoved }: CardCallbacks) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const card = useAppSelector(({ cart }) => cart.data.additionalPaymentInfos?.[0]);
  const [refusal, setRefusal] = useState('');
  const isStillHere = useStillHere();

  const fetchCart = () => chainActionCreators().cart.fetchCart(dispatch).catch(ignore);
  const showToast = (text: string) => {
    if (isStillHere()) ToastNotification(text);
  };

  function showRefusal({ uiMessage = '' }: Partial<VellsException>) {
    setRefusal(uiMessage);
    trackGiftCardError(uiMessage);
  }

  function settleApplied() {
    setRefusal('');
    if (isStillHere()) giftCardApplied();
    const amount = getAppliedAmount();
    showToast(tr.string(GIFT_CARD.GIFT_CARD_APPLIED_TOAST, { price: tr.decimal(amount, 2) }));
    trackGiftCardApplied(amount);
  }

  /**
   * Shows the error and loads the bag again. In spite of the error, the bag may contain a gift card: the card was
   * applied and only loading the bag has failed, or another device has applied one.
   */
  async function settleRefused(error: Partial<VellsException>) {
    showRefusal(error);
    await fetchCart();
    if (getState().cart.data.additionalPaymentInfos?.length) settleApplied();
  }

  const apply = ({ giftCardNumber, giftCardPin }: GiftCardValues) =>
    chainActionCreators()
      .giftCard.applyGiftCard(dispatch, { giftCardNumber, pin: giftCardPin })
      .then(settleApplied, settleRefused);

  function remove() {
    const amount = getAppliedAmount();
    const settle = () => {
      setRefusal('');
      if (isStillHere()) giftCardRemoved();
      showToast(tr.string(GIFT_CARD.GIFT_CARD_REMOVED));
      trackGiftCardRemoved(amount);
    };
    return chainActionCreators().giftCard.removeGiftCard(dispatch).then(settle, showRefusal).then(fetchCart);
  }

  return { card, refusal, apply, remove };
}
