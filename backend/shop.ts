import { Bags } from './cart/bags.ts';
import type { HeldStock } from './cart/stock.ts';
import { Catalogue } from './catalogue/catalogue.ts';
import type { Approval } from './checkout/approvals.ts';
import { createGiftCards } from './checkout/giftCards.ts';
import { Clock } from './clock.ts';
import type { OpenPayment } from './europe/payments.ts';
import { FavouriteLists } from './favourites/favourites.ts';
import type { Shop } from './http/call.ts';
import type { SentEmail } from './http/control.ts';
import type { BankVisit } from './india/payments.ts';
import type { Reservation } from './india/reservations.ts';
import { Members } from './members/members.ts';
import type { PasswordReset } from './members/passwords.ts';
import { createSeededMembers, signIns } from './members/seeds.ts';
import { Sessions } from './members/session.ts';
import { seedHistory } from './orders/history.ts';
import { Orders } from './orders/orders.ts';
import type { Books } from './orders/place.ts';

declare module './http/call.ts' {
  interface Shop extends ReturnType<typeof createShopData> {}
}

const createShopData = (origin: string, clock = new Clock()) => ({
  /** The back end's own address, for links in replies: "http://localhost:4010". */
  origin,
  clock,
  catalogue: new Catalogue(),
  /** Requests for a back-in-stock e-mail: e-mail address and product code. */
  backInStockRequests: new Set<string>(),
  /** Submitted reviews, with product and reviewer, so that repetitions can be refused. */
  submittedReviews: new Set<string>(),
  members: new Members(createSeededMembers(clock.now())),
  sessions: new Sessions(clock),
  passwordResets: new Map<string, PasswordReset>(),
  emails: [] as SentEmail[],
  books: { charged: [], ordered: [] } as Books,
  /** The subscribers to marketing e-mails, and the valid tokens for the mailing service. */
  mailing: { tokens: new Set<string>(), subscribers: new Set<string>([signIns.regular.uid]) },
  favourites: new FavouriteLists(),
  bags: new Bags(),
  giftCards: createGiftCards(),
  /** Card tokens that have not been used for a payment yet. */
  cardTokens: new Set<string>(),
  approvals: new Map<string, Approval>(),
  openPayments: new Map<string, OpenPayment>(),
  orders: new Orders(),
  reservations: new Map<string, Reservation>(),
  /** Stock that the order management system has reserved. */
  heldStock: [] as HeldStock[],
  /** Payments at the bank, by the token in the address of the bank's page. */
  bankVisits: new Map<string, BankVisit>(),
});

/** Creates the data of the back end, with test members and their past orders. A reset creates it again. */
export function createShop(origin: string): Shop {
  const shop = createShopData(origin);
  seedHistory(shop);
  return shop;
}
