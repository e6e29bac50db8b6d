import { ignore } from '@/core/ignore';
import {
  AddEditShippingAddressContainer,
  isCopyOf,
  PickupContactInfoScreen,
  type SavedAddress,
  ShippingDetailsContainer,
  ShippingOverviewContainer,
  VerifyShippingAddressContainer,
} from '@/features/addresses';
import type { Address } from '@/records/address';
import type { CheckoutPage, RowProps, StepProps } from '../page/types';

// The address screens do not know the checkout. This file connects them with the steps of the checkout.

/**
 * `edited`: the old version of the address that the shopper is changing. `picked`: the address that was selected in the
 * list.
 */
function createNavigation(
  { goTo, reserve, saveAddress, tools }: CheckoutPage,
  { edited: addressBeforeEdit, picked }: { edited?: Address; picked?: Address },
) {
  const toShipping = (added?: Address) => goTo({ step: 'shipping', added, picked });
  function toOverview() {
    // A failure needs no message here, because the overview shows whether the reservation has worked.
    reserve().catch(ignore);
    goTo({ step: 'overview' });
  }
  function saved({ isInBag, address }: SavedAddress) {
    if (isInBag) return toOverview();
    // If the delivery address was corrected, the bag must get the new version, which may change the total. The overview
    // shows an error if this fails.
    if (addressBeforeEdit && isCopyOf(tools.getCheckout().cart.deliveryAddress, addressBeforeEdit))
      saveAddress(address).catch(ignore);
    toShipping(address);
  }
  return { toShipping: () => toShipping(), toOverview, saved };
}

export const ShippingRow = ({ page: { checkout, goTo }, disabled }: RowProps) => (
  <ShippingOverviewContainer
    address={checkout.cart.deliveryAddress}
    disabled={disabled}
    onGoToShipping={() => goTo({ step: 'shipping' })}
    onGoToAddShippingAddress={() => goTo({ step: 'address' })}
  />
);

export const ShippingStep = ({ place: { added, picked }, page: { goTo, saveAddress } }: StepProps<'shipping'>) => (
  <ShippingDetailsContainer
    added={added}
    pickedBefore={picked}
    saveShippingAddress={saveAddress}
    onGoToOverview={() => goTo({ step: 'overview' })}
    onStartAddAddress={(picked, entered) => goTo({ step: 'address', entered, picked })}
    onStartEditAddress={(edited, picked) => goTo({ step: 'address', edited, picked })}
    onStartAddPickUpLocation={(picked) => goTo({ step: 'address', forPickup: true, picked })}
  />
);

export function AddressStep({ place, page }: StepProps<'address'>) {
  const { edited, entered, forPickup, picked } = place;
  const { toShipping, saved } = createNavigation(page, place);
  return (
    <AddEditShippingAddressContainer
      isCheckoutMode
      edited={edited}
      entered={entered}
      isForPickup={forPickup}
      onCheck={(entered, edited) => page.goTo({ step: 'checkAddress', entered, edited, picked })}
      onPickupPoint={(location) => page.goTo({ step: 'pickupContact', location, picked })}
      onSaved={saved}
      onLeave={toShipping}
    />
  );
}

export function CheckAddressStep({ place, page }: StepProps<'checkAddress'>) {
  const { entered, edited, picked } = place;
  const { toShipping, saved } = createNavigation(page, place);
  return (
    <VerifyShippingAddressContainer
      isCheckoutMode
      entered={entered}
      edited={edited}
      onEdit={() => page.goTo({ step: 'address', entered, edited, picked })}
      onSaved={saved}
      onLeave={toShipping}
    />
  );
}

export function PickupContactStep({ place, page }: StepProps<'pickupContact'>) {
  const { toShipping, toOverview } = createNavigation(page, { picked: place.picked });
  return <PickupContactInfoScreen location={place.location} onSaved={toOverview} onLeave={toShipping} />;
}
