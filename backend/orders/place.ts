import type { EGiftCardDetails } from '../../src/records/cart.ts';
import type { Order } from '../../src/records/order.ts';
import { type Bag, isEGiftCard, requireBag, setQuantity } from '../cart/bags.ts';
import { deliveryModeOf } from '../cart/delivery.ts';
import { calculateQuote, purchaseRecord } from '../cart/record.ts';
import { priceOf } from '../catalogue/catalogue.ts';
import { isEuropean } from '../countries.ts';
import { type Call, refusal, type Shop } from '../http/call.ts';
import { earnCoins } from '../members/members.ts';
import { requireToken } from '../members/session.ts';
import { seededInteger } from '../random.ts';
import type { Payment, PlacedOrder } from './orders.ts';

/** The total of a bag, in the currency's smallest unit. */
type BookedTotal = { guid: string; total: number };
/**
 * What banks have charged, and what was ordered, since the last start or reset. Tests compare the two through
 * `/_control`.
 */
export type Books = { charged: BookedTotal[]; ordered: BookedTotal[] };

export type Charge = Omit<Payment, 'amount'>;

/**
 * Creates the record of an order, without any checks and without a payment. The past orders of the test members are
 * also created with this function.
 */
export function recordOrder(bag: Bag, charge: Charge, shop: Shop, placed: number): PlacedOrder {
  const quoted = calculateQuote(bag, shop);
  const byCard = quoted.paidByGiftCard;
  const payments: Payment[] = [];
  if (quoted.toPay || !byCard) payments.push({ ...charge, amount: quoted.toPay });
  if (byCard) {
    payments.push({ option: 'GIFT_CARD', method: 'giftcard', cardNumber: bag.giftCard?.slice(-4), amount: byCard });
  }
  // A copy, because the member may change the address or the card later.
  const purchase = structuredClone(purchaseRecord(bag, shop, quoted));
  const record: Order = {
    ...purchase,
    // The bag counts a declined gift in `totalItems`. The order does not contain the gift, so it must not count it.
    totalItems: purchase.totalUnitCount,
    allocatedOrderNumber: bag.orderNumber,
    paymentMethod: charge.method,
  };
  const email = bag.member?.profile.uid ?? bag.email ?? bag.address?.email ?? bag.pickup?.pickupPerson?.email ?? '';
  const order = { record, bag: { ...bag, lines: [...bag.lines] }, quoted, email, placed, payments };
  shop.orders.add(order);
  return order;
}

export function requireOrderable(bag: Bag, call: Call) {
  const { lines, address, pickup } = bag;
  if (!lines.length) throw refusal('CartError', 'The cart is empty');
  if (lines.some(({ storeId }) => storeId) && !pickup?.pickupPerson) {
    throw refusal('CartError', 'Nobody is named to pick the order up');
  }
  const isSent = lines.some((line) => !line.storeId && !isEGiftCard(line));
  if (isSent ? !address?.line1 : lines.some(isEGiftCard) && !address?.email) {
    throw refusal('CartAddressError', 'The delivery address is missing');
  }
  if (isSent && !deliveryModeOf(bag)) throw refusal('CartError', 'The delivery mode is missing');
  for (const line of lines) setQuantity(line, line.quantity, call);
}

/** Creates an e-gift card and sends it by e-mail. Only this e-mail contains the PIN. */
function sendGiftCard({ giftCards, emails }: Shop, order: string, value: number, greeting: EGiftCardDetails) {
  const number = `600649${order.padStart(15, '0')}`;
  const pin = String(seededInteger(1000, 9999, number));
  giftCards.set(number, { pin, balance: value });
  emails.push({
    to: greeting.recipientEmail,
    subject: `${greeting.fromName} has sent you a gift card`,
    text: `${greeting.message}\nNumber ${number}, PIN ${pin}`,
  });
}

/**
 * Completes a paid order: reduces the stock, uses up gift card, vouchers and reservations, adds coins and sends e-gift
 * cards.
 */
export function completeOrder({ bag, placed, quoted, record }: PlacedOrder, shop: Shop) {
  const { books, catalogue, giftCards } = shop;
  books.ordered.push({ guid: bag.guid, total: quoted.total });
  for (const { variant, quantity, storeId } of bag.lines) catalogue.takeStock(variant, quantity, storeId);
  shop.heldStock = shop.heldStock.filter((reservation) => reservation.order !== record.code);
  for (const id of bag.reservations ?? []) shop.reservations.delete(id);
  const card = bag.giftCard && giftCards.get(bag.giftCard);
  if (card) card.balance -= quoted.paidByGiftCard;
  for (const { offer } of quoted.applied) if (offer.voucher) bag.member?.usedVouchers.push(offer.voucher);
  if (bag.member && isEuropean(bag.country)) {
    const { value, currencyIso } = record.totalPriceWithTax;
    // Members get ten coins for each whole pound, euro and so on. In the Czech Republic, they get ten for each 25
    // crowns.
    const points = Math.floor(value / (currencyIso === 'CZK' ? 25 : 1)) * 10;
    earnCoins(bag.member, record.code, points, placed, 'Purchase');
  }
  for (const { eGift, variant } of bag.lines)
    if (eGift) sendGiftCard(shop, record.code, priceOf(variant, bag.country).now, eGift);
}

/**
 * Turns the bag into an order. `pay` is called after all checks, and throws if the payment is refused. The bag is
 * removed at the end.
 */
export function placeOrder(call: Call, pay: (bag: Bag) => Charge): Order {
  const { id } = requireToken(call);
  const { shop } = call;
  const bag = requireBag(call);
  bag.sessionId = id;
  requireOrderable(bag, call);
  recordOrder(bag, { option: 'OTHERS', method: '' }, shop, shop.clock.now()).isUnpaid = true;
  const charge = pay(bag);
  const order = recordOrder(bag, charge, shop, shop.clock.now());
  shop.books.charged.push({ guid: bag.guid, total: order.quoted.total });
  completeOrder(order, shop);
  shop.bags.close(bag);
  return order.record;
}
