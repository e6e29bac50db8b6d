import { randomUUID } from 'node:crypto';
import type { Address } from '../../src/records/address.ts';
import type { EGiftCardDetails, GiftMessage, PickupDetails } from '../../src/records/cart.ts';
import type { PaymentInfo } from '../../src/records/payment.ts';
import type { Variant } from '../catalogue/catalogue.ts';
import type { Offer } from '../catalogue/offers.ts';
import { type CountryCode, countryOf } from '../countries.ts';
import { type Call, Refusal, refusal } from '../http/call.ts';
import { languageOf } from '../languages/languages.ts';
import type { Member } from '../members/members.ts';
import { requireToken, type Session } from '../members/session.ts';

/**
 * One product in the bag. Its entry number in the API is its index in `lines`, so it can change when another line is
 * removed.
 */
export type BagLine = {
  variant: Variant;
  quantity: number;
  /** The store where the shopper picks the product up. Absent if the product is delivered. */
  storeId?: string;
  eGift?: EGiftCardDetails;
};

/** What the shopper has chosen so far. Prices are not stored, but calculated from this record. */
export type Bag = {
  guid: string;
  orderNumber: string;
  site: string;
  country: CountryCode;
  /** The language of the last request for this bag. */
  language?: string;
  member?: Member;
  /** The session that created or ordered the bag. It identifies guests, who have no member id. */
  sessionId: string;
  lines: BagLine[];
  vouchers: Offer[];
  /**
   * True if the shopper has declined the free gift. The gift stays visible in the bag, so that the shopper can still
   * accept it.
   */
  declinesGift: boolean;
  /** The chosen delivery mode. Absent until the bag has a delivery address. */
  modeCode?: string;
  address?: Address;
  payment?: PaymentInfo;
  pickup?: PickupDetails;
  wrapped: boolean;
  message?: GiftMessage;
  giftCard?: string;
  email?: string;
  /** India only: the ids of the stock reservations for this bag. */
  reservations?: string[];
};

/** The app recognises a missing bag by this `type` and `reason`. */
export const cartNotFoundRefusal = () =>
  new Refusal(400, {
    description: { errors: [{ type: 'CartError', reason: 'notFound', message: 'There is no such cart' }] },
  });

export class Bags {
  #open = new Map<string, Bag>();
  #nextOrder = 400_001_001;

  create({ member, id }: Session, site: string): Bag {
    const bag: Bag = {
      // A phone may still send a cart id from before a restart of the back end. The id is random, so that an old id
      // never opens another shopper's bag.
      guid: randomUUID(),
      orderNumber: String(this.#nextOrder++),
      site,
      country: countryOf(site),
      member,
      sessionId: id,
      lines: [],
      vouchers: [],
      declinesGift: false,
      wrapped: false,
    };
    this.#open.set(bag.guid, bag);
    return bag;
  }

  find(guid: string | null): Bag | undefined {
    return this.#open.get(guid ?? '');
  }

  /**
   * Returns the shopper's current bag in the site's country. A member has the same bag in every session. A guest's bag
   * belongs to one session.
   */
  findCurrent({ member, id }: Session, site: string | undefined): Bag | undefined {
    const country = countryOf(site);
    return [...this.#open.values()].findLast(
      (bag) => bag.country === country && (member ? bag.member === member : !bag.member && bag.sessionId === id),
    );
  }

  /** Gives the bag a new order number, for the next attempt to order it. */
  assignNewOrderNumber(bag: Bag) {
    bag.orderNumber = String(this.#nextOrder++);
  }

  close(bag: Bag) {
    this.#open.delete(bag.guid);
  }
}

/**
 * Returns the bag whose id is in the request's path. For another member's bag, the error is the same as for a missing
 * one.
 */
export function requireBag(call: Call): Bag {
  const session = requireToken(call);
  const { params, shop } = call;
  const bag =
    params.cart === 'current' ? shop.bags.findCurrent(session, params.site) : shop.bags.find(params.cart ?? '');
  if (!bag || bag.member !== session.member || bag.country !== countryOf(params.site)) throw cartNotFoundRefusal();
  bag.language = languageOf(call.query) ?? bag.language;
  return bag;
}

export const isGiftCard = ({ variant }: BagLine): boolean => !!variant.item.style.line.giftCard;
export const isEGiftCard = ({ variant }: BagLine): boolean =>
  variant.item.style.line.giftCard === 'ELECTRONIC_GIFTCARD';

/** The maximum quantity of one product in an order. */
const maxQuantity = 6;
const maxGiftCards = 5;

export const hasTooManyGiftCards = ({ lines }: Bag, line: BagLine, quantity: number): boolean =>
  isGiftCard(line) &&
  lines.reduce((sum, other) => sum + (other !== line && isGiftCard(other) ? other.quantity : 0), quantity) >
    maxGiftCards;

function stockFor({ variant, storeId }: BagLine, { shop }: Call): number {
  const { catalogue } = shop;
  return storeId
    ? catalogue.stockInStore(variant, storeId)
    : catalogue.stockOnline(variant) + catalogue.expectedStock(variant);
}

/** Rejects a quantity above the stock. Reduces a quantity above the limit for one order, and returns `isCut: true`. */
export function setQuantity(line: BagLine, requestedQuantity: number, call: Call): { isCut: boolean } {
  if (!Number.isInteger(requestedQuantity) || requestedQuantity < 1)
    throw refusal('ValidationError', 'The quantity must be a whole number');
  const quantity = Math.min(requestedQuantity, maxQuantity);
  if (quantity > stockFor(line, call)) throw refusal('InsufficientStockError', 'There is not enough left');
  line.quantity = quantity;
  return { isCut: quantity < requestedQuantity };
}

/** Adds the products of a guest's bag to the member's bag, as far as the stock and the limits for one order allow. */
export function mergeBags(from: Bag, into: Bag, call: Call) {
  for (const line of from.lines) {
    if (hasTooManyGiftCards(into, line, line.quantity)) continue;
    const isSame = ({ variant, storeId, eGift }: BagLine) =>
      variant === line.variant && storeId === line.storeId && !eGift && !line.eGift;
    const same = into.lines.find(isSame);
    const quantity = Math.min((same?.quantity ?? 0) + line.quantity, maxQuantity, stockFor(line, call));
    if (same) same.quantity = Math.max(same.quantity, quantity);
    else if (quantity > 0) into.lines.push({ ...line, quantity });
  }
  for (const voucher of from.vouchers) if (!into.vouchers.includes(voucher)) into.vouchers.push(voucher);
  into.wrapped ||= from.wrapped;
  into.message ??= from.message;
}
