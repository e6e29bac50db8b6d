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
import { promoCodes } from '../model/summary';
import type { CheckoutPage, StepProps } from '../page/types';
import { OrderButton } from './OrderButton';

const ids = automation.id.SelfCheckoutSummaryDetails;
const buttonIds = { apple: ids.ApplePayButton, googlePay: ids.GooglePayButton, other: ids.PlaceOrder };
const { Checkout: texts, GIFT_CARD, Order, OrderConfirmation, PersonalInformation } = trKeys;

type AmountLine = ReturnType<typeof getOrderAmounts>[number]['line'];
const amountIds: Record<AmountLine, Pick<Amount, 'automationId' | 'labelId' | 'valueId' | 'noteId'>> = {
  subtotal: { automationId: ids.SubTotalContainer, labelId: ids.SubTotal, valueId: ids.SubTotalPrice },
  discount: {
    automationId: ids.DiscountContainer,
    labelId: ids.SummaryLabel,
    valueId: automation.id.Checkout.OrderPriceVoucherDiscount,
  },
  loyaltyVoucher: { labelId: ids.SummaryLabel, valueId: automation.id.Cart.OrderPriceVoucherDiscount },
  giftCard: { automationId: ids.GiftCardContainer, labelId: ids.GiftCard },
  shipping: { automationId: ids.ShippingSummaryContainer, labelId: ids.Shipping, valueId: ids.ShippingPrice },
  giftWrap: { automationId: ids.GiftWrapContainer, labelId: ids.GiftWrap },
  tax: { automationId: ids.TaxMetricsContainer, labelId: ids.EstimatedTax, valueId: ids.TaxPrice },
  total: { automationId: ids.TotalContainer, labelId: ids.TotalText, valueId: ids.TotalPrice, noteId: ids.IncludesVat },
};
const addressIds = {
  name: ids.FullName,
  company: ids.CompanyName,
  line1: ids.AddressLine1,
  line2: ids.AddressLine2,
  town: ids.TownCityPostalCode,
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

type Line = readonly [text: string | undefined, automationId?: string];

const Lines = ({ lines }: { lines: readonly Line[] }) =>
  lines.map(([text, automationId]) =>
    text ? (
      <Text key={text} testID={automationId} style={CheckoutStyles.textSecondary}>
        {text}
      </Text>
    ) : null,
  );

/** The delivery address, the delivery mode and the delivery date. */
function Parcel({ checkout }: { checkout: Checkout }) {
  const tr = useTr();
  const { delivery, hasShortSummary } = checkoutEdition();
  const { cart, paymentMode } = checkout;
  const { deliveryAddress } = cart;
  const mode = getSelectedDeliveryMode(checkout);
  const date = mode && !delivery.isOrderedAhead?.(checkout) && delivery.dateOf?.(tr, mode, checkout, true);
  return (
    <>
      {/* With a wallet, the shopper chooses the address in the wallet's payment window, so it is not known yet. */}
      {deliveryAddress && displayShippingAndDelivery(paymentMode) && (
        <Section
          label={tr.string(deliveryAddress.cnC ? OrderConfirmation.PICKUP : OrderConfirmation.SHIPPING)}
          labelId={ids.ShippingType}
        >
          <AddressLines address={deliveryAddress} automationId={ids.ShippingAddress} lineIds={addressIds} />
        </Section>
      )}
      {mode && (
        <Section
          label={tr.string(OrderConfirmation.DELIVERY_METHOD)}
          labelId={ids.DeliveryMethod}
          automationId={ids.DeliveryInfoContainer}
        >
          <Lines
            lines={[
              [hasShortSummary ? mode.deliveryCost?.formattedValue : formatDeliveryPrice(tr, mode), ids.DeliveryCost],
              [
                hasShortSummary || !mode.description ? mode.name : `${mode.name} (${mode.description})`,
                ids.DeliveryName,
              ],
              [date ? tr.string(texts.EST_DELIVERY_DATE) + date : undefined, ids.DeliveryDate],
              [checkout.paypalExpress ? tr.string(texts.PAYPAL_EXPRESS_NOTES) : undefined, ids.PaypalExpress],
            ]}
          />
        </Section>
      )}
    </>
  );
}

const nameOf = ({ firstName, lastName }: PickupPerson) => [firstName, lastName].filter(Boolean).join(' ');

/** The pickup store, and who picks up the order. */
function Pickup({ checkout: { cart, cartStore } }: { checkout: Checkout }) {
  const tr = useTr();
  const store = toStoreFinderData(cartStore);
  const { pickupPerson, alternativePickupPerson: other } = cart.pickupInfo ?? {};
  return (
    <>
      {store && (
        <Section label={tr.string(Order.PICKUP_STORE)} labelId={ids.Pickup} automationId={ids.PickupInfoContainer}>
          <Lines
            lines={[
              [cartStore?.displayName, ids.StoreName],
              [formatStoreAddress(store), ids.StoreAddress],
            ]}
          />
        </Section>
      )}
      {pickupPerson?.firstName && (
        <Section label={tr.string(Order.PICKUP_PERSON)} labelId={ids.PickupInfoTitle}>
          <Lines
            lines={[[nameOf(pickupPerson)], [pickupPerson.email], [pickupPerson.phoneNumber, ids.PickupPhoneNo]]}
          />
        </Section>
      )}
      {other?.firstName && (
        <Section label={tr.string(Order.ALTERNATE_PICKUP_PERSON)} labelId={ids.AlternatePickupInfoTitle}>
          <Lines
            lines={[
              [nameOf(other), ids.AlternatePickupInfoName],
              [other.email, ids.AlternatePickupInfoEmail],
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
        labelId={ids.PersonalInfoText}
        automationId={ids.PersonalInfoContainer}
      >
        <Lines
          lines={[
            [cart.deliveryAddress?.phone, ids.PersonalPhoneNo],
            [cart.deliveryAddress?.email, ids.PersonalEmail],
          ]}
        />
      </Section>
      <Section label={tr.string(OrderConfirmation.DELIVERY_METHOD)} labelId={ids.DeliveryMethod}>
        <Lines
          lines={[
            [tr.string(GIFT_CARD.EGIFT_DELIVERY)],
            [recipientEmail && tr.string(GIFT_CARD.SEND_TO) + recipientEmail, ids.RecipientEmail],
          ]}
        />
      </Section>
    </>
  );
}

const newestFirst = (a: CartEntry, b: CartEntry) => b.entryNumber - a.entryNumber;

function Items({ page: { checkout, componentId } }: { page: CheckoutPage }) {
  const isElectronic = isCartContainsEGiftCard(checkout.entries);
  const hasPickup = useAppSelector(bopisEnabled);
  return bagEdition()
    .groups(checkout.entries)
    .map((group, index) => (
      <View key={group.name} testID={ids.CartItem} style={styles.group}>
        <GroupHeader
          group={group}
          isCounted={checkout.cartType === CART_TYPE.MIXED_CART || (isElectronic && hasPickup)}
          captionId={format(ids.ShipType, { index })}
        />
        {group.entries
          .filter((entry) => isIncludedInOrder(entry, checkout.reservationDetails?.reservationItems))
          .toSorted(newestFirst)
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
    <Section
      label={tr.string(OrderConfirmation.PAYMENT_INFO)}
      labelId={ids.PaymentInfoLabel}
      automationId={ids.PaymentDetailsContainer}
    >
      {name ? (
        <Lines lines={[[name]]} />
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
      {isPaypal && <Lines lines={[[paypalEmail, ids.PaypalText]]} />}
    </Section>
  );
}

function Promotions({ checkout }: { checkout: Checkout }) {
  const tr = useTr();
  const hasPromotionCards = isPromoV2Enabled(checkout.shop.features);
  const codes = hasPromotionCards || checkoutEdition().hasShortSummary ? [] : promoCodes(checkout);
  if (codes.length === 0) return null;
  return (
    <Section label={tr.string(OrderConfirmation.PROMO_CODE)} automationId={ids.PromoCodeContainer}>
      <Lines lines={codes.map((code) => [code, ids.PromoCode])} />
    </Section>
  );
}

/** The step that shows the whole order before it is placed. */
export function SummaryDetailsContainer({ page }: StepProps<'summary'>) {
  const tr = useTr();
  const { checkout, goTo, refusal } = page;
  const coupons = useAppSelector(({ loyalty }) => loyalty?.data.availableCoupons);
  const amounts = getOrderAmounts(checkout, tr, coupons).map((amount) => ({ ...amount, ...amountIds[amount.line] }));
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
