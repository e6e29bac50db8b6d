import { ignore } from '@/core/ignore';
import {
  AddEditShippingAddressContainer,
  PickupContactInfoScreen,
  ShippingDetailsContainer,
  ShippingOverviewContainer,
  VerifyShippingAddressContainer,
} from '@/features/addresses';
import type { Address } from '@/records/address';
import type { CheckoutPage, RowProps, StepProps } from '../page/types';

// Addresses know nothing of the checkout. This is where their ways lead in it.

const waysOut = ({ goTo, reserve }: CheckoutPage) => ({
  toShipping: () => goTo({ step: 'shipping' }),
  saved({ isInBag, added }: { isInBag: boolean; added?: Partial<Address> }) {
    if (!isInBag) return goTo({ step: 'shipping', added });
    // What the reservation has to say stands on the overview.
    reserve().catch(ignore);
    goTo({ step: 'overview' });
  },
});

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
  const { toShipping, saved } = waysOut(page);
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
  const { toShipping, saved } = waysOut(page);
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
  const { toShipping, saved } = waysOut(page);
  return <PickupContactInfoScreen location={location} onSaved={() => saved({ isInBag: true })} onLeave={toShipping} />;
}
