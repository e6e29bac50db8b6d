import type { Checkout } from './checkout';

/** All of the bag waits for this order, or nothing has to. When that ends is asked when the order is placed. */
export const isFullyReserved = ({ reservationDetails }: Pick<Checkout, 'reservationDetails'>) =>
  Boolean(reservationDetails?.skipRequest || reservationDetails?.requestDetails?.isAllAllocated);
