import { stateCodeOf } from '@/commerce/regions';
import { VellsClient } from '@/core/client';
import { vellsDataSource } from '@/data';
import { tr, trKeys } from '@/i18n';
import { uuid1 } from '@/platform/crypto';
import { type PaymentDetails, PaymentRequest, type SheetEvent } from '@/platform/payments';
import type { ApplePaySheet } from '@/records/payment';
import { trackCheckoutError } from '../checkoutEvents';
import { isSfsEligible, needsVerification, type WalletOrder } from './wallet';
import { walletTrade } from './walletTrades';
import { verifyUSZip } from './zipCode';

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

function newSheet(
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

/** The sheet, with totals that follow the address and the way of delivery that the shopper chooses in it. */
export function openApplePaySheet(order: WalletOrder, data: ApplePaySheet) {
  const { cart } = vellsDataSource;
  const { apple, offers } = walletTrade();
  const isOffered = offers(order);
  const sheet = newSheet(order, data, applePayDetails(data, isOffered));
  let shown = data;
  let changes = 0;

  // Whoever needs the answer waits for that about the newest address, however late an older one comes. Nobody may know it:
  // the address is checked once more before anybody pays.
  let verification: Promise<boolean | undefined> | undefined;

  async function verify(address: Parameters<typeof verifyUSZip>[0]) {
    if (!isSfsEligible()) return false;
    const isVerified = order.countryCode !== 'US' || (await verifyUSZip(address).catch(() => undefined));
    if (needsVerification(order) && isVerified === false) reportUnverifiedAddress(order);
    return isVerified;
  }

  /** Each change gets an answer, or the sheet would wait for ever: the last good totals, when there are no new ones. */
  async function answer({ updateWith }: SheetEvent, calculation: Promise<ApplePaySheet>) {
    changes += 1;
    const change = changes;
    const calculated = await calculation.catch(() => shown);
    if (change === changes) shown = calculated;
    // Until the shopper has named an address there is none to refuse.
    const invalidShipping = needsVerification(order) && (await verification) === false;
    updateWith(applePayDetails(shown, isOffered, invalidShipping));
  }

  const chooseDelivery = (event: SheetEvent) =>
    answer(event, cart.applePayCalculateShippingTax({ shippingIdentifier: sheet.shippingOption ?? '' }));

  function chooseAddress(event: SheetEvent) {
    const { region = '', country = '', city: town = '', postalCode = '' } = sheet.shippingAddress ?? {};
    const isocode = country.toUpperCase();
    const state = stateCodeOf(isocode, region).toUpperCase();
    verification = verify({ town, postalCode, region: { isocode: `${isocode}-${state}`, isocodeShort: state } });
    const address = { administrativeArea: state, countryCode: isocode, locality: town, postalCode };
    return answer(event, cart.applePayCalculateTax({ address: JSON.stringify(address) }));
  }

  sheet.addEventListener('shippingaddresschange', apple.taxFollowsAddress ? chooseAddress : chooseDelivery);
  sheet.addEventListener('shippingoptionchange', chooseDelivery);

  return {
    show: () => sheet.show(),
    /** What the shopper has agreed to when he authorises. */
    total: () => shown.total?.amount,
    isVerified: async () => (await verification) ?? false,
  };
}
