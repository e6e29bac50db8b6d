import type { Order, OrderLineGroup } from '../../src/records/order.ts';
import type { Bag } from '../cart/bags.ts';
import type { Quote } from '../cart/pricing.ts';

/** How an order was paid, in the terms of the order service. */
export type Payment = {
  option: 'CREDIT_CARD' | 'PAYPAL' | 'AFTERPAY' | 'VENMO' | 'GIFT_CARD' | 'OTHERS' | 'ONLINE' | 'COD';
  /** The app's name for the payment mode. */
  method: string;
  /** The card type. Other payment methods have a code of their own here. */
  cardType?: string;
  cardNumber?: string;
  userId?: string;
  /** The amount that was paid this way, in the smallest unit. */
  amount: number;
};

export type OrderReturn = {
  /** The entry numbers of the returned lines. */
  entries: number[];
  time: number;
  way: NonNullable<OrderLineGroup['orderReturnType']>;
  /** True until the return has arrived and is checked. */
  isPending?: boolean;
};

export type PlacedOrder = {
  record: Order;
  /** A copy from the time of the order. */
  bag: Bag;
  quoted: Quote;
  email: string;
  placed: number;
  cancelled?: number;
  returns?: OrderReturn[];
  payments: Payment[];
  /**
   * True for a record that is not an order yet: in India it exists before the payment, elsewhere a refused payment
   * leaves it.
   */
  isUnpaid?: boolean;
};

export class Orders {
  #all: PlacedOrder[] = [];

  /**
   * A bag keeps its order number after a refused payment, so the new record replaces the one that the payment has left.
   */
  add(order: PlacedOrder) {
    this.#all = [order, ...this.#all.filter(({ record }) => record.code !== order.record.code)];
  }

  find(number: string | undefined): PlacedOrder | undefined {
    return this.#all.find(({ record }) => record.code === number);
  }

  /** Finds an order by its bag's id, which a cancellation sends. */
  findByBag(guid: string | undefined): PlacedOrder | undefined {
    return this.#all.find(({ isUnpaid, record }) => !isUnpaid && record.guid === guid);
  }

  /** The member's orders. The newest comes first. */
  ofMember({ member }: Pick<Bag, 'member'>): PlacedOrder[] {
    return this.#all.filter(({ bag, isUnpaid }) => !isUnpaid && bag.member === member);
  }
}
