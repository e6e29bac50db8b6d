import { Bags } from './cart/bags.ts';
import type { Garment } from './catalogue/lines.ts';
import { items } from './catalogue/range.ts';
import type { Approvals } from './checkout/approvals.ts';
import { type GiftCards, openGiftCards } from './checkout/giftCards.ts';
import type { OpenPayment } from './europe/payments.ts';
import { FavouriteLists } from './favourites/favourites.ts';
import type { BankVisits } from './india/payments.ts';
import type { Reservations } from './india/reservations.ts';
import type { Mailing } from './members/mailing.ts';
import { Members } from './members/members.ts';
import type { Letter, Resets } from './members/passwords.ts';
import { seededMembers, signIns } from './members/seeds.ts';
import { Sessions } from './members/session.ts';
import { Orders } from './orders/orders.ts';
import { recordOrder } from './orders/place.ts';
import type { Clock, Shop } from './shop.ts';
import { stores } from './stores/stores.ts';

/** What a shop remembers of the people who come, and of their money. */
export type Shoppers = {
  members: Members;
  sessions: Sessions;
  resets: Resets;
  letters: Letter[];
  mailing: Mailing;
  favourites: FavouriteLists;
  bags: Bags;
  giftCards: GiftCards;
  /** Given out by the card service, and not yet paid with. */
  cardTokens: Set<string>;
  approvals: Approvals;
  openPayments: Map<string, OpenPayment>;
  orders: Orders;
  reservations: Reservations;
  bankVisits: BankVisits;
};

export const openShoppers = (clock: Clock): Shoppers => ({
  members: new Members(seededMembers()),
  sessions: new Sessions(clock),
  resets: new Map(),
  letters: [],
  mailing: { tokens: new Set(), subscribers: new Set([signIns.regular.uid]) },
  favourites: new FavouriteLists(),
  bags: new Bags(),
  giftCards: openGiftCards(),
  cardTokens: new Set(),
  approvals: new Map(),
  openPayments: new Map(),
  orders: new Orders(),
  reservations: new Map(),
  bankVisits: new Map(),
});

const day = 24 * 3_600_000;

type Past = {
  uid: string;
  site: string;
  daysAgo: number;
  /** How many of which things. */
  bought: Partial<Record<Garment, number>>;
  /** Waits there, or has been fetched. */
  storeId?: string;
  /** Lines that came back. */
  returned?: { garment: Garment; daysAgo: number; isPending?: boolean };
};

const { european, indian, regular } = signIns;
/** What was ordered before the shop opens. */
const history: Past[] = [
  {
    uid: regular.uid,
    site: 'vellUSSite',
    daysAgo: 45,
    bought: { trousers: 1, tee: 2 },
    returned: { garment: 'tee', daysAgo: 30 },
  },
  { uid: regular.uid, site: 'vellUSSite', daysAgo: 3, bought: { shirt: 1 } },
  { uid: regular.uid, site: 'vellUSSite', daysAgo: 1, bought: { tee: 1 }, storeId: stores[0]?.storeId },
  { uid: indian.uid, site: 'vellINSite', daysAgo: 8, bought: { shirt: 1, belt: 1 } },
  {
    uid: european.uid,
    site: 'vellGBSite',
    daysAgo: 12,
    bought: { trousers: 1, tee: 1 },
    returned: { garment: 'tee', daysAgo: 2, isPending: true },
  },
];
const liked = ['trousers', 'jacket', 'sneaker'];

const variantOf = (garment: string) =>
  items.find(({ style }) => style.line.garment === garment && style.sale === 'normal')?.variants[1];

function recordPast({ bought, daysAgo, returned, site, storeId, uid }: Past, shop: Shop) {
  const member = shop.members.find(uid);
  if (!member) return;
  const card = member.payments[0];
  const bag = shop.bags.create({ id: '', member, expires: 0 }, site);
  const { firstName, lastName } = member.profile;
  const home = member.addresses[0];
  if (storeId) bag.pickup = { pickupPerson: { firstName, lastName, email: uid, phoneNumber: home?.phone } };
  else bag.address = home;
  bag.payment = card;
  for (const [garment, quantity] of Object.entries(bought)) {
    const variant = variantOf(garment);
    if (variant) bag.lines.push({ number: bag.lines.length, variant, quantity, storeId });
  }
  const { cardType, cardNumber } = card ?? {};
  const charge = { option: 'CREDIT_CARD', method: 'express', cardType: cardType?.code, cardNumber } as const;
  const order = recordOrder(bag, charge, shop, shop.clock.now() - daysAgo * day);
  shop.bags.close(bag);
  // The shop has promised a day from now on, as for every bag.
  const { deliveryMode } = order.record;
  if (deliveryMode?.estimatedDeliveryDate) {
    const promised = Date.parse(deliveryMode.estimatedDeliveryDate) - daysAgo * day;
    deliveryMode.estimatedDeliveryDate = new Date(promised).toISOString().slice(0, 10);
  }
  if (!returned) return;
  const entries = [Object.keys(bought).indexOf(returned.garment)];
  const time = shop.clock.now() - returned.daysAgo * day;
  order.returns = [{ entries, time, way: 'Online Return', isPending: returned.isPending }];
}

/** Fills the customers' past, with the same rules as for any order. */
export function seedHistory(shop: Shop) {
  for (const past of history) recordPast(past, shop);
  const member = shop.members.find(regular.uid);
  if (!member) return;
  const { codes } = shop.favourites.open(member.id);
  codes.push(...liked.flatMap((garment) => variantOf(garment)?.code ?? []));
}
