import { getGCExtraInfoFromCart } from '@/commerce/gifts';
import { displayShippingAndDelivery } from '@/commerce/payment';
import { formatStoreAddress } from '@/commerce/stores/labels';
import { toStoreFinderData } from '@/commerce/stores/records';
import { trKeys, useTr } from '@/i18n';
import type { PickupPerson } from '@/records/cart';
import { automation } from '@/ui/automation';
import { AddressLines } from '@/ui/purchase';
import { checkoutEdition } from '../../editions';
import type { Checkout } from '../../model/checkout';
import { formatDeliveryPrice, getSelectedDeliveryMode } from '../../model/deliveryTexts';
import { Section, TextLines } from './Section';

const testIds = automation.id.SelfCheckoutSummaryDetails;
const { Checkout: texts, GIFT_CARD, Order, OrderConfirmation, PersonalInformation } = trKeys;

const addressTestIds = {
  name: testIds.FullName,
  company: testIds.CompanyName,
  line1: testIds.AddressLine1,
  line2: testIds.AddressLine2,
  town: testIds.TownCityPostalCode,
};

/** The delivery address, the delivery mode and the delivery date. */
export function DeliveryDetails({ checkout }: { checkout: Checkout }) {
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
export function PickupDetails({ checkout: { cart, cartStore } }: { checkout: Checkout }) {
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

/** The contact details of the buyer, and who gets the e-gift card. */
export function EGiftCardDetails({ checkout: { cart } }: { checkout: Checkout }) {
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
