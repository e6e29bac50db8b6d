import type { Order, OrderLineGroup } from '../../src/records/order.ts';
import type { Bag } from '../cart/bags.ts';
import type { Quote } from '../cart/pricing.ts';

/** As the order service names them. */
export type Payment = {
  option: 'CREDIT_CARD' | 'PAYPAL' | 'AFTERPAY' | 'VENMO' | 'GIFT_CARD' | 'OTHERS' | 'ONLINE' | 'COD';
  /** As the app's payment modes are called. */
  method: string;
  /** For other ways, their own sign stands here. */
  cardType?: string;
  cardNumber?: string;
  userId?: string;
  /** What it paid, in the smallest unit. */
  amount: number;
};

/** What came back of an order. */
export type Return = {
  /** As many lines of the order as these name, by their numbers. */
  entries: number[];
  time: number;
  way: NonNullable<OrderLineGroup['orderReturnType']>;
  /** On its way, or being looked at. */
  isPending?: boolean;
};

export type PlacedOrder = {
  record: Order;
  /** As it was when the order was placed. */
  bag: Bag;
  quoted: Quote;
  email: string;
  placed: number;
  cancelled?: number;
  returns?: Return[];
  payments: Payment[];
  /** A record, and no order: in India there is one before the payment, elsewhere a refused payment leaves it behind. */
  isUnpaid?: boolean;
};

export class Orders {
  #all: PlacedOrder[] = [];

  /** A bag keeps its number after a refused payment, so its order takes the place of what that has left there. */
  add(order: PlacedOrder) {
    this.#all = [order, ...this.#all.filter(({ record }) => record.code !== order.record.code)];
  }

  find(number: string | undefined): PlacedOrder | undefined {
    return this.#all.find(({ record }) => record.code === number);
  }

  /** Who cancels an order names the bag that it was. */
  findBag(guid: string | undefined): PlacedOrder | undefined {
    return this.#all.find(({ isUnpaid, record }) => !isUnpaid && record.guid === guid);
  }

  /** The newest first. */
  of({ member }: Pick<Bag, 'member'>): PlacedOrder[] {
    return this.#all.filter(({ bag, isUnpaid }) => !isUnpaid && bag.member === member);
  }
}
