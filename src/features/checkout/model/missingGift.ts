import type { Checkout } from './checkout';

/** The reservation has found that the free gift is out of stock. */
export const hasSoldOutGift = ({ reservationDetails }: Pick<Checkout, 'reservationDetails'>) =>
  Boolean(reservationDetails?.requestDetails?.notAllocatedItems.length) &&
  (reservationDetails?.reservationItems ?? []).some(
    ({ isAllocated, referenceField6 }) => !isAllocated && referenceField6 === 'GWP',
  );
