import { shippedFromStore, skippedAvailabilityCheck, skippedReservationCheck } from '@/commerce/availability';
import { isValidDelieveryModeForShipping, isValidPreOrderBackOrderDelivery } from '@/commerce/deliveryModes';
import { isPreOrderBackOrderCart } from '@/commerce/entries';
import { VellsClient } from '@/core/client';
import { vellsDataSource } from '@/data';
import { tr, trKeys } from '@/i18n';
import { uuid1 } from '@/platform/crypto';
import { type PaymentDetails, PaymentRequest, type SheetEvent } from '@/platform/payments';
import type { ApplePaySheet } from '@/records/payment';
import { trackCheckoutError } from '../checkoutEvents';
import { isSfsEligible, needsVerification, type WalletOrder } from './wallet';
import { verifyUSZip } from './zipCode';

type Shown = Partial<Pick<WalletOrder, 'availabilities' | 'cartEntries' | 'prevReservationDetails'>>;

/** How the bag can be sent: not everything that a store sends arrives the same day, or the next. */
export function isOffered({ availabilities, cartEntries, prevReservationDetails }: Shown) {
  const isSkipped = skippedAvailabilityCheck(availabilities) || skippedReservationCheck(prevReservationDetails);
  if (isPreOrderBackOrderCart(cartEntries)) return isValidPreOrderBackOrderDelivery;
  if (isSkipped || !shippedFromStore(availabilities, prevReservationDetails))
    return (method: string) => method !== 'same-day-delivery';
  return (method: string) => isValidDelieveryModeForShipping(method, prevReservationDetails?.show2Day);
}

export function applePayDetails(
  { lineItems, currencyCode, shippingMethods, total }: Partial<ApplePaySheet>,
  offered: (method: string) => boolean,
  invalidShipping = false,
): PaymentDetails {
  const money = (value = 'never') => ({ currency: currencyCode ?? 'never', value });
  return {
    id: uuid1(),
    invalidShipping,
    displayItems: (lineItems ?? []).map(({ label = 'never', amount }) => ({ label, amount: money(amount) })),
    shippingOptions: (shippingMethods ?? [])
      .filter(({ identifier }) => offered(identifier))
      .map(({ identifier = 'never', label = 'never', detail = 'never', amount }) => ({
        id: identifier,
        label,
        detail,
        amount: money(amount),
      })),
    total: { label: tr.string(trKeys.Checkout.VENDOR), amount: money(total?.amount || '0') },
  };
}

export const reportUnverifiedAddress = ({ cartEntries }: WalletOrder) =>
  trackCheckoutError(cartEntries, 'Apple Pay Place Order - Unverified Address Error');

export function newApplePaySheet(
  { countryCode, currencyCode, pickupOnly }: WalletOrder,
  { supportedNetworks = [] }: Partial<ApplePaySheet>,
  details: PaymentDetails,
) {
  const merchantIdentifier = VellsClient.getInstance().getApplePayMerchantId();
  const networks = supportedNetworks.map((network) => network.toLowerCase());
  const data = { merchantIdentifier, supportedNetworks: networks, countryCode, currencyCode };
  return new PaymentRequest([{ supportedMethods: 'apple-pay', data }], details, {
    requestPayerPhone: true,
    requestPayerEmail: true,
    requestBilling: true,
    requestShipping: !pickupOnly,
  });
}

/** Each change gets an answer, or the sheet would wait for ever: the last good totals, when there are no new ones. */
export function answerChanges(first: ApplePaySheet, draw: (data: ApplePaySheet) => Promise<PaymentDetails>) {
  let shown = first;
  let changes = 0;
  return async ({ updateWith }: SheetEvent, calculation: Promise<ApplePaySheet>) => {
    changes += 1;
    const change = changes;
    const calculated = await calculation.catch(() => shown);
    if (change === changes) shown = calculated;
    updateWith(await draw(shown));
  };
}

/** The sheet, with totals that follow the address and the way of delivery that the shopper chooses in it. */
export function openApplePaySheet(order: WalletOrder, data: ApplePaySheet) {
  const { countryCode, availabilities, prevReservationDetails } = order;
  const sheet = newApplePaySheet(order, data, applePayDetails(data, isOffered(order)));

  // Whoever needs the answer waits for that about the newest address, however late an older one comes.
  let verification: Promise<boolean> | undefined;

  async function verify(address: Parameters<typeof verifyUSZip>[0]) {
    if (!isSfsEligible()) return false;
    const isVerified = countryCode !== 'US' || (await verifyUSZip(address).catch(() => false));
    if (needsVerification(order) && !isVerified) reportUnverifiedAddress(order);
    return isVerified;
  }

  const answer = answerChanges(data, async (shown) => {
    // Until the shopper has named an address there is none to refuse.
    const invalidShipping = needsVerification(order) && verification !== undefined && !(await verification);
    return applePayDetails(shown, isOffered({ availabilities, prevReservationDetails }), invalidShipping);
  });

  sheet.addEventListener('shippingaddresschange', (event) => {
    const { region = '', country = '', city: town = '', postalCode = '' } = sheet.shippingAddress ?? {};
    const [state, isocode] = [region.toUpperCase(), country.toUpperCase()];
    verification = verify({ town, postalCode, region: { isocode: `${isocode}-${state}`, isocodeShort: state } });
    const address = { administrativeArea: state, countryCode: isocode, locality: town, postalCode };
    answer(event, vellsDataSource.cart.applePayCalculateTax({ address: JSON.stringify(address) }));
  });
  sheet.addEventListener('shippingoptionchange', (event) => {
    const shippingIdentifier = sheet.shippingOption ?? '';
    answer(event, vellsDataSource.cart.applePayCalculateShippingTax({ shippingIdentifier }));
  });

  return { show: () => sheet.show(), isVerified: async () => (await verification) ?? false };
}
