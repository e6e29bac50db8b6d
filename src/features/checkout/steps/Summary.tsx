import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { CART_TYPE, isCartContainsEGiftCard } from '@/commerce/entries';
import { getGCExtraInfoFromCart } from '@/commerce/gifts';
import { displayShippingAndDelivery, getPaymentValue, PaymentMode } from '@/commerce/payment';
import { isSent } from '@/commerce/reservations';
import { formatStoreAddress } from '@/commerce/stores/labels';
import { toStoreFinderData } from '@/commerce/stores/records';
import { credentialStore } from '@/core/credentialStore';
import { isPromoV2Enabled } from '@/core/featureFlags';
import { palette } from '@/design/theme';
import { AppliedPromotions, amountsToPay, bagEdition, CartItemRegionsContainer, GroupHeader } from '@/features/bag';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { PickupPerson } from '@/records/cart';
import { useAppSelector } from '@/store';
import { trackCheckoutPaymentStep } from '@/store/checkoutEvents';
import { automation } from '@/ui/automation';
import { ErrorLabel } from '@/ui/controls';
import { PopupStep } from '@/ui/popups';
import { AddressLines, AmountLines, PaymentDetailsUI } from '@/ui/purchase';
import { CheckoutStyles } from '@/ui/styles';
import { checkoutEdition } from '../editions';
import type { Checkout } from '../model/checkout';
import { chosenMode, priceOf } from '../model/deliveryTexts';
import { promoCodes } from '../model/summary';
import type { CheckoutPage, StepProps } from '../page/types';
import { OrderButton } from './OrderButton';

const ids = automation.id.SelfCheckoutSummaryDetails;
const buttonIds = { apple: ids.ApplePayButton, googlePay: ids.GooglePayButton, other: ids.PlaceOrder };
const { Checkout: texts, GIFT_CARD, Order, OrderConfirmation, PersonalInformation } = trKeys;

const lineIds: Record<ReturnType<typeof amountsToPay>[number]['line'], string> = {
  subtotal: ids.SubTotalContainer,
  discount: ids.DiscountContainer,
  loyaltyVoucher: automation.id.Cart.OrderPriceVoucherDiscount,
  giftCard: ids.GiftCardContainer,
  shipping: ids.ShippingSummaryContainer,
  giftWrap: ids.GiftWrapContainer,
  tax: ids.TaxMetricsContainer,
  total: ids.TotalContainer,
};

type SectionProps = { label: string; automationId?: string; children: ReactNode };

const Section = ({ label, automationId, children }: SectionProps) => (
  <View testID={automationId} style={styles.section}>
    <Text role="heading" style={CheckoutStyles.textPrimary}>
      {label}
    </Text>
    {children}
  </View>
);

const Lines = ({ lines }: { lines: (string | undefined)[] }) =>
  lines.map((line) =>
    line ? (
      <Text key={line} style={CheckoutStyles.textSecondary}>
        {line}
      </Text>
    ) : null,
  );

/** Where the parcel goes, how, and when it comes. */
function Parcel({ checkout }: { checkout: Checkout }) {
  const tr = useTr();
  const { delivery, hasShortSummary } = checkoutEdition();
  const { cart, paymentMode } = checkout;
  const { deliveryAddress } = cart;
  const mode = chosenMode(checkout);
  const date = mode && !delivery.isOrderedAhead?.(checkout) && delivery.dateOf?.(tr, mode, checkout, true);
  return (
    <>
      {/* Wallets bring an address of their own, which only their sheet knows. */}
      {deliveryAddress && displayShippingAndDelivery(paymentMode) && (
        <Section label={tr.string(deliveryAddress.cnC ? OrderConfirmation.PICKUP : OrderConfirmation.SHIPPING)}>
          <AddressLines address={deliveryAddress} automationId={ids.ShippingAddress} />
        </Section>
      )}
      {mode && (
        <Section label={tr.string(OrderConfirmation.DELIVERY_METHOD)} automationId={ids.DeliveryInfoContainer}>
          <Lines
            lines={[
              hasShortSummary ? mode.deliveryCost?.formattedValue : priceOf(tr, mode),
              hasShortSummary || !mode.description ? mode.name : `${mode.name} (${mode.description})`,
              date ? tr.string(texts.EST_DELIVERY_DATE) + date : undefined,
              checkout.paypalExpress ? tr.string(texts.PAYPAL_EXPRESS_NOTES) : undefined,
            ]}
          />
        </Section>
      )}
    </>
  );
}

const personLines = ({ firstName, lastName, email, phoneNumber }: PickupPerson) => [
  [firstName, lastName].filter(Boolean).join(' '),
  email,
  phoneNumber,
];

/** Where it waits, and who comes for it. */
function Pickup({ checkout: { cart, cartStore } }: { checkout: Checkout }) {
  const tr = useTr();
  const store = toStoreFinderData(cartStore);
  const { pickupPerson, alternativePickupPerson: other } = cart.pickupInfo ?? {};
  return (
    <>
      {store && (
        <Section label={tr.string(Order.PICKUP_STORE)} automationId={ids.PickupInfoContainer}>
          <Lines lines={[cartStore?.displayName, formatStoreAddress(store)]} />
        </Section>
      )}
      {pickupPerson?.firstName && (
        <Section label={tr.string(Order.PICKUP_PERSON)}>
          <Lines lines={personLines(pickupPerson)} />
        </Section>
      )}
      {other?.firstName && (
        <Section label={tr.string(Order.ALTERNATE_PICKUP_PERSON)}>
          <Lines lines={personLines(other)} />
        </Section>
      )}
    </>
  );
}

function EGiftCard({ checkout: { cart } }: { checkout: Checkout }) {
  const tr = useTr();
  const { recipientEmail } = getGCExtraInfoFromCart(cart.deliveryOrderGroups);
  return (
    <>
      <Section label={tr.string(PersonalInformation.PERSONAL_INFORMATION)} automationId={ids.PersonalInfoContainer}>
        <Lines lines={[cart.deliveryAddress?.phone, cart.deliveryAddress?.email]} />
      </Section>
      <Section label={tr.string(OrderConfirmation.DELIVERY_METHOD)}>
        <Lines
          lines={[tr.string(GIFT_CARD.EGIFT_DELIVERY), recipientEmail && tr.string(GIFT_CARD.SEND_TO) + recipientEmail]}
        />
      </Section>
    </>
  );
}

function Items({ page: { checkout, componentId } }: { page: CheckoutPage }) {
  const isElectronic = isCartContainsEGiftCard(checkout.entries);
  return bagEdition()
    .groups(checkout.entries)
    .map((group) => (
      <View key={group.name} style={styles.group}>
        <GroupHeader group={group} isCounted={checkout.cartType === CART_TYPE.MIXED_CART} />
        {group.entries
          .filter((entry) => isSent(entry, checkout.reservationDetails?.reservationItems))
          .map((entry) => (
            <CartItemRegionsContainer
              key={entry.entryNumber}
              entry={entry}
              componentId={componentId}
              // A product's page would open below the popup.
              disabled
            />
          ))}
        {isElectronic && <EGiftCard checkout={checkout} />}
        {!isElectronic && (group.name === 'ship' ? <Parcel checkout={checkout} /> : <Pickup checkout={checkout} />)}
      </View>
    ));
}

function Payment({ checkout }: { checkout: Checkout }) {
  const tr = useTr();
  const [paypalEmail, setPaypalEmail] = useState<string>();
  const { applicablePayments, cart, paymentMode } = checkout;
  const isPaypal = paymentMode === PaymentMode.paypal;
  useEffect(() => {
    if (isPaypal) void credentialStore.getPaypalEmail().then((email) => setPaypalEmail(email || undefined));
  }, [isPaypal]);
  if (!paymentMode || paymentMode === PaymentMode.giftcard) return null;
  const name = getPaymentValue(paymentMode, applicablePayments);
  return (
    <Section label={tr.string(OrderConfirmation.PAYMENT_INFO)} automationId={ids.PaymentDetailsContainer}>
      {name ? (
        <Lines lines={[name]} />
      ) : (
        <PaymentDetailsUI
          paymentMode={paymentMode}
          expressPaymentDetails={cart.paymentInfo}
          newCCInfo={checkout.newCCInfo}
          adyenCardInfo={checkout.adyenCardInfo}
          venmoInfo={checkout.venmoInfo}
          orderTotal={cart.totalPriceWithTax?.value}
          deliveryAddress={cart.deliveryAddress}
        />
      )}
      {isPaypal && <Lines lines={[paypalEmail]} />}
    </Section>
  );
}

function Promotions({ checkout }: { checkout: Checkout }) {
  const tr = useTr();
  const hasPromotionCards = useAppSelector(({ baseStore }) => isPromoV2Enabled(baseStore.data.features));
  const codes = hasPromotionCards || checkoutEdition().hasShortSummary ? [] : promoCodes(checkout);
  if (codes.length === 0) return null;
  return (
    <Section label={tr.string(OrderConfirmation.PROMO_CODE)} automationId={ids.PromoCodeContainer}>
      <Lines lines={codes} />
    </Section>
  );
}

/** The whole order, to read once more. */
export function SummaryDetailsContainer({ page }: StepProps<'summary'>) {
  const tr = useTr();
  const { checkout, goTo, refusal } = page;
  const coupons = useAppSelector(({ loyalty }) => loyalty?.data.availableCoupons);
  const amounts = amountsToPay(checkout, tr, coupons).map((amount) => ({
    ...amount,
    automationId: lineIds[amount.line],
  }));
  const tellView = useEffectEvent(() => trackCheckoutPaymentStep(checkout.cart));
  useEffect(() => void tellView(), []);
  return (
    <PopupStep
      title={tr.string(texts.PURCHASE_SUMMARY)}
      titleId={ids.PurchaseSummaryTitle}
      onBack={() => goTo({ step: 'overview' })}
      backId={ids.GoToSummary}
      footer={
        <View style={styles.footer}>
          {refusal && <ErrorLabel error={{ uiMessage: refusal }} />}
          <View>
            <AmountLines amounts={amounts.filter(({ isTotal }) => isTotal)} />
          </View>
          <OrderButton page={page} ids={buttonIds} />
        </View>
      }
    >
      <Items page={page} />
      <Payment checkout={checkout} />
      <Promotions checkout={checkout} />
      <View style={styles.section}>
        {amounts
          .filter(({ isTotal }) => !isTotal)
          .map(({ line, ...amount }) => (
            <View key={line}>
              <AmountLines amounts={[amount]} />
              {line === 'discount' && <AppliedPromotions {...checkout.cart} />}
            </View>
          ))}
      </View>
    </PopupStep>
  );
}

const styles = StyleSheet.create({
  group: { paddingVertical: 8, borderBottomWidth: 8, borderColor: palette.lightGrey },
  /** What is paid stays in view, whatever is read above. */
  footer: { gap: 8, paddingHorizontal: 24, paddingVertical: 16, borderTopWidth: 1, borderColor: palette.rulerGrey },
  section: { gap: 4, paddingHorizontal: 24, paddingVertical: 12 },
});
