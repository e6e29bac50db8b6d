import { ignore } from '@/core/ignore';
import {
  AddEditShippingAddressContainer,
  goesTo,
  PickupContactInfoScreen,
  type Saved,
  ShippingDetailsContainer,
  ShippingOverviewContainer,
  VerifyShippingAddressContainer,
} from '@/features/addresses';
import type { Address } from '@/records/address';
import type { CheckoutPage, RowProps, StepProps } from '../page/types';

// Addresses know nothing of the checkout. This is where their ways lead in it.

/** `edited`: the address that is being changed, as it was. */
function waysOut({ checkout, goTo, reserve, saveAddress }: CheckoutPage, edited?: Address) {
  const { deliveryAddress: inBag } = checkout.cart;
  const toShipping = (added?: Address) => goTo({ step: 'shipping', added });
  function toOverview() {
    // What the reservation has to say stands there.
    reserve().catch(ignore);
    goTo({ step: 'overview' });
  }
  function saved({ isInBag, address }: Saved) {
    if (isInBag) return toOverview();
    // The parcel follows an address that was corrected, and the total with it. The overview tells if it can't.
    if (edited && goesTo(inBag, edited)) saveAddress(address).catch(ignore);
    toShipping(address);
  }
  return { toShipping: () => toShipping(), toOverview, saved };
}

export const ShippingRow = ({ page: { goTo }, disabled }: RowProps) => (
  <ShippingOverviewContainer
    disabled={disabled}
    onGoToShipping={() => goTo({ step: 'shipping' })}
    onGoToAddShippingAddress={() => goTo({ step: 'address' })}
  />
);

export const ShippingStep = ({ place: { added }, page: { goTo, saveAddress } }: StepProps<'shipping'>) => (
  <ShippingDetailsContainer
    added={added}
    saveShippingAddress={saveAddress}
    onGoToOverview={() => goTo({ step: 'overview' })}
    onStartAddAddress={() => goTo({ step: 'address' })}
    onStartEditAddress={(edited) => goTo({ step: 'address', edited })}
    onStartAddPickUpLocation={() => goTo({ step: 'address', forPickup: true })}
  />
);

export function AddressStep({ place: { edited, entered, forPickup }, page }: StepProps<'address'>) {
  const { toShipping, saved } = waysOut(page, edited);
  return (
    <AddEditShippingAddressContainer
      isCheckoutMode
      edited={edited}
      entered={entered}
      isForPickup={forPickup}
      onCheck={(entered, edited) => page.goTo({ step: 'checkAddress', entered, edited })}
      onPickupPoint={(location) => page.goTo({ step: 'pickupContact', location })}
      onSaved={saved}
      onLeave={toShipping}
    />
  );
}

export function CheckAddressStep({ place: { entered, edited }, page }: StepProps<'checkAddress'>) {
  const { toShipping, saved } = waysOut(page, edited);
  return (
    <VerifyShippingAddressContainer
      isCheckoutMode
      entered={entered}
      edited={edited}
      onEdit={() => page.goTo({ step: 'address', entered, edited })}
      onSaved={saved}
      onLeave={toShipping}
    />
  );
}

export function PickupContactStep({ place: { location }, page }: StepProps<'pickupContact'>) {
  const { toShipping, toOverview } = waysOut(page);
  return <PickupContactInfoScreen location={location} onSaved={toOverview} onLeave={toShipping} />;
}
