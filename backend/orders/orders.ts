import type { Order, OrderLineGroup } from '../../src/records/order.ts';
import type { Bag } from '../cart/bags.ts';
import type { Quote } from '../cart/pricing.ts';

/** How an order was paid, in the terms of the order service. */
export type Payment = {
  option: 'CREDIT_CARD' | 'PAYPAL' | 'AFTERPAY' | 'VENMO' | 'GIFT_CARD' | 'OTHERS' | 'ONLINE' | 'COD';
  /** The app's name for the payment method. */
  method: string;
  /** The card type, or the code of another payment method. */
  cardType?: string;
  cardNumber?: string;
  userId?: string;
  /** The amount that was paid this way, in the currency's smallest unit. */
  amount: number;
};

export type OrderReturn = {
  /** The entry numbers of the returned lines. */
  entries: number[];
  time: number;
  type: NonNullable<OrderLineGroup['orderReturnType']>;
  /** True until the return has arrived and is checked. */
  isPending?: boolean;
};

export type PlacedOrder = {
  record: Order;
  /** A copy of the bag from the time of the order. */
  bag: Bag;
  quoted: Quote;
  email: string;
  /** The times of the order and of its cancellation, in milliseconds. */
  placed: number;
  cancelled?: number;
  returns?: OrderReturn[];
  payments: Payment[];
  /**
   * True if the order has not been paid. Each order is recorded before its payment, and the record stays unpaid if the
   * payment is refused.
   */
  isUnpaid?: boolean;
};

export class Orders {
  #all: PlacedOrder[] = [];

  /**
   * Stores an order. If a payment for the same bag was refused before, the new order has the same number and replaces
   * the unpaid one.
   */
  add(order: PlacedOrder) {
    this.#all = [order, ...this.#all.filter(({ record }) => record.code !== order.record.code)];
  }

  find(number: string | undefined): PlacedOrder | undefined {
    return this.#all.find(({ record }) => record.code === number);
  }

  /** Finds an order by its bag's id. The app sends this id to cancel an order. */
  findByBag(guid: string | undefined): PlacedOrder | undefined {
    return this.#all.find(({ isUnpaid, record }) => !isUnpaid && record.guid === guid);
  }

  /** Returns the member's orders, the newest first. */
  ofMember({ member }: Pick<Bag, 'member'>): PlacedOrder[] {
    return this.#all.filter(({ bag, isUnpaid }) => !isUnpaid && bag.member === member);
  }
}
