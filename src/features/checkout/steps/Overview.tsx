import { useRef } from 'react';
import { trKeys, useTr } from '@/i18n';
import { type ScrollViewInstance, StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { ErrorLabel, ErrorLabelRedux, Ruler } from '@/ui/controls';
import { PopupStep } from '@/ui/popups';
import { CheckoutStyles } from '@/ui/styles';
import { checkoutEdition } from '../editions';
import type { OverviewRow } from '../editions/types';
import type { CheckoutPage, StepProps } from '../page/types';
import { getPaymentHandler } from '../payments/types';
import { OrderButton } from './OrderButton';
import { CheckoutRow } from './rows';

const testIds = automation.id.Checkout;
const buttonTestIds = {
  apple: testIds.OrderWithButton,
  googlePay: testIds.BuyWithButton,
  other: testIds.PlaceOrderButton,
};

/** The last error, and a warning that the shopper must read before ordering. */
function ErrorsAndWarnings({ page: { checkout, isBusy, refusal } }: { page: CheckoutPage }) {
  const tr = useTr();
  const { payments, findWarning } = checkoutEdition();
  const reservesItself = getPaymentHandler(payments, checkout.paymentMode).reservesItself ?? false;
  // A wallet provides another address.
  const isOutOfReach = checkout.isOutOfReach && !reservesItself && !isBusy;
  const warning = isOutOfReach ? trKeys.Checkout.INELIGIBLE_FOR_DELIVERY_SELECT_OTHER : findWarning?.(checkout);
  return (
    <>
      {refusal ? (
        <ErrorLabel error={{ uiMessage: refusal }} />
      ) : (
        <>
          <ErrorLabelRedux storeKey="cart" request="fetchCart" />
          <ErrorLabelRedux storeKey="cart" request="setShippingAddress" />
          <ErrorLabelRedux storeKey="cart" request="setBillingAddress" />
          <ErrorLabelRedux storeKey="cart" request="setSavedPaymentInfo" />
          {!reservesItself && <ErrorLabel error={checkout.reservationFailure ?? checkout.deliveryModeFailure} />}
        </>
      )}
      {warning && <ErrorLabel error={{ uiMessage: tr.string(warning) }} />}
    </>
  );
}

/** The choices of the shopper, one in each row, and the order button. */
export function CheckoutOverview({ page }: StepProps<'overview'>) {
  const tr = useTr();
  const { applePayTitle, rows } = checkoutEdition();
  const { checkout, hasFailed, isBusy, hasTriedToOrder } = page;
  const isWaiting = hasFailed || isBusy;
  const all = rows(checkout);
  const scroller = useRef<ScrollViewInstance>(null);
  const incompleteRows = all.filter(({ disabled, missing }) => hasTriedToOrder && missing && !disabled);
  const drawRow = (row: OverviewRow) => (
    <View
      key={row.name}
      // On a small phone, the row with the missing choice may be out of view, so the page scrolls to it.
      onLayout={({ nativeEvent: { layout } }) => {
        if (row === incompleteRows[0]) scroller.current?.scrollTo({ y: layout.y, animated: true });
      }}
    >
      {row.missing && incompleteRows.includes(row) && (
        <Text role="alert" style={styles.missing}>
          {tr.string(row.missing)}
        </Text>
      )}
      <CheckoutRow name={row.name} page={page} disabled={row.disabled || isWaiting} />
      <Ruler />
    </View>
  );
  // The summary row shows the total, so it stays in view below the other rows. In India, a notice comes after it. Both
  // together would leave no room for the other rows on a small phone, so all rows scroll in India.
  const end = all.at(-1)?.name === 'summary' ? all.length - 1 : all.length;
  return (
    <PopupStep
      isTitleHidden
      title={tr.string(trKeys.Checkout.SECURE_CHECKOUT)}
      scroller={scroller}
      footer={
        <>
          {all.slice(end).map(drawRow)}
          <View style={styles.footer}>
            <ErrorsAndWarnings page={page} />
            <OrderButton page={page} ids={buttonTestIds} applePayTitle={applePayTitle} />
          </View>
        </>
      }
    >
      {all.slice(0, end).map(drawRow)}
    </PopupStep>
  );
}

const styles = StyleSheet.create({
  footer: { paddingHorizontal: 24, paddingVertical: 16 },
  missing: { ...CheckoutStyles.error, paddingHorizontal: 24, paddingTop: 12 },
});
