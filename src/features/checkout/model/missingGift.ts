import type { Checkout } from './checkout';

/** The reservation found nothing left of the gift that comes with the purchase. */
export const hasMissingGift = ({ reservationDetails }: Pick<Checkout, 'reservationDetails'>) =>
  Boolean(reservationDetails?.requestDetails?.notAllocatedItems.length) &&
  (reservationDetails?.reservationItems ?? []).some(
    ({ isAllocated, referenceField6 }) => !isAllocated && referenceField6 === 'GWP',
  );
