import { VellDTO } from '@/commerce/vellDto';
import { type Texts, trKeys } from '@/i18n';
import { formatPromisedDate } from './dates';
import type { Details, Line } from './records';

const { Order, GIFT_CARD } = trKeys;
const { EGC, PGC } = VellDTO.GiftCardType;

export const isGiftCard = ({ styleName }: Line): boolean => styleName === EGC || styleName === PGC;
export const isOrderHistoryForEGC = ([first]: Line[] = []): boolean => first?.styleName === EGC;

export const formatItemCount = (tr: Texts, quantity = 0, isOne = quantity <= 1): string =>
  tr.string(isOne ? Order.ITEM : Order.ITEMS, { quantity });

export const formatOrderNumber = (tr: Texts, number = '') => tr.string(Order.ORDER_NUMBER) + number;

/** The delivery address or, for an e-gift card, the name of the recipient, in one line. */
export function formatShippingAddress(
  tr: Texts,
  { eGiftCardRecipientName, shippingAddress }: Details,
  isEGiftCard: boolean,
) {
  const ship = tr.withColon(tr.string(Order.SHIP));
  if (isEGiftCard) return `${ship} ${eGiftCardRecipientName ?? ''}`;
  if (!shippingAddress) return undefined;
  const { addressLine1, addressLine2, town, region, postalCode } = shippingAddress;
  const place = [region, postalCode].filter(Boolean).join(' ');
  return `${ship} ${[addressLine1, addressLine2?.trim(), town, place].filter(Boolean).join(', ')}`;
}

export const getDeliveryForEGC = (tr: Texts, { eGiftCardRecipientName = '' }: Details) =>
  `${tr.string(GIFT_CARD.SEND_TO).trim()} ${eGiftCardRecipientName}`;

/** True for a pre-ordered or back-ordered product that has not reached the warehouse yet. */
export const isAwaitingStock = ({ preOrder, backOrder, supplyType, isBopis }: Line) =>
  Boolean(preOrder || backOrder) && supplyType === 'ASN' && !isBopis;

export const formatShipDate = (tr: Texts, line: Line) =>
  tr.string(Order.SHIPS_BY, { date: formatPromisedDate(line.estimatedShipDate, 'MMMM Do', tr) });
