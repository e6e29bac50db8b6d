import { getEstimatedDeliveryDate, getFormattedDeliveryDate, parseCommittedDate } from '@/commerce/deliveryDates';
import { isDeliveryModeValid, isDeliveryModeValidVKE } from '@/commerce/deliveryModes';
import { isPreOrderBackOrderCart } from '@/commerce/entries';
import { type TextKey, type Texts, trKeys } from '@/i18n';
import { dates } from '@/platform/text';
import type { DeliveryMode } from '@/records/cart';
import type { Checkout } from '../model/checkout';

export type DeliveryRules = {
  /** Whether the bag can be shipped with this delivery mode. */
  isValid: (mode: DeliveryMode | undefined, checkout: Checkout) => boolean;
  /** The delivery date as text, in digits if `isShort`. Empty if the date is unknown. */
  formatDate?: (tr: Texts, mode: DeliveryMode, checkout: Checkout, isShort?: boolean) => string;
  /** The bag has pre-orders or back orders. These are shipped later, and only with standard delivery. */
  hasPreOrBackOrders?: (checkout: Checkout) => boolean;
  /** The shop has a page that explains the delivery modes. */
  hasMoreInfo?: boolean;
  buttonText: TextKey;
};

const { Checkout: texts, Common } = trKeys;
const hasPreOrBackOrders = ({ entries }: Checkout) => isPreOrderBackOrderCart(entries);

export const americanDelivery: DeliveryRules = {
  isValid: (mode, checkout) =>
    isDeliveryModeValid(
      mode,
      checkout.paypalExpress,
      checkout.availabilities,
      checkout.reservationDetails,
      hasPreOrBackOrders(checkout),
    ),
  formatDate: (tr, mode, { reservationDetails }, isShort) =>
    getEstimatedDeliveryDate(tr, isShort ? 'MM/DD/YYYY' : 'dddd, MMMM Do', mode, reservationDetails),
  hasPreOrBackOrders,
  hasMoreInfo: true,
  buttonText: Common.CONTINUE,
};

export const indianDelivery: DeliveryRules = {
  isValid: (mode, { paypalExpress, availabilities, reservationDetails }) =>
    isDeliveryModeValid(mode, paypalExpress, availabilities, reservationDetails),
  buttonText: Common.CONTINUE,
};

/**
 * A reservation has its own delivery date, but only for the delivery mode that was reserved. All other modes show the
 * date in their own record.
 */
export const europeanDelivery: DeliveryRules = {
  isValid: (mode, { availabilities, shop }) =>
    isDeliveryModeValidVKE(mode, availabilities, shop.isSfsEligible, shop.defaultDeliveryMode?.code),
  formatDate(tr, mode, { cart, reservationDetails }) {
    const format = 'DD/MM/YYYY';
    const [first] = reservationDetails?.reservationItems ?? [];
    const isPlanned = Boolean(first?.shipVia) && first?.shipVia === mode.omsShipCode;
    const day = isPlanned ? parseCommittedDate(first?.allocationDetails[0]?.committedDeliveryDate) : null;
    return day
      ? dates.format(day, format, tr.currentLocale())
      : getFormattedDeliveryDate(tr, format, mode, cart.deliveryAddress?.cnC);
  },
  buttonText: texts.USE_THIS_DELIVERY_OPTION,
};
