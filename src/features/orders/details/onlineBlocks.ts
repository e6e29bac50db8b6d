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

const testIds = automation.id.OrderHistoryDetailsOnline;
const { Checkout, Order, OrderConfirmation, Settings } = trKeys;

const optionalText = (text: string | undefined, id?: string): TextWithId | false =>
  Boolean(text) && { text: String(text), id };

type Place = NonNullable<Details['shippingAddress']>;

const createAddressTexts = (
  { addressLine1, addressLine2, postalCode, region, town }: Place,
  own: Record<string, string>,
) => [
  optionalText(addressLine1, own.line1),
  optionalText(removeMultiSpaces(addressLine2), own.line2),
  optionalText([town, [region, postalCode].filter(Boolean).join(' ')].filter(Boolean).join(', '), own.town),
];

export function createShippingBlock(tr: Texts, recipient: Place | undefined): Block | undefined {
  if (!recipient) return undefined;
  const { companyName, email, firstName = '', lastName = '', phone } = recipient;
  return {
    id: testIds.LocationContainer,
    title: { text: tr.string(OrderConfirmation.SHIPPING), id: testIds.DeliveryType },
    texts: [
      optionalText(companyName, testIds.CompanyName),
      optionalText(`${firstName} ${lastName}`.trim(), testIds.FullName),
      ...createAddressTexts(recipient, {
        line1: testIds.AddressLineOne,
        line2: testIds.AddressLineTwo,
        town: testIds.TownRegionPostalCode,
      }),
      optionalText(phone, testIds.PhoneNumber),
      optionalText(email, testIds.EmailID),
    ],
  };
}

/**
 * The delivery date of the order. It is left out if some order lines are pre-ordered or back-ordered, because these
 * have their own dates.
 */
function createDeliveryDateText(tr: Texts, details: Details) {
  if (linesIn(details, details.returnGroup ? 'returnGroup' : 'processingGroup').some(isAwaitingStock)) return undefined;
  const date = formatPromisedDate(details.estimatedDeliveryDate, isVka ? 'M/D/YY' : 'D/M/YY', tr);
  const label = { text: tr.string(Checkout.EST_DELIVERY_DATE), id: testIds.EstDeliveryDate };
  return joinTexts([label, { text: date, id: testIds.DeliveryDate, isBold: true }], '');
}

/** The delivery mode and its cost, followed by the texts in `more`. */
export function createDeliveryBlock(
  tr: Texts,
  details: Details,
  ...more: ConditionalList<TextWithId>
): Block | undefined {
  const { currencyIso, estimatedDeliveryDate, orderShippingTotalPriceValue, shipViaDescription } = details;
  if (!shipViaDescription || !estimatedDeliveryDate) return undefined;
  const cost = formatCurrencyValue(parseAmount(orderShippingTotalPriceValue), currencyIso);
  const mode = { text: shipViaDescription, id: testIds.DeliveryMode };
  return {
    id: testIds.DeliveryContainer,
    title: { text: tr.string(OrderConfirmation.DELIVERY_METHOD), id: testIds.DeliveryMethod },
    texts: [
      joinTexts([mode, { text: cost, id: testIds.DeliveryCost, isBold: true }], ' ', testIds.DeliveryTextContainer),
      ...more,
    ],
  };
}

const createPersonBlock = (title: string, person: Details['pickupInfo']) =>
  Boolean(person?.name?.trim()) && {
    id: testIds.PickupInfoContainer,
    title: { text: title, id: testIds.title },
    texts: [
      optionalText(person?.name, testIds.PickupInfoName),
      optionalText(person?.email, testIds.PickupInfoEmail),
      optionalText(person?.phone, testIds.PickupInfoPhone),
    ],
  };

/** The delivery address, the pickup and the payment of an online order. */
export function getOnlineBlocks(tr: Texts, details: Details, isEGiftCard: boolean): ConditionalList<Block> {
  const { afterpayOrderId, alternatePickupInfo, billingInfo = [], pickupInfo, shippingAddress, storeAddress } = details;
  return [
    ...(isEGiftCard
      ? [
          {
            id: testIds.PersonalInfoContainer,
            title: { text: tr.string(Settings.PERSONAL_INFORMATION), id: testIds.PersonalInfoText },
            texts: [
              joinTexts(
                [optionalText(shippingAddress?.phone), optionalText(shippingAddress?.email)],
                '\n',
                testIds.PersonalInfo,
              ),
            ],
          },
          {
            id: testIds.DeliveryContainerEGC,
            title: { text: tr.string(OrderConfirmation.DELIVERY_METHOD), id: testIds.DeliveryMethod },
            texts: [optionalText(getDeliveryForEGC(tr, details), testIds.DeliveryAddress)],
          },
        ]
      : [
          createShippingBlock(tr, shippingAddress),
          createDeliveryBlock(tr, details, createDeliveryDateText(tr, details)),
        ]),
    storeAddress && {
      id: testIds.PickupDetailes,
      title: { text: tr.string(Order.PICKUP_STORE), id: testIds.PickupStore },
      texts: [
        optionalText(storeAddress.displayName, testIds.PickUpFullName),
        ...createAddressTexts(storeAddress, {
          line1: testIds.PickupAddressLineOne,
          line2: testIds.PickupAddressLineTwo,
          town: testIds.PickupTownRegionPostalCode,
        }),
        optionalText(storeAddress.phone, testIds.PickupPhoneNumber),
      ],
    },
    createPersonBlock(tr.string(Order.PICKUP_PERSON), pickupInfo),
    createPersonBlock(tr.string(Order.ALTERNATE_PICKUP_PERSON), alternatePickupInfo),
    billingInfo.length > 0 && {
      id: testIds.PaymentInfoContainer,
      title: { text: tr.string(OrderConfirmation.PAYMENT_INFO), id: testIds.PaymentInfoText },
      payments: billingInfo.flatMap((paid) => {
        const paymentMode = getPaymentMode(paid);
        const expressPaymentDetails = paymentDetails(paid);
        const venmoInfo = { user: paid.userId };
        return paymentMode ? [{ paymentMode, expressPaymentDetails, afterPayOrderId: afterpayOrderId, venmoInfo }] : [];
      }),
    },
  ];
}
