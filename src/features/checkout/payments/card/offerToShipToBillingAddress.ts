import { ignore } from '@/core/ignore';
import { tr, trKeys } from '@/i18n';
import type { Address } from '@/records/address';
import { vkaFlows } from '@/store';
import { showConfirmPopup } from '@/ui/popups';
import { ToastNotification } from '@/ui/toast';
import type { CheckoutPage } from '../../page/types';

const { addSavedAddress, verifyAddress } = vkaFlows.addresses;
const { Checkout } = trKeys;

/** Offers to save the billing address and to ship to it. Rejects if the address cannot be checked or saved. */
export async function offerToShipToBillingAddress(entered: Partial<Address>, { saveAddress, tools }: CheckoutPage) {
  const isWanted = await showConfirmPopup({
    message: tr.string(Checkout.UPDATE_TO_SHIPPING),
    confirmText: tr.string(Checkout.CONFIRM),
    cancelText: tr.string(Checkout.REJECT),
  });
  if (!isWanted) return;
  const { country = { isocode: 'US' } } = entered;
  const { avsVerified, commercial } = await verifyAddress(tools.dispatch, { ...entered, country });
  const address = { ...entered, defaultAddress: true, avsVerified, commercial };
  const added = await addSavedAddress(tools.dispatch, address);
  ToastNotification(tr.string(Checkout.SHIPPING_ADDRESS_ADDED));
  // The overview shows an error if this request fails.
  saveAddress(added).catch(ignore);
}
