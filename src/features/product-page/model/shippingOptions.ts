import { formatShipDate } from '@/commerce/deliveryDates';
import { getOrderByStoreHours } from '@/commerce/stores/hours';
import { type Fulfilment, RADIO_KEY } from '@/commerce/variantStock';
import { type Texts, trKeys } from '@/i18n';
import type { OpeningHours } from '@/records/store';
import { automation } from '@/ui/automation';
import type { Offer } from './offer';
import { isOnBackOrder } from './product';

export const RADIO_STATES = { ERROR: 'error', VALID: 'valid', ACTIVE: 'active', INACTIVE: 'inactive' } as const;
type RadioState = (typeof RADIO_STATES)[keyof typeof RADIO_STATES];

export type ShippingOptionItem = {
  key: Fulfilment;
  value: Fulfilment;
  title: string;
  subTitle: string;
  subTitleState: RadioState;
  automationId: string;
};

const { ShippingOptions } = trKeys;
const { ERROR, VALID, ACTIVE, INACTIVE } = RADIO_STATES;

type PickupState = {
  /** The stock of the store is being requested. */
  isChecking: boolean;
  weekOpeningHours?: OpeningHours[];
  orderThreshold?: number;
  /** The shopper has tried to continue without a size. */
  isSizeWanted: boolean;
};

function getShippingText({ product, variant, shipStock, isNotified }: Offer, texts: Texts) {
  if (!variant) return texts.string(ShippingOptions.SELECT_SIZE_IN_STOCK);
  if (shipStock === undefined) return texts.string(ShippingOptions.CHECKING_STOCK);
  if (shipStock <= 0)
    return texts.string(
      isNotified ? ShippingOptions.OUT_OF_STOCK_TO_SHIP_NOTIFY : ShippingOptions.OUT_OF_STOCK_TO_SHIP,
    );
  const date = product.preOrder
    ? formatShipDate(texts, product.preOrderShipDate)
    : isOnBackOrder(product, variant) && formatShipDate(texts, variant.stock.asnDate);
  return date ? texts.string(ShippingOptions.SHIP_BY_DATE, { date }) : texts.string(ShippingOptions.IN_STOCK_TO_SHIP);
}

function getPickupText({ variant, storeStock, quantity, hasStore }: Offer, pickupState: PickupState, texts: Texts) {
  if (!variant) return texts.string(ShippingOptions.SELECT_SIZE_IN_STOCK);
  if (pickupState.isChecking) return texts.string(ShippingOptions.CHECKING_STOCK);
  if (!hasStore || storeStock === undefined) return texts.string(ShippingOptions.SELECT_STORE_IN_STOCK);
  if (storeStock === 0) return texts.string(ShippingOptions.OUT_OF_STOCK_IN_STORE);
  if (quantity > storeStock) return texts.string(ShippingOptions.QUANTITY_NOT_AVAILABLE);
  return getOrderByStoreHours(texts, pickupState.weekOpeningHours, pickupState.orderThreshold);
}

const getShippingState = ({ variant, shipStock }: Offer): RadioState => {
  if (!variant || shipStock === undefined) return ACTIVE;
  return shipStock > 0 ? VALID : ERROR;
};

function getOptionState(key: Fulfilment, offer: Offer, { isSizeWanted, isChecking }: PickupState): RadioState {
  if (offer.fulfilment !== key) return INACTIVE;
  if (!offer.variant) return isSizeWanted ? ERROR : ACTIVE;
  if (key === RADIO_KEY.SHIP) return getShippingState(offer);
  const { storeStock = 0, quantity, hasStore } = offer;
  if (storeStock > 0 && quantity <= storeStock) return VALID;
  return hasStore && !isChecking ? ERROR : ACTIVE;
}

const createShippingOption = (texts: Texts, subTitle: string, subTitleState: RadioState): ShippingOptionItem => ({
  key: RADIO_KEY.SHIP,
  value: RADIO_KEY.SHIP,
  title: texts.string(ShippingOptions.SHIP),
  subTitle,
  subTitleState,
  automationId: automation.id.ProductDisplay.ProductShipRadioButton,
});

/** The result of the last pin code check. If `delivery_codes` is empty, the shop does not deliver to that pin code. */
type PinCodeCheck = { checkedPinCode?: string; delivery_codes?: unknown[] };

/**
 * India's only delivery mode. Its text shows the stock and whether the shop delivers to the pin code, or the reason why
 * the product could not be added to the bag.
 */
export function getPinCodeOption(
  check: PinCodeCheck = {},
  offer: Offer,
  texts: Texts,
  refusalText?: string,
): ShippingOptionItem {
  if (refusalText && getShippingState(offer) === VALID) return createShippingOption(texts, refusalText, ERROR);
  if (getShippingState(offer) !== VALID || !check.checkedPinCode)
    return createShippingOption(texts, getShippingText(offer, texts), getShippingState(offer));
  const isReached = Boolean(check.delivery_codes?.length);
  const text = isReached ? ShippingOptions.IN_STOCK_TO_SHIP_ELIGIBLE : ShippingOptions.IN_STOCK_TO_SHIP_INELIGIBLE;
  return createShippingOption(texts, texts.string(text), isReached ? VALID : ERROR);
}

/** Shipping and pickup, each with a text about the stock. */
export const getShippingOptions = (offer: Offer, place: PickupState, texts: Texts): ShippingOptionItem[] => [
  createShippingOption(texts, getShippingText(offer, texts), getOptionState(RADIO_KEY.SHIP, offer, place)),
  {
    key: RADIO_KEY.BOPIS,
    value: RADIO_KEY.BOPIS,
    title: texts.string(ShippingOptions.PICK_UP_IN_STORE),
    subTitle: getPickupText(offer, place, texts),
    subTitleState: getOptionState(RADIO_KEY.BOPIS, offer, place),
    automationId: automation.id.ProductDisplay.ProductPickupInStoreRadioButton,
  },
];
