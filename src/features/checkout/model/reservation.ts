import type { Checkout } from './checkout';

/**
 * The whole bag is reserved, or needs no reservation. Whether the reservation has expired is only checked when the
 * order is placed.
 */
export const isFullyReserved = ({ reservationDetails }: Pick<Checkout, 'reservationDetails'>) =>
  Boolean(reservationDetails?.skipRequest || reservationDetails?.requestDetails?.isAllAllocated);
