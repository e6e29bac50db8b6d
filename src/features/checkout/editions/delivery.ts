import { committedDay, getEstimatedDeliveryDate, getFormattedDeliveryDate } from '@/commerce/deliveryDates';
import { isDeliveryModeValid, isDeliveryModeValidVKE } from '@/commerce/deliveryModes';
import { isPreOrderBackOrderCart } from '@/commerce/entries';
import { type TextKey, type Texts, trKeys } from '@/i18n';
import { dates } from '@/platform/text';
import type { DeliveryMode } from '@/records/cart';
import type { Checkout } from '../model/checkout';

export type DeliveryRules = {
  /** The bag can be sent this way. */
  isValid: (mode: DeliveryMode | undefined, checkout: Checkout) => boolean;
  /** The day on which it comes, in words, or in figures where it is short. Empty if nobody knows. */
  dateOf?: (tr: Texts, mode: DeliveryMode, checkout: Checkout, isShort?: boolean) => string;
  /** Something is ordered ahead: it is sent later, and only the usual way. */
  isOrderedAhead?: (checkout: Checkout) => boolean;
  /** The shop explains its ways on a page of their own. */
  hasMoreInfo?: boolean;
  button: TextKey;
};

const { Checkout: texts, Common } = trKeys;
const isOrderedAhead = ({ entries }: Checkout) => isPreOrderBackOrderCart(entries);

export const americanDelivery: DeliveryRules = {
  isValid: (mode, checkout) =>
    isDeliveryModeValid(
      mode,
      checkout.paypalExpress,
      checkout.availabilities,
      checkout.reservationDetails,
      isOrderedAhead(checkout),
    ),
  dateOf: (tr, mode, { reservationDetails }, isShort) =>
    getEstimatedDeliveryDate(tr, isShort ? 'MM/DD/YYYY' : 'dddd, MMMM Do', mode, reservationDetails),
  isOrderedAhead,
  hasMoreInfo: true,
  button: Common.CONTINUE,
};

export const indianDelivery: DeliveryRules = {
  isValid: (mode, { paypalExpress, availabilities, reservationDetails }) =>
    isDeliveryModeValid(mode, paypalExpress, availabilities, reservationDetails),
  button: Common.CONTINUE,
};

/** What is set aside has a day of its own, as long as it is sent the way that was planned. */
export const europeanDelivery: DeliveryRules = {
  isValid: (mode, { availabilities, shop }) =>
    isDeliveryModeValidVKE(mode, availabilities, shop.isSfsEligible, shop.defaultDeliveryMode?.code),
  dateOf(tr, mode, { cart, reservationDetails }) {
    const format = 'DD/MM/YYYY';
    const [first] = reservationDetails?.reservationItems ?? [];
    const isPlanned = Boolean(first?.shipVia) && first?.shipVia === mode.omsShipCode;
    const day = isPlanned ? committedDay(first?.allocationDetails[0]?.committedDeliveryDate) : null;
    return day
      ? dates.format(day, format, tr.currentLocale())
      : getFormattedDeliveryDate(tr, format, mode, cart.deliveryAddress?.cnC);
  },
  button: texts.USE_THIS_DELIVERY_OPTION,
};
