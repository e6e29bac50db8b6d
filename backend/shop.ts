import { Bags } from './cart/bags.ts';
import { Catalogue } from './catalogue/catalogue.ts';
import { openGiftCards } from './checkout/giftCards.ts';
import { Clock } from './clock.ts';
import { FavouriteLists } from './favourites/favourites.ts';
import type { Shop } from './http/call.ts';
import { Members } from './members/members.ts';
import { seededMembers, signIns } from './members/seeds.ts';
import { Sessions } from './members/session.ts';
import { seedHistory } from './orders/history.ts';
import { Orders } from './orders/orders.ts';

export function openShop(origin: string): Shop {
  const clock = new Clock();
  const shop: Shop = {
    origin,
    clock,
    catalogue: new Catalogue(),
    notices: new Set(),
    members: new Members(seededMembers()),
    sessions: new Sessions(clock),
    resets: new Map(),
    letters: [],
    books: { charged: [], ordered: [] },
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
  };
  seedHistory(shop);
  return shop;
}
