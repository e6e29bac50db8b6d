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

/** Its number is its place in the bag: when one leaves, those behind it get new ones. */
export type BagLine = {
  variant: Variant;
  quantity: number;
  /** Where it is picked up. Otherwise it is sent. */
  storeId?: string;
  eGift?: EGiftCardDetails;
};

/** What a shopper has chosen so far. All amounts follow from it. */
export type Bag = {
  guid: string;
  orderNumber: string;
  site: string;
  country: CountryCode;
  /** In which the shopper last asked for it. */
  language?: string;
  member?: Member;
  /** Where a guest used it last. */
  sessionId: string;
  lines: BagLine[];
  vouchers: Offer[];
  /** A free gift stays on offer when the shopper does not want it. */
  declinesGift: boolean;
  modeCode: string;
  address?: Address;
  payment?: PaymentInfo;
  pickup?: PickupDetails;
  wrapped: boolean;
  message?: GiftMessage;
  giftCard?: string;
  email?: string;
  /** In India, the ids of what is set aside for it. */
  reservations?: string[];
  /** An approval page was opened under this token. */
  approval?: { token: string; payer?: string };
};

/** In the words that the app's error table reads. */
export const bagMissing = () =>
  new Refusal(400, {
    description: { errors: [{ type: 'CartError', reason: 'notFound', message: 'There is no such cart' }] },
  });

export class Bags {
  #open = new Map<string, Bag>();
  #nextOrder = 400_001_001;

  create({ member, id }: Session, site: string): Bag {
    const bag: Bag = {
      // Random, so that an app that kept the name of a bag from before a restart does not find a stranger's.
      guid: randomUUID(),
      orderNumber: String(this.#nextOrder++),
      site,
      country: countryOf(site),
      member,
      sessionId: id,
      lines: [],
      vouchers: [],
      declinesGift: false,
      modeCode: 'ground-net',
      wrapped: false,
    };
    this.#open.set(bag.guid, bag);
    return bag;
  }

  find(guid: string | null): Bag | undefined {
    return this.#open.get(guid ?? '');
  }

  /** Members have one in each country, wherever they sign in. */
  currentOf({ member, id }: Session, site: string | undefined): Bag | undefined {
    const country = countryOf(site);
    return [...this.#open.values()].findLast(
      (bag) => bag.country === country && (member ? bag.member === member : !bag.member && bag.sessionId === id),
    );
  }

  /** For a bag whose order came to nothing. */
  renumber(bag: Bag) {
    bag.orderNumber = String(this.#nextOrder++);
  }

  close(bag: Bag) {
    this.#open.delete(bag.guid);
  }
}

/** The bag that the path names, if it is the caller's. Another's looks as if it were not there. */
export function requireBag(call: Call): Bag {
  const session = requireToken(call);
  const { params, shop } = call;
  const bag = params.cart === 'current' ? shop.bags.currentOf(session, params.site) : shop.bags.find(params.cart ?? '');
  if (!bag || bag.member !== session.member || bag.country !== countryOf(params.site)) throw bagMissing();
  bag.language = languageOf(call.query) ?? bag.language;
  return bag;
}

export const isGiftCard = ({ variant }: BagLine): boolean => !!variant.item.style.line.giftCard;
export const isEGiftCard = ({ variant }: BagLine): boolean =>
  variant.item.style.line.giftCard === 'ELECTRONIC_GIFTCARD';

/** Of one product in one order. */
const most = 6;
const mostGiftCards = 5;

export const hasTooManyGiftCards = ({ lines }: Bag, line: BagLine, wanted: number): boolean =>
  isGiftCard(line) &&
  lines.reduce((sum, other) => sum + (other !== line && isGiftCard(other) ? other.quantity : 0), wanted) >
    mostGiftCards;

function stockFor({ variant, storeId }: BagLine, { shop }: Call): number {
  const { catalogue } = shop;
  return storeId
    ? catalogue.stockInStore(variant, storeId)
    : catalogue.stockOnline(variant) + catalogue.stockComing(variant);
}

/** Refuses what is not there, and cuts what is more than one order may hold. */
export function setQuantity(line: BagLine, wanted: number, call: Call): { isCut: boolean } {
  if (!Number.isInteger(wanted) || wanted < 1) throw refusal('ValidationError', 'The quantity must be a whole number');
  const quantity = Math.min(wanted, most);
  if (quantity > stockFor(line, call)) throw refusal('InsufficientStockError', 'There is not enough left');
  line.quantity = quantity;
  return { isCut: quantity < wanted };
}

/** Takes over as much of a guest's bag as there is stock for, and as one order may hold. */
export function merge(from: Bag, into: Bag, call: Call) {
  for (const line of from.lines) {
    if (hasTooManyGiftCards(into, line, line.quantity)) continue;
    const isSame = ({ variant, storeId, eGift }: BagLine) =>
      variant === line.variant && storeId === line.storeId && !eGift && !line.eGift;
    const same = into.lines.find(isSame);
    const quantity = Math.min((same?.quantity ?? 0) + line.quantity, most, stockFor(line, call));
    if (same) same.quantity = Math.max(same.quantity, quantity);
    else if (quantity > 0) into.lines.push({ ...line, quantity });
  }
  for (const voucher of from.vouchers) if (!into.vouchers.includes(voucher)) into.vouchers.push(voucher);
  into.wrapped ||= from.wrapped;
  into.message ??= from.message;
}
