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
};

export class Orders {
  #all: PlacedOrder[] = [];

  add(order: PlacedOrder) {
    this.#all.unshift(order);
  }

  /** By its number, or by the name of the bag that it was. */
  find(name: string | undefined): PlacedOrder | undefined {
    return this.#all.find(({ record }) => record.code === name || record.guid === name);
  }

  /** The newest first. */
  of({ member }: Pick<Bag, 'member'>): PlacedOrder[] {
    return this.#all.filter(({ bag }) => bag.member === member);
  }
}
