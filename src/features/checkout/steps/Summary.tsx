import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { CART_TYPE, isCartContainsEGiftCard } from '@/commerce/entries';
import { getGCExtraInfoFromCart } from '@/commerce/gifts';
import { displayShippingAndDelivery, getPaymentValue, PaymentMode } from '@/commerce/payment';
import { isIncludedInOrder } from '@/commerce/reservations';
import { formatStoreAddress } from '@/commerce/stores/labels';
import { toStoreFinderData } from '@/commerce/stores/records';
import { credentialStore } from '@/core/credentialStore';
import { bopisEnabled, isPromoV2Enabled } from '@/core/featureFlags';
import { palette } from '@/design/theme';
import { AppliedPromotions, bagEdition, CartItemRegionsContainer, GroupHeader, getOrderAmounts } from '@/features/bag';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { CartEntry, PickupPerson } from '@/records/cart';
import { useAppSelector } from '@/store';
import { trackCheckoutPaymentStep } from '@/store/checkoutEvents';
import { automation, format } from '@/ui/automation';
import { ErrorLabel } from '@/ui/controls';
import { PopupStep } from '@/ui/popups';
import { AddressLines, type Amount, AmountLines, PaymentDetailsUI } from '@/ui/purchase';
import { CheckoutStyles } from '@/ui/styles';
import { checkoutEdition } from '../editions';
import type { Checkout } from '../model/checkout';
import { formatDeliveryPrice, getSelectedDeliveryMode } from '../model/deliveryTexts';
import { listPromoCodes } from '../model/summary';
import type { CheckoutPage, StepProps } from '../page/types';
import { OrderButton } from './OrderButton';

const testIds = automation.id.SelfCheckoutSummaryDetails;
const buttonTestIds = { apple: testIds.ApplePayButton, googlePay: testIds.GooglePayButton, other: testIds.PlaceOrder };
const { Checkout: texts, GIFT_CARD, Order, OrderConfirmation, PersonalInformation } = trKeys;

type AmountLineName = ReturnType<typeof getOrderAmounts>[number]['line'];
const amountTestIds: Record<AmountLineName, Pick<Amount, 'automationId' | 'labelId' | 'valueId' | 'noteId'>> = {
  subtotal: { automationId: testIds.SubTotalContainer, labelId: testIds.SubTotal, valueId: testIds.SubTotalPrice },
  discount: {
    automationId: testIds.DiscountContainer,
    labelId: testIds.SummaryLabel,
    valueId: automation.id.Checkout.OrderPriceVoucherDiscount,
  },
  loyaltyVoucher: { labelId: testIds.SummaryLabel, valueId: automation.id.Cart.OrderPriceVoucherDiscount },
  giftCard: { automationId: testIds.GiftCardContainer, labelId: testIds.GiftCard },
  shipping: {
    automationId: testIds.ShippingSummaryContainer,
    labelId: testIds.Shipping,
    valueId: testIds.ShippingPrice,
  },
  giftWrap: { automationId: testIds.GiftWrapContainer, labelId: testIds.GiftWrap },
  tax: { automationId: testIds.TaxMetricsContainer, labelId: testIds.EstimatedTax, valueId: testIds.TaxPrice },
  total: {
    automationId: testIds.TotalContainer,
    labelId: testIds.TotalText,
    valueId: testIds.TotalPrice,
    noteId: testIds.IncludesVat,
  },
};
const addressTestIds = {
  name: testIds.FullName,
  company: testIds.CompanyName,
  line1: testIds.AddressLine1,
  line2: testIds.AddressLine2,
  town: testIds.TownCityPostalCode,
};

type SectionProps = { label: string; labelId?: string; automationId?: string; children: ReactNode };

const Section = ({ label, labelId, automationId, children }: SectionProps) => (
  <View testID={automationId} style={styles.section}>
    <Text role="heading" testID={labelId} style={CheckoutStyles.textPrimary}>
      {label}
    </Text>
    {children}
  </View>
);

type TextLine = readonly [text: string | undefined, automationId?: string];

const TextLines = ({ lines }: { lines: readonly TextLine[] }) =>
  lines.map(([text, automationId]) =>
    text ? (
      <Text key={text} testID={automationId} style={CheckoutStyles.textSecondary}>
        {text}
      </Text>
    ) : null,
  );

/** The delivery address, the delivery mode and the delivery date. */
function DeliveryDetails({ checkout }: { checkout: Checkout }) {
  const tr = useTr();
  const { delivery, hasShortSummary } = checkoutEdition();
  const { cart, paymentMode } = checkout;
  const { deliveryAddress } = cart;
  const mode = getSelectedDeliveryMode(checkout);
  const date = mode && !delivery.hasPreOrBackOrders?.(checkout) && delivery.formatDate?.(tr, mode, checkout, true);
  return (
    <>
      {/* With a wallet, the shopper chooses the address in the wallet's payment window, so it is not known yet. */}
      {deliveryAddress && displayShippingAndDelivery(paymentMode) && (
        <Section
          label={tr.string(deliveryAddress.cnC ? OrderConfirmation.PICKUP : OrderConfirmation.SHIPPING)}
          labelId={testIds.ShippingType}
        >
          <AddressLines address={deliveryAddress} automationId={testIds.ShippingAddress} lineIds={addressTestIds} />
        </Section>
      )}
      {mode && (
        <Section
          label={tr.string(OrderConfirmation.DELIVERY_METHOD)}
          labelId={testIds.DeliveryMethod}
          automationId={testIds.DeliveryInfoContainer}
        >
          <TextLines
            lines={[
              [
                hasShortSummary ? mode.deliveryCost?.formattedValue : formatDeliveryPrice(tr, mode),
                testIds.DeliveryCost,
              ],
              [
                hasShortSummary || !mode.description ? mode.name : `${mode.name} (${mode.description})`,
                testIds.DeliveryName,
              ],
              [date ? tr.string(texts.EST_DELIVERY_DATE) + date : undefined, testIds.DeliveryDate],
              [checkout.paypalExpress ? tr.string(texts.PAYPAL_EXPRESS_NOTES) : undefined, testIds.PaypalExpress],
            ]}
          />
        </Section>
      )}
    </>
  );
}

const formatName = ({ firstName, lastName }: PickupPerson) => [firstName, lastName].filter(Boolean).join(' ');

/** The pickup store, and who picks up the order. */
function PickupDetails({ checkout: { cart, cartStore } }: { checkout: Checkout }) {
  const tr = useTr();
  const store = toStoreFinderData(cartStore);
  const { pickupPerson, alternativePickupPerson: other } = cart.pickupInfo ?? {};
  return (
    <>
      {store && (
        <Section
          label={tr.string(Order.PICKUP_STORE)}
          labelId={testIds.Pickup}
          automationId={testIds.PickupInfoContainer}
        >
          <TextLines
            lines={[
              [cartStore?.displayName, testIds.StoreName],
              [formatStoreAddress(store), testIds.StoreAddress],
            ]}
          />
        </Section>
      )}
      {pickupPerson?.firstName && (
        <Section label={tr.string(Order.PICKUP_PERSON)} labelId={testIds.PickupInfoTitle}>
          <TextLines
            lines={[
              [formatName(pickupPerson)],
              [pickupPerson.email],
              [pickupPerson.phoneNumber, testIds.PickupPhoneNo],
            ]}
          />
        </Section>
      )}
      {other?.firstName && (
        <Section label={tr.string(Order.ALTERNATE_PICKUP_PERSON)} labelId={testIds.AlternatePickupInfoTitle}>
          <TextLines
            lines={[
              [formatName(other), testIds.AlternatePickupInfoName],
              [other.email, testIds.AlternatePickupInfoEmail],
            ]}
          />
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
      <Section
        label={tr.string(PersonalInformation.PERSONAL_INFORMATION)}
        labelId={testIds.PersonalInfoText}
        automationId={testIds.PersonalInfoContainer}
      >
        <TextLines
          lines={[
            [cart.deliveryAddress?.phone, testIds.PersonalPhoneNo],
            [cart.deliveryAddress?.email, testIds.PersonalEmail],
          ]}
        />
      </Section>
      <Section label={tr.string(OrderConfirmation.DELIVERY_METHOD)} labelId={testIds.DeliveryMethod}>
        <TextLines
          lines={[
            [tr.string(GIFT_CARD.EGIFT_DELIVERY)],
            [recipientEmail && tr.string(GIFT_CARD.SEND_TO) + recipientEmail, testIds.RecipientEmail],
          ]}
        />
      </Section>
    </>
  );
}

const compareNewestFirst = (a: CartEntry, b: CartEntry) => b.entryNumber - a.entryNumber;

function Items({ page: { checkout, componentId } }: { page: CheckoutPage }) {
  const isElectronic = isCartContainsEGiftCard(checkout.entries);
  const hasPickup = useAppSelector(bopisEnabled);
  return bagEdition()
    .groups(checkout.entries)
    .map((group, index) => (
      <View key={group.name} testID={testIds.CartItem} style={styles.group}>
        <GroupHeader
          group={group}
          isCounted={checkout.cartType === CART_TYPE.MIXED_CART || (isElectronic && hasPickup)}
          captionId={format(testIds.ShipType, { index })}
        />
        {group.entries
          .filter((entry) => isIncludedInOrder(entry, checkout.reservationDetails?.reservationItems))
          .toSorted(compareNewestFirst)
          .map((entry) => (
            <CartItemRegionsContainer
              key={entry.entryNumber}
              entry={entry}
              componentId={componentId}
              // Without this, a tap would open the product page below the popup.
              disabled
            />
          ))}
        {isElectronic && <EGiftCard checkout={checkout} />}
        {!isElectronic &&
          (group.name === 'ship' ? <DeliveryDetails checkout={checkout} /> : <PickupDetails checkout={checkout} />)}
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
    <Section
      label={tr.string(OrderConfirmation.PAYMENT_INFO)}
      labelId={testIds.PaymentInfoLabel}
      automationId={testIds.PaymentDetailsContainer}
    >
      {name ? (
        <TextLines lines={[[name]]} />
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
      {isPaypal && <TextLines lines={[[paypalEmail, testIds.PaypalText]]} />}
    </Section>
  );
}

function Promotions({ checkout }: { checkout: Checkout }) {
  const tr = useTr();
  const hasPromotionCards = isPromoV2Enabled(checkout.shop.features);
  const codes = hasPromotionCards || checkoutEdition().hasShortSummary ? [] : listPromoCodes(checkout);
  if (codes.length === 0) return null;
  return (
    <Section label={tr.string(OrderConfirmation.PROMO_CODE)} automationId={testIds.PromoCodeContainer}>
      <TextLines lines={codes.map((code) => [code, testIds.PromoCode])} />
    </Section>
  );
}

/** The step that shows the whole order before it is placed. */
export function SummaryDetailsContainer({ page }: StepProps<'summary'>) {
  const tr = useTr();
  const { checkout, goTo, refusal } = page;
  const coupons = useAppSelector(({ loyalty }) => loyalty?.data.availableCoupons);
  const amounts = getOrderAmounts(checkout, tr, coupons).map((amount) => ({
    ...amount,
    ...amountTestIds[amount.line],
  }));
  const trackStep = useEffectEvent(() => trackCheckoutPaymentStep(checkout.cart));
  useEffect(() => void trackStep(), []);
  return (
    <PopupStep
      title={tr.string(texts.PURCHASE_SUMMARY)}
      titleId={testIds.PurchaseSummaryTitle}
      onBack={() => goTo({ step: 'overview' })}
      backId={testIds.GoToSummary}
      footer={
        <View style={styles.footer}>
          {refusal && <ErrorLabel error={{ uiMessage: refusal }} />}
          <View>
            <AmountLines amounts={amounts.filter(({ isTotal }) => isTotal)} />
          </View>
          <OrderButton page={page} ids={buttonTestIds} />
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
              {line === 'discount' && isPromoV2Enabled(checkout.shop.features) && (
                <AppliedPromotions {...checkout.cart} />
              )}
            </View>
          ))}
      </View>
    </PopupStep>
  );
}

const styles = StyleSheet.create({
  group: { paddingVertical: 8, borderBottomWidth: 8, borderColor: palette.lightGrey },
  /** The total stays in view while the shopper scrolls. */
  footer: { gap: 8, paddingHorizontal: 24, paddingVertical: 16, borderTopWidth: 1, borderColor: palette.rulerGrey },
  section: { gap: 4, paddingHorizontal: 24, paddingVertical: 12 },
});
