import { removeMultiSpaces } from '@/commerce/text';
import { formatCurrencyValue } from '@/core/money';
import { isVka } from '@/env';
import { type Texts, trKeys } from '@/i18n';
import { automation } from '@/ui/automation';
import { formatPromisedDate } from '../model/dates';
import { linesIn } from '../model/history';
import { parseAmount } from '../model/money';
import { getPaymentMode, paymentDetails } from '../model/payment';
import type { Details } from '../model/records';
import { getDeliveryForEGC, isAwaitingStock } from '../model/texts';
import { type ConditionalList, joinTexts, type TextWithId } from '../parts/conditionalList';
import type { Block } from './purchasePage';

const ids = automation.id.OrderHistoryDetailsOnline;
const { Checkout, Order, OrderConfirmation, Settings } = trKeys;

const optionalText = (text: string | undefined, id?: string): TextWithId | false =>
  Boolean(text) && { text: String(text), id };

type Place = NonNullable<Details['shippingAddress']>;

const addressTexts = ({ addressLine1, addressLine2, postalCode, region, town }: Place, own: Record<string, string>) => [
  optionalText(addressLine1, own.line1),
  optionalText(removeMultiSpaces(addressLine2), own.line2),
  optionalText([town, [region, postalCode].filter(Boolean).join(' ')].filter(Boolean).join(', '), own.town),
];

export function shippingBlock(tr: Texts, to: Place | undefined): Block | undefined {
  if (!to) return undefined;
  const { companyName, email, firstName = '', lastName = '', phone } = to;
  return {
    id: ids.LocationContainer,
    title: { text: tr.string(OrderConfirmation.SHIPPING), id: ids.DeliveryType },
    texts: [
      optionalText(companyName, ids.CompanyName),
      optionalText(`${firstName} ${lastName}`.trim(), ids.FullName),
      ...addressTexts(to, { line1: ids.AddressLineOne, line2: ids.AddressLineTwo, town: ids.TownRegionPostalCode }),
      optionalText(phone, ids.PhoneNumber),
      optionalText(email, ids.EmailID),
    ],
  };
}

/**
 * The delivery date of the order. It is left out if some order lines are pre-ordered or back-ordered, because these
 * have their own dates.
 */
function deliveryDateText(tr: Texts, details: Details) {
  if (linesIn(details, details.returnGroup ? 'returnGroup' : 'processingGroup').some(isAwaitingStock)) return undefined;
  const date = formatPromisedDate(details.estimatedDeliveryDate, isVka ? 'M/D/YY' : 'D/M/YY', tr);
  const label = { text: tr.string(Checkout.EST_DELIVERY_DATE), id: ids.EstDeliveryDate };
  return joinTexts([label, { text: date, id: ids.DeliveryDate, isBold: true }], '');
}

/** The delivery mode and its cost, followed by the texts in `more`. */
export function deliveryBlock(tr: Texts, details: Details, ...more: ConditionalList<TextWithId>): Block | undefined {
  const { currencyIso, estimatedDeliveryDate, orderShippingTotalPriceValue, shipViaDescription } = details;
  if (!shipViaDescription || !estimatedDeliveryDate) return undefined;
  const cost = formatCurrencyValue(parseAmount(orderShippingTotalPriceValue), currencyIso);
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
      optionalText(person?.name, ids.PickupInfoName),
      optionalText(person?.email, ids.PickupInfoEmail),
      optionalText(person?.phone, ids.PickupInfoPhone),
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
            texts: [
              joinTexts(
                [optionalText(shippingAddress?.phone), optionalText(shippingAddress?.email)],
                '\n',
                ids.PersonalInfo,
              ),
            ],
          },
          {
            id: ids.DeliveryContainerEGC,
            title: { text: tr.string(OrderConfirmation.DELIVERY_METHOD), id: ids.DeliveryMethod },
            texts: [optionalText(getDeliveryForEGC(tr, details), ids.DeliveryAddress)],
          },
        ]
      : [shippingBlock(tr, shippingAddress), deliveryBlock(tr, details, deliveryDateText(tr, details))]),
    storeAddress && {
      id: ids.PickupDetailes,
      title: { text: tr.string(Order.PICKUP_STORE), id: ids.PickupStore },
      texts: [
        optionalText(storeAddress.displayName, ids.PickUpFullName),
        ...addressTexts(storeAddress, {
          line1: ids.PickupAddressLineOne,
          line2: ids.PickupAddressLineTwo,
          town: ids.PickupTownRegionPostalCode,
        }),
        optionalText(storeAddress.phone, ids.PickupPhoneNumber),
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
