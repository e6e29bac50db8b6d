import { giftWrapFeatureEnabled } from '@/core/featureFlags';
import type { Address } from '@/records/address';
import type { CartEntry, EGiftCardDetails, GiftMessage } from '@/records/cart';
import { type Availability, filterInventoryAsProductCode, shippedFromStore } from './availability';
import { CART_TYPE, getCartType, isCartContainsEGiftCard, isCartContainsGiftCard, isGiftWrap } from './entries';
import type { Reservation } from './reservations';

/** The limit for a gift message in a parcel. E-gift cards allow longer messages. */
export const GIFT_MESSAGE_MAX_LENGTH = 30;

type DeliveryEntry = Pick<CartEntry, 'deliveryMode' | 'deliveryPointOfService'>;
type Entry = DeliveryEntry & { product: Pick<CartEntry['product'], 'code' | 'pdpGroupId'> };

export const isGiftOptionsNotAvailable = (
  entries: Entry[] | undefined,
  availabilities: Availability[] | undefined,
  reservation: Partial<Reservation> | undefined,
  giftWrapEnabled?: boolean,
  giftMessageWithoutGiftWrap?: boolean,
) =>
  !giftWrapFeatureEnabled() ||
  !(giftWrapEnabled || giftMessageWithoutGiftWrap) ||
  getCartType(entries) !== CART_TYPE.SHIP_ONLY ||
  shippedFromStore(availabilities, reservation) ||
  isCartContainsGiftCard(entries) ||
  isCartContainsEGiftCard(entries);

/** True if a product is nearly sold out: such products are shipped without gift wrap. */
export const isGiftWrapNotAvailable = (entries: Entry[] = [], availabilities?: Availability[]) =>
  getCartType(entries) === CART_TYPE.SHIP_ONLY &&
  entries.some(({ product }) => {
    const { dcInventory = 0 } = filterInventoryAsProductCode(product.code, availabilities);
    return dcInventory >= 1 && dcInventory < 5;
  });

type BagWithAddress = { deliveryAddress?: Partial<Address>; entries?: Entry[] };

/**
 * True if the bag has a usable delivery address. An e-gift card needs no street, but its incomplete address stays in
 * the bag and cannot be used for a parcel.
 */
export const hasDeliveryAddress = ({ deliveryAddress, entries }: BagWithAddress) =>
  Boolean(deliveryAddress && (deliveryAddress.line1 || isCartContainsEGiftCard(entries)));

type GiftEntry = Pick<CartEntry, 'entryNumber' | 'extraInfo'>;

/** True if the bag has gift wrap or a gift message. Despite its name, the function does not check for gift cards. */
export const hasGiftCardEntry = (entries: GiftEntry[] = []) =>
  Boolean(entries[0]?.extraInfo) || isGiftWrap(entries.at(-1));

export const giftWrapExtraInfo = (entries: GiftEntry[] = []): GiftMessage =>
  (entries.find(isGiftWrap) ?? entries[0])?.extraInfo ?? {};

/** True if the submitted form removes the bag's gift message. @public */
export const removingGiftMessage = (
  { fromName, toName, message: stored }: GiftMessage,
  { from, to, message }: { from?: string; to?: string; message?: string },
) => Boolean(fromName || toName || stored) && !(from || to || message);

type EGiftCardEntry = Pick<CartEntry, 'egiftCardExtraInfo'>;
type OrderGroups = { entries?: EGiftCardEntry[] }[];

export const getGCExtraInfoFromCart = (deliveryOrderGroups?: OrderGroups): Partial<EGiftCardDetails> =>
  deliveryOrderGroups?.[0]?.entries?.[0]?.egiftCardExtraInfo ?? {};

type BagWithRecipients = { entries?: (Entry & EGiftCardEntry)[]; deliveryOrderGroups?: OrderGroups };

/**
 * False if the bag contains an e-gift card without a recipient: the shopper would pay for it, but the shop could not
 * send it. The back end lists the card twice, and either entry may contain the recipient.
 */
export const isEGiftCardRecipientKnown = ({ entries = [], deliveryOrderGroups = [] }: BagWithRecipients) =>
  !isCartContainsEGiftCard(entries) ||
  [{ entries }, ...deliveryOrderGroups].some((group) =>
    group.entries?.some(({ egiftCardExtraInfo }) => egiftCardExtraInfo?.recipientEmail),
  );

export function normaliseGCExtraInfoToFormValue(deliveryOrderGroups?: OrderGroups) {
  const { fromName = '', toName = '', message = '', recipientEmail = '' } = getGCExtraInfoFromCart(deliveryOrderGroups);
  return { from: fromName, to: toName, giftMessage: message, recipientEmail, recipientEmailConfirm: recipientEmail };
}
