import { findStateCode } from '@/commerce/regions';
import { VellsClient } from '@/core/client';
import { vellsDataSource } from '@/data';
import { isVka } from '@/env';
import { tr, trKeys } from '@/i18n';
import { uuid1 } from '@/platform/crypto';
import { type PaymentDetails, PaymentRequest, type SheetEvent } from '@/platform/payments';
import type { ApplePaySheet } from '@/records/payment';
import { trackCheckoutError } from '../checkoutEvents';
import { getState } from '../state';
import { isSfsEligible, needsVerifiedAddress, type WalletOrder } from './wallet';
import { walletEdition } from './walletEditions';
import { verifyUSZip } from './zipCode';

export function createApplePayDetails(
  { lineItems, currencyCode, shippingMethods, total }: Partial<ApplePaySheet>,
  isPossible: (method: string) => boolean,
  invalidShipping = false,
): PaymentDetails {
  const money = (value = 'never') => ({ currency: currencyCode ?? 'never', value });
  return {
    id: uuid1(),
    invalidShipping,
    displayItems: (lineItems ?? []).map(({ label = 'never', amount }) => ({ label, amount: money(amount) })),
    shippingOptions: (shippingMethods ?? [])
      .filter(({ identifier }) => isPossible(identifier))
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

function createSheet(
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

/**
 * Prepares the Apple Pay sheet. When the shopper chooses another address or delivery mode in the sheet, its totals
 * change.
 */
export function createApplePaySheet(order: WalletOrder, data: ApplePaySheet) {
  const { cart } = vellsDataSource;
  const { apple, createDeliveryModeCheck } = walletEdition();
  const isOffered = createDeliveryModeCheck(order);
  const sheet = createSheet(order, data, createApplePayDetails(data, isOffered));
  let sheetData = data;
  let changes = 0;

  // The check of the address that was chosen last, so that a late result for an older address is ignored. If the check
  // fails, it resolves to `undefined`, and the sheet shows no error: an address that must be verified is checked again
  // before the payment.
  let verification: Promise<boolean | undefined> | undefined;

  async function verify(address: Parameters<typeof verifyUSZip>[0]) {
    // In Europe, the address is checked after the authorisation.
    if (!isVka) return undefined;
    if (!isSfsEligible()) return false;
    const isVerified = order.countryCode !== 'US' || (await verifyUSZip(address).catch(() => undefined));
    if (needsVerifiedAddress(order) && isVerified === false) reportUnverifiedAddress(order);
    return isVerified;
  }

  /**
   * Every change in the sheet needs an answer, or the sheet waits forever. If the new totals cannot be fetched, the
   * answer contains the last ones.
   */
  async function answer({ updateWith }: SheetEvent, calculation: Promise<ApplePaySheet>) {
    changes += 1;
    const change = changes;
    const calculated = await calculation.catch(() => sheetData);
    if (change === changes) sheetData = calculated;
    // `verification` is undefined until the shopper has chosen an address.
    const invalidShipping = needsVerifiedAddress(order) && (await verification) === false;
    updateWith(createApplePayDetails(sheetData, isOffered, invalidShipping));
  }

  const chooseDelivery = (event: SheetEvent) =>
    answer(event, cart.applePayCalculateShippingTax({ shippingIdentifier: sheet.shippingOption ?? '' }));

  function chooseAddress(event: SheetEvent) {
    const { region = '', country = '', city: town = '', postalCode = '' } = sheet.shippingAddress ?? {};
    const isocode = country.toUpperCase();
    const state = findStateCode(isocode, region).toUpperCase();
    verification = verify({ town, postalCode, region: { isocode: `${isocode}-${state}`, isocodeShort: state } });
    const administrativeArea = apple.taxFollowsAddress ? state : isocode;
    const address = { administrativeArea, countryCode: isocode, locality: town, postalCode };
    const { deliveryAddress: bagAddress } = getState().cart.data;
    // The tax may depend on the street, which the sheet does not reveal. If the bag's address has the same town and
    // postal code, the bag's own total is right.
    const isBagAddress = bagAddress?.postalCode === postalCode && bagAddress?.town === town;
    return answer(
      event,
      isBagAddress ? cart.applePayRequestData() : cart.applePayCalculateTax({ address: JSON.stringify(address) }),
    );
  }

  // If the bag has no address, the shop offers no delivery modes until it gets the address from the sheet.
  const needsAddress = apple.taxFollowsAddress || !data.shippingMethods?.length;
  sheet.addEventListener('shippingaddresschange', needsAddress ? chooseAddress : chooseDelivery);
  sheet.addEventListener('shippingoptionchange', chooseDelivery);

  return {
    show: () => sheet.show(),
    /** The total that the shopper authorises. */
    total: () => sheetData.total?.amount,
    isVerified: async () => (await verification) ?? false,
  };
}
