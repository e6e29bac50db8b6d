import type { GiftCardBalance } from '../../src/records/giftCard.ts';
import { requireBag } from '../cart/bags.ts';
import { calculateQuote, cartRecord } from '../cart/record.ts';
import { countries, countryOf } from '../countries.ts';
import { type Call, type Handler, refusal } from '../http/call.ts';
import { requireToken } from '../members/session.ts';
import { placeOrder } from '../orders/place.ts';

/** The balance is in the smallest unit of the currency in which the card is spent. */
type GiftCard = { pin: string; balance: number };

/** Gift cards for trying out the app. They only exist in this local back end. */
const giftCardSeeds = {
  '600649000000000000025': { pin: '1234', balance: 2500 },
  '600649000000000000500': { pin: '1234', balance: 50_000 },
  '600649000000000000000': { pin: '1234', balance: 0 },
};

export const createGiftCards = (): Map<string, GiftCard> =>
  new Map(Object.entries(giftCardSeeds).map(([number, card]) => [number, { ...card }]));

const giftCardErrorPrefix = 'vuv.vkco.giftcard.facades.exception.GiftCard';

function requireGiftCard({ body, shop }: Call): { number: string; card: GiftCard } {
  const number = String(body.giftCardNumber ?? '').replace(/\s/g, '');
  const card = shop.giftCards.get(number);
  if (!card || card.pin !== body.pin)
    throw refusal(`${giftCardErrorPrefix}Exception`, 'The number or the PIN is wrong');
  return { number, card };
}

const checkBalance: Handler = (call): GiftCardBalance => {
  requireToken(call);
  const { card } = requireGiftCard(call);
  const { currency } = countries[countryOf(call.params.site)];
  return { giftCardBalance: card.balance / 100, currencyIso: currency };
};

const applyGiftCard: Handler = (call) => {
  const bag = requireBag(call);
  const { number, card } = requireGiftCard(call);
  if (!card.balance) throw refusal(`${giftCardErrorPrefix}InvalidBalanceException`, 'The gift card is empty');
  bag.giftCard = number;
  return cartRecord(bag, call.shop);
};

const removeGiftCard: Handler = (call) => {
  const bag = requireBag(call);
  bag.giftCard = undefined;
  return cartRecord(bag, call.shop);
};

const payWithGiftCard: Handler = (call) =>
  placeOrder(call, (bag) => {
    if (!bag.giftCard || calculateQuote(bag, call.shop).toPay) {
      throw refusal(`${giftCardErrorPrefix}InvalidBalanceException`, 'The gift card does not cover the order');
    }
    return { option: 'GIFT_CARD', method: 'giftcard', cardNumber: bag.giftCard.slice(-4) };
  });

const giftCardPath = '/users/:user/carts/:cart/checkout/payment/giftcard';

export const giftCardRoutes = {
  [`POST ${giftCardPath}/apply`]: applyGiftCard,
  [`POST ${giftCardPath}/remove`]: removeGiftCard,
  [`POST ${giftCardPath}/place-order`]: payWithGiftCard,
  'POST /giftcard/check-balance': checkBalance,
};
