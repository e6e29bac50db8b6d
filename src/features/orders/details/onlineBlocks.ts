import { removeMultiSpaces } from '@/commerce/text';
import { formatCurrencyValue } from '@/core/money';
import { isVka } from '@/env';
import { type Texts, trKeys } from '@/i18n';
import { automation } from '@/ui/automation';
import { formatPromisedDate } from '../model/dates';
import { getLinesAtStage } from '../model/history';
import { parseAmount } from '../model/money';
import { getPaymentMode, paymentDetails } from '../model/payment';
import type { Details } from '../model/records';
import { getDeliveryForEGC, isAwaitingStock } from '../model/texts';
import { type ConditionalList, joinTexts, type TextWithId } from '../parts/conditionalList';
import type { Block } from './purchasePage';

const testIds = automation.id.OrderHistoryDetailsOnline;
const { Checkout, Order, OrderConfirmation, Settings } = trKeys;

const createOptionalText = (text: string | undefined, id?: string): TextWithId | false =>
  Boolean(text) && { text: String(text), id };

type Place = NonNullable<Details['shippingAddress']>;

const createAddressTexts = (
  { addressLine1, addressLine2, postalCode, region, town }: Place,
  ids: Record<string, string>,
) => [
  createOptionalText(addressLine1, ids.line1),
  createOptionalText(removeMultiSpaces(addressLine2), ids.line2),
  createOptionalText([town, [region, postalCode].filter(Boolean).join(' ')].filter(Boolean).join(', '), ids.town),
];

export function createShippingBlock(tr: Texts, recipient: Place | undefined): Block | undefined {
  if (!recipient) return undefined;
  const { companyName, email, firstName = '', lastName = '', phone } = recipient;
  return {
    id: testIds.LocationContainer,
    title: { text: tr.string(OrderConfirmation.SHIPPING), id: testIds.DeliveryType },
    texts: [
      createOptionalText(companyName, testIds.CompanyName),
      createOptionalText(`${firstName} ${lastName}`.trim(), testIds.FullName),
      ...createAddressTexts(recipient, {
        line1: testIds.AddressLineOne,
        line2: testIds.AddressLineTwo,
        town: testIds.TownRegionPostalCode,
      }),
      createOptionalText(phone, testIds.PhoneNumber),
      createOptionalText(email, testIds.EmailID),
    ],
  };
}

/**
 * The delivery date of the order. It is left out if some order lines are pre-ordered or back-ordered, because these
 * have their own dates.
 */
function createDeliveryDateText(tr: Texts, details: Details) {
  if (getLinesAtStage(details, details.returnGroup ? 'returnGroup' : 'processingGroup').some(isAwaitingStock))
    return undefined;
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
      createOptionalText(person?.name, testIds.PickupInfoName),
      createOptionalText(person?.email, testIds.PickupInfoEmail),
      createOptionalText(person?.phone, testIds.PickupInfoPhone),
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
                [createOptionalText(shippingAddress?.phone), createOptionalText(shippingAddress?.email)],
                '\n',
                testIds.PersonalInfo,
              ),
            ],
          },
          {
            id: testIds.DeliveryContainerEGC,
            title: { text: tr.string(OrderConfirmation.DELIVERY_METHOD), id: testIds.DeliveryMethod },
            texts: [createOptionalText(getDeliveryForEGC(tr, details), testIds.DeliveryAddress)],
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
        createOptionalText(storeAddress.displayName, testIds.PickUpFullName),
        ...createAddressTexts(storeAddress, {
          line1: testIds.PickupAddressLineOne,
          line2: testIds.PickupAddressLineTwo,
          town: testIds.PickupTownRegionPostalCode,
        }),
        createOptionalText(storeAddress.phone, testIds.PickupPhoneNumber),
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
