import { useEffect, useEffectEvent, useRef } from 'react';
import { useWindowDimensions, View } from '@/platform/ui';
import { actionCreators, requestResult, useAppDispatch, useAppSelector } from '@/store';
import type { ShownError } from '@/ui/controls';
import { useUnsavedChanges } from '@/ui/popups';
import { WebViewWithActivity } from '@/ui/web';
import { getPaypalPageUrl, handlePaypalAnswer, readPaypalAnswer } from '../vka/paypal';
import { PaymentError } from './PaymentError';

/** PayPal's pages close after this time, even if the shopper has not finished there. */
const pageTimeout = 15 * 60_000;

type Props = {
  /** The payment started in the bag, so PayPal provides the delivery address. */
  isExpress?: boolean;
  onGoToOverview: () => void;
  setPaypalError: (error: unknown) => void;
};

/** Shows PayPal's pages until the shopper has approved the payment or cancelled it. */
export function PaypalWebviewContainer({ isExpress = false, onGoToOverview, setPaypalError }: Props) {
  const dispatch = useAppDispatch();
  const { height } = useWindowDimensions();
  const token = useAppSelector(({ cart }) => cart.paypalToken);
  const error = useAppSelector((state) => requestResult(state, 'cart', 'startPaypalFlow')?.error);
  const isAnswered = useRef(false);
  const isHere = useRef(true);
  const giveUp = useEffectEvent(onGoToOverview);
  // The app cannot know whether the shopper has typed something on the page, so a tap beside the popup never closes it.
  useUnsavedChanges(true);
  useEffect(() => {
    isHere.current = true;
    const timer = setTimeout(() => giveUp(), pageTimeout);
    return () => {
      isHere.current = false;
      clearTimeout(timer);
    };
  }, []);

  function handleUrl({ url }: { url: string }) {
    const answer = readPaypalAnswer(url);
    // The web view may report the same URL more than once.
    if (!answer || isAnswered.current) return;
    isAnswered.current = true;
    handlePaypalAnswer(dispatch, answer, isExpress).then(
      (mode) => {
        if (!isHere.current) return;
        actionCreators.cart.selectPaymentMode(dispatch, mode);
        if (answer !== 'cancelled') actionCreators.cart.setPaypalExpress(dispatch, isExpress);
        onGoToOverview();
      },
      (reason) => isHere.current && setPaypalError(reason),
    );
  }

  if (error || !token) return <PaymentError error={error as ShownError | undefined} onBack={onGoToOverview} />;
  return (
    <View style={{ height: height * 0.6, flexShrink: 1 }}>
      <WebViewWithActivity url={getPaypalPageUrl(token)} onNavStateChange={handleUrl} />
    </View>
  );
}
