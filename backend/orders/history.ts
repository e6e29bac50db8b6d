import { standardModeCode } from '../cart/delivery.ts';
import type { Garment } from '../catalogue/productLines.ts';
import { findExampleItem } from '../catalogue/styles.ts';
import { day } from '../clock.ts';
import type { Shop } from '../http/call.ts';
import { signIns } from '../members/seeds.ts';
import { stores } from '../stores/stores.ts';
import { recordOrder } from './place.ts';

type PastOrder = {
  uid: string;
  site: string;
  daysAgo: number;
  /** The number of products, by garment. */
  bought: Partial<Record<Garment, number>>;
  /** The store for pickup. Without one, the order was delivered. */
  storeId?: string;
  /** The product that was returned. */
  returned?: { garment: Garment; daysAgo: number; isPending?: boolean };
};

const { european, indian, regular } = signIns;
/** The orders that exist when the back end starts. */
const pastOrders: PastOrder[] = [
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
const favouriteGarments: Garment[] = ['trousers', 'jacket', 'sneaker'];

function recordPastOrder({ bought, daysAgo, returned, site, storeId, uid }: PastOrder, shop: Shop) {
  const member = shop.members.find(uid);
  if (!member) return;
  const card = member.payments[0];
  const bag = shop.bags.create({ id: '', member, expires: 0 }, site);
  const { firstName, lastName } = member.profile;
  const home = member.addresses[0];
  if (storeId) bag.pickup = { pickupPerson: { firstName, lastName, email: uid, phoneNumber: home?.phone } };
  else {
    bag.address = home;
    bag.modeCode = standardModeCode;
  }
  bag.payment = card;
  for (const [garment, quantity] of Object.entries(bought)) {
    const variant = findExampleItem(garment as Garment)?.variants[1];
    if (variant) bag.lines.push({ variant, quantity, storeId });
  }
  const { cardType, cardNumber } = card ?? {};
  const charge = { option: 'CREDIT_CARD', method: 'express', cardType: cardType?.code, cardNumber } as const;
  const order = recordOrder(bag, charge, shop, shop.clock.now() - daysAgo * day);
  shop.bags.close(bag);
  // `recordOrder` calculates the delivery date from today, so the date is moved back by the age of the order.
  const { deliveryMode } = order.record;
  if (deliveryMode?.estimatedDeliveryDate) {
    const promised = Date.parse(deliveryMode.estimatedDeliveryDate) - daysAgo * day;
    deliveryMode.estimatedDeliveryDate = new Date(promised).toISOString().slice(0, 10);
  }
  if (!returned) return;
  const entries = [Object.keys(bought).indexOf(returned.garment)];
  const time = shop.clock.now() - returned.daysAgo * day;
  order.returns = [{ entries, time, type: 'Online Return', isPending: returned.isPending }];
}

/** Adds past orders and favourites of the test members. `recordOrder` creates the records, as for new orders. */
export function seedHistory(shop: Shop) {
  for (const past of pastOrders) recordPastOrder(past, shop);
  const member = shop.members.find(regular.uid);
  if (!member) return;
  const { codes } = shop.favourites.findOrCreate(member.id);
  codes.push(...favouriteGarments.flatMap((garment) => findExampleItem(garment)?.variants[1]?.code ?? []));
}
