import { removeMultiSpaces } from '@/commerce/text';
import { formatCurrencyValue } from '@/core/money';
import { isVka } from '@/env';
import { type Texts, trKeys } from '@/i18n';
import { automation } from '@/ui/automation';
import { amountIn } from '../model/money';
import { getPaymentMode, paymentDetails } from '../model/payment';
import type { Details } from '../model/records';
import { arrival, getDeliveryForEGC } from '../model/texts';
import type { Said, Sometimes } from '../parts/shown';
import type { Block } from './page';

const ids = automation.id.OrderHistoryDetailsOnline;
const { Order, OrderConfirmation, Settings } = trKeys;

const say = (text: string | undefined, id?: string): Said | false => Boolean(text) && { text: String(text), id };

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

/** How it comes, and when. */
export function deliveryBlock(tr: Texts, details: Details, pattern = isVka ? 'M/D/YY' : 'D/M/YY'): Block | undefined {
  const { currencyIso, orderShippingTotalPriceValue, shipViaDescription } = details;
  if (!shipViaDescription) return undefined;
  const cost = formatCurrencyValue(amountIn(orderShippingTotalPriceValue), currencyIso);
  return {
    title: { text: tr.string(OrderConfirmation.DELIVERY_METHOD), id: ids.DeliveryMethod },
    texts: [
      say(`${shipViaDescription} ${cost}`, ids.DeliveryMode),
      say(arrival(tr, details, pattern), ids.EstDeliveryDate),
    ],
  };
}

const personBlock = (title: string, person: Details['pickupInfo']): Block | undefined =>
  person?.name?.trim()
    ? {
        title: { text: title, id: ids.title },
        texts: [
          say(person.name, ids.PickupInfoName),
          say(person.email, ids.PickupInfoEmail),
          say(person.phone, ids.PickupInfoPhone),
        ],
      }
    : undefined;

/** Where an online order goes, who fetches it, and how it was paid. */
export function onlineBlocks(tr: Texts, details: Details, isEGiftCard: boolean): Sometimes<Block> {
  const { afterpayOrderId, alternatePickupInfo, billingInfo = [], pickupInfo, shippingAddress, storeAddress } = details;
  return [
    ...(isEGiftCard
      ? [
          {
            title: { text: tr.string(Settings.PERSONAL_INFORMATION), id: ids.PersonalInfoText },
            texts: [say(shippingAddress?.phone, ids.PersonalInfo), say(shippingAddress?.email)],
          },
          {
            title: { text: tr.string(OrderConfirmation.DELIVERY_METHOD), id: ids.DeliveryMethod },
            texts: [say(getDeliveryForEGC(tr, details), ids.DeliveryAddress)],
          },
        ]
      : [shippingBlock(tr, shippingAddress), deliveryBlock(tr, details)]),
    storeAddress && {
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
