import type { Address } from '../../src/records/address.ts';
import type { DeliveryMode } from '../../src/records/cart.ts';
import { toLocalAmount } from '../catalogue/offers.ts';
import { refusal, type Shop } from '../http/call.ts';
import { translate } from '../languages/languages.ts';
import { moneyRecord } from '../money.ts';
import { type Bag, type BagLine, isEGiftCard } from './bags.ts';

export const standardModeCode = 'ground-net';

/** `cost` is in US cents. `days` are business days. */
const deliveryModes = [
  { code: standardModeCode, name: 'Standard', description: '3-5 business days', ship: 'GRND', cost: 750, days: 5 },
  { code: 'secondday-ups-gross', name: 'Two-Day', description: '2 business days', ship: '2DAY', cost: 1500, days: 2 },
  {
    code: 'overnight-ups-gross',
    name: 'Overnight',
    description: 'Next business day',
    ship: 'NDAY',
    cost: 2500,
    days: 1,
  },
];

export const pickupMode = { code: 'pickup-in-store', name: 'Pick Up In Store' };

const needsDelivery = (line: BagLine): boolean => !line.storeId && !isEGiftCard(line);

/**
 * True for PO boxes and for military addresses abroad. Only the postal service delivers to these addresses, and only
 * with standard delivery.
 */
const isReachedByPostOnly = ({ line1, line2, region }: Partial<Address> = {}): boolean =>
  /\bp\.? ?o\.? box\b/i.test(`${line1} ${line2}`) || /^A[AEP]$/.test(region?.isocodeShort ?? '');

/** Delivery modes depend on the address, so a bag without an address has none. */
function deliveryModesFor({ address, country }: Bag) {
  if (!address) return [];
  return country === 'IN' || isReachedByPostOnly(address) ? deliveryModes.slice(0, 1) : deliveryModes;
}

export const deliveryModeOf = (bag: Bag) => deliveryModesFor(bag).find(({ code }) => code === bag.modeCode);

/** The bag loses its delivery mode if the mode does not reach the new address. The shop never chooses another one. */
export function setDeliveryAddress(bag: Bag, address: Address | undefined) {
  bag.address = address;
  bag.modeCode = deliveryModeOf(bag)?.code;
}

/**
 * Returns the price of the delivery, or `undefined` if the bag has nothing to deliver. The price is 0 until a delivery
 * mode is chosen. Offers for standard delivery already apply then, so that the bag can mention them.
 */
export function calculateDelivery(bag: Bag): { cost: number; isStandard: boolean } | undefined {
  if (!bag.lines.some(needsDelivery)) return undefined;
  const { code = standardModeCode, cost = 0 } = deliveryModeOf(bag) ?? {};
  return { cost: toLocalAmount(cost, bag.country), isStandard: code === standardModeCode };
}

/** Skips Saturdays and Sundays. Returns a date such as "2027-01-31". */
function addBusinessDays(from: number, days: number): string {
  const date = new Date(from);
  for (let left = days; left > 0; ) {
    date.setUTCDate(date.getUTCDate() + 1);
    if (date.getUTCDay() % 6) left--;
  }
  return date.toISOString().slice(0, 10);
}

/**
 * The delivery date that the order management system promises. It is the date that the bag shows for the same delivery
 * mode.
 */
export const promisedDeliveryDate = (shipCode: string | null, now: number): string =>
  addBusinessDays(now, deliveryModes.find(({ ship }) => ship === shipCode)?.days ?? 5);

export function setDeliveryMode(bag: Bag, shop: Shop, modeCode: unknown) {
  const mode = availableDeliveryModes(bag, shop).find(({ code }) => code === modeCode);
  if (!mode) throw refusal('UnsupportedDeliveryModeError', `The delivery mode ${modeCode} is not supported`);
  bag.modeCode = mode.code;
}

/** The delivery modes that the shopper can choose. `standardCost` is the price of standard delivery after discounts. */
export function availableDeliveryModes(bag: Bag, { clock }: Shop, standardCost?: number): DeliveryMode[] {
  const { country, language, lines } = bag;
  if (!lines.some(needsDelivery)) return [];
  return deliveryModesFor(bag).map(({ code, name, description, ship, cost, days }, i) => ({
    code,
    name: translate(name, language),
    description: translate(description, language),
    deliveryCost: moneyRecord(
      i || standardCost === undefined ? toLocalAmount(cost, country) : standardCost,
      country,
      language,
    ),
    omsShipCode: ship,
    // Ship from store (SFS) is not possible overnight.
    supportsSfs: days > 1,
    estimatedDeliveryDate: addBusinessDays(clock.now(), days),
    placeBeforeMessage: '',
    eddCutoffTimeEnabled: false,
  }));
}
