import { Bags } from './cart/bags.ts';
import type { Held } from './cart/stock.ts';
import { Catalogue } from './catalogue/catalogue.ts';
import type { Approval } from './checkout/approvals.ts';
import { openGiftCards } from './checkout/giftCards.ts';
import { Clock } from './clock.ts';
import type { OpenPayment } from './europe/payments.ts';
import { FavouriteLists } from './favourites/favourites.ts';
import type { Shop } from './http/call.ts';
import type { Letter } from './http/control.ts';
import type { BankVisit } from './india/payments.ts';
import type { Reservation } from './india/reservations.ts';
import { Members } from './members/members.ts';
import type { Reset } from './members/passwords.ts';
import { seededMembers, signIns } from './members/seeds.ts';
import { Sessions } from './members/session.ts';
import { seedHistory } from './orders/history.ts';
import { Orders } from './orders/orders.ts';
import type { Books } from './orders/place.ts';

declare module './http/call.ts' {
  interface Shop extends ReturnType<typeof create> {}
}

const create = (origin: string, clock = new Clock()) => ({
  /** Where it is reached, for addresses inside of answers: "http://localhost:4010". */
  origin,
  clock,
  catalogue: new Catalogue(),
  /** Who wants to hear when something is back: e-mail address and product code. */
  notices: new Set<string>(),
  /** Whose reviews wait to be read, and what they say. */
  reviews: new Set<string>(),
  members: new Members(seededMembers()),
  sessions: new Sessions(clock),
  resets: new Map<string, Reset>(),
  letters: [] as Letter[],
  books: { charged: [], ordered: [] } as Books,
  /** Who takes our e-mails, and the tokens that may ask. */
  mailing: { tokens: new Set<string>(), subscribers: new Set<string>([signIns.regular.uid]) },
  favourites: new FavouriteLists(),
  bags: new Bags(),
  giftCards: openGiftCards(),
  /** Given out by the card service, and not yet paid with. */
  cardTokens: new Set<string>(),
  approvals: new Map<string, Approval>(),
  openPayments: new Map<string, OpenPayment>(),
  orders: new Orders(),
  reservations: new Map<string, Reservation>(),
  /** What the order management has set aside. */
  held: [] as Held[],
  /** By the tokens of the bank's pages. */
  bankVisits: new Map<string, BankVisit>(),
});

/** A reset begins anew. */
export function openShop(origin: string): Shop {
  const shop = create(origin);
  seedHistory(shop);
  return shop;
}
