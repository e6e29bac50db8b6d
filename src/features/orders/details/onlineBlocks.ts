import { removeMultiSpaces } from '@/commerce/text';
import { formatCurrencyValue } from '@/core/money';
import { isVka } from '@/env';
import { type Texts, trKeys } from '@/i18n';
import { automation } from '@/ui/automation';
import { formatPromise } from '../model/dates';
import { linesIn } from '../model/history';
import { amountIn } from '../model/money';
import { getPaymentMode, paymentDetails } from '../model/payment';
import type { Details } from '../model/records';
import { getDeliveryForEGC, isAhead } from '../model/texts';
import { type ConditionalList, joinTexts, type TextWithId } from '../parts/conditionalList';
import type { Block } from './page';

const ids = automation.id.OrderHistoryDetailsOnline;
const { Checkout, Order, OrderConfirmation, Settings } = trKeys;

const say = (text: string | undefined, id?: string): TextWithId | false => Boolean(text) && { text: String(text), id };

type Place = NonNullable<Details['shippingAddress']>;

const placeLines = ({ addressLine1, addressLine2, postalCode, region, town }: Place, own: Record<string, string>) => [
  say(addressLine1, own.line1),
  say(removeMultiSpaces(addressLine2), own.line2),
  say([town, [region, postalCode].filter(Boolean).join(' ')].filter(Boolean).join(', '), own.town),
];

export function shippingBlock(tr: Texts, to: Place | undefined): Block | undefined {
  if (!to) return undefined;
  const { companyName, email, firstName = '', lastName = '', phone } = to;
  return {
    id: ids.LocationContainer,
    title: { text: tr.string(OrderConfirmation.SHIPPING), id: ids.DeliveryType },
    texts: [
      say(companyName, ids.CompanyName),
      say(`${firstName} ${lastName}`.trim(), ids.FullName),
      ...placeLines(to, { line1: ids.AddressLineOne, line2: ids.AddressLineTwo, town: ids.TownRegionPostalCode }),
      say(phone, ids.PhoneNumber),
      say(email, ids.EmailID),
    ],
  };
}

/** The delivery date of the order. It is left out if pre-ordered or back-ordered lines have their own dates. */
function arrival(tr: Texts, details: Details) {
  if (linesIn(details, details.returnGroup ? 'returnGroup' : 'processingGroup').some(isAhead)) return undefined;
  const date = formatPromise(details.estimatedDeliveryDate, isVka ? 'M/D/YY' : 'D/M/YY', tr);
  const label = { text: tr.string(Checkout.EST_DELIVERY_DATE), id: ids.EstDeliveryDate };
  return joinTexts([label, { text: date, id: ids.DeliveryDate, isBold: true }], '');
}

/** The delivery mode and its cost, followed by the texts in `more`. */
export function deliveryBlock(tr: Texts, details: Details, ...more: ConditionalList<TextWithId>): Block | undefined {
  const { currencyIso, estimatedDeliveryDate, orderShippingTotalPriceValue, shipViaDescription } = details;
  if (!shipViaDescription || !estimatedDeliveryDate) return undefined;
  const cost = formatCurrencyValue(amountIn(orderShippingTotalPriceValue), currencyIso);
  const mode = { text: shipViaDescription, id: ids.DeliveryMode };
  return {
    id: ids.DeliveryContainer,
    title: { text: tr.string(OrderConfirmation.DELIVERY_METHOD), id: ids.DeliveryMethod },
    texts: [
      joinTexts([mode, { text: cost, id: ids.DeliveryCost, isBold: true }], ' ', ids.DeliveryTextContainer),
      ...more,
    ],
  };
}

const personBlock = (title: string, person: Details['pickupInfo']) =>
  Boolean(person?.name?.trim()) && {
    id: ids.PickupInfoContainer,
    title: { text: title, id: ids.title },
    texts: [
      say(person?.name, ids.PickupInfoName),
      say(person?.email, ids.PickupInfoEmail),
      say(person?.phone, ids.PickupInfoPhone),
    ],
  };

/** The delivery address, the pickup and the payment of an online order. */
export function onlineBlocks(tr: Texts, details: Details, isEGiftCard: boolean): ConditionalList<Block> {
  const { afterpayOrderId, alternatePickupInfo, billingInfo = [], pickupInfo, shippingAddress, storeAddress } = details;
  return [
    ...(isEGiftCard
      ? [
          {
            id: ids.PersonalInfoContainer,
            title: { text: tr.string(Settings.PERSONAL_INFORMATION), id: ids.PersonalInfoText },
            texts: [joinTexts([say(shippingAddress?.phone), say(shippingAddress?.email)], '\n', ids.PersonalInfo)],
          },
          {
            id: ids.DeliveryContainerEGC,
            title: { text: tr.string(OrderConfirmation.DELIVERY_METHOD), id: ids.DeliveryMethod },
            texts: [say(getDeliveryForEGC(tr, details), ids.DeliveryAddress)],
          },
        ]
      : [shippingBlock(tr, shippingAddress), deliveryBlock(tr, details, arrival(tr, details))]),
    storeAddress && {
      id: ids.PickupDetailes,
      title: { text: tr.string(Order.PICKUP_STORE), id: ids.PickupStore },
      texts: [
        say(storeAddress.displayName, ids.PickUpFullName),
        ...placeLines(storeAddress, {
          line1: ids.PickupAddressLineOne,
          line2: ids.PickupAddressLineTwo,
          town: ids.PickupTownRegionPostalCode,
        }),
        say(storeAddress.phone, ids.PickupPhoneNumber),
      ],
    },
    personBlock(tr.string(Order.PICKUP_PERSON), pickupInfo),
    personBlock(tr.string(Order.ALTERNATE_PICKUP_PERSON), alternatePickupInfo),
    billingInfo.length > 0 && {
      id: ids.PaymentInfoContainer,
      title: { text: tr.string(OrderConfirmation.PAYMENT_INFO), id: ids.PaymentInfoText },
      payments: billingInfo.flatMap((paid) => {
        const paymentMode = getPaymentMode(paid);
        const expressPaymentDetails = paymentDetails(paid);
        const venmoInfo = { user: paid.userId };
        return paymentMode ? [{ paymentMode, expressPaymentDetails, afterPayOrderId: afterpayOrderId, venmoInfo }] : [];
      }),
    },
  ];
}
