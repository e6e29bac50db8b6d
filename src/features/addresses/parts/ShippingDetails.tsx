import { useEffect, useEffectEvent, useState } from 'react';
import { clickAndCollect, shipToAddress } from '@/core/featureFlags';
import { useSingleFlight } from '@/core/waiting';
import { trKeys, useTr } from '@/i18n';
import { Text, View } from '@/platform/ui';
import type { Address } from '@/records/address';
import { getState, useAppSelector } from '@/store';
import { trackCheckoutShippingStep, trackCheckoutShippingStepCompleted } from '@/store/checkoutEvents';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, ErrorLabelRedux } from '@/ui/controls';
import { PopupStep } from '@/ui/popups';
import { useStillHere } from '@/ui/screen';
import { CheckoutStyles } from '@/ui/styles';
import { addressEdition } from '../editions';
import { isBagChanging } from '../model/isBagChanging';
import { findDefaultAddress, findSelectedAddress, getUnsavedBagAddress } from '../model/savedAddresses';
import { useSavedAddresses } from '../useSavedAddresses';
import { AddressRow, SavedAddressesSelectContainer } from './SavedAddressesSelect';

const { Checkout, ShippingInformation } = trKeys;
const testIds = automation.id.ShippingDetails;

type Props = {
  /** The address that the shopper has just saved. */
  added?: Address;
  /** The address that was selected when the shopper left this step to add or edit an address. */
  pickedBefore?: Address;
  /** Sets the delivery address of the bag. If this rejects, the cart slice contains the reason. */
  saveShippingAddress: (address: Address) => Promise<unknown>;
  onGoToOverview: () => void;
  /** `entered` contains the initial values of the new address. */
  onStartAddAddress: (picked?: Address, entered?: Partial<Address>) => void;
  onStartEditAddress: (address: Address, picked?: Address) => void;
  onStartAddPickUpLocation: (picked?: Address) => void;
};

/**
 * Returns the address that the shopper has tapped. Before the first tap, this is `before` or else the delivery address
 * of the bag. With `followsBag`, a new delivery address replaces it, for example the new copy of a corrected address.
 */
function usePickedAddress(before?: Address) {
  const inBag = useAppSelector(({ cart }) => cart.data.deliveryAddress);
  const [previousId, setPreviousId] = useState(inBag?.id);
  const [first, setFirst] = useState<Partial<Address> | undefined>(before ?? inBag);
  const [tapped, setTapped] = useState<Address>();
  if (addressEdition().selectionStep.followsBag && inBag?.id !== previousId) {
    setPreviousId(inBag?.id);
    setFirst(inBag);
  }
  return { inBag, picked: tapped ?? first, setPicked: setTapped };
}

/** The step of the checkout where the shopper selects the delivery address. */
export function ShippingDetailsContainer({
  added,
  pickedBefore,
  saveShippingAddress,
  onGoToOverview,
  ...callbacks
}: Props) {
  const tr = useTr();
  const { selectionStep, isSavingOptional } = addressEdition();
  const isStillHere = useStillHere();
  const book = useSavedAddresses({ isRead: added !== undefined });
  const { inBag, picked, setPicked } = usePickedAddress(added ?? pickedBefore);
  const isBusy = useAppSelector((state) => state.addresses.hasPendingRequest || isBagChanging(state));
  const shop = useAppSelector(({ baseStore }) => baseStore.data);
  const [canShip, canPickUp] = [useAppSelector(shipToAddress), useAppSelector(clickAndCollect)];
  // Only an edition with pickup points can do without home delivery.
  const hasHomeDelivery = canShip || !selectionStep.pickUp;
  const singleFlight = useSingleFlight();

  const unsavedAddress = getUnsavedBagAddress(book.listed, inBag);
  const find = (meant?: Partial<Address>) => findSelectedAddress(book.listed, meant, [unsavedAddress, added]);
  const selected = find(picked) ?? find(inBag) ?? findDefaultAddress(book.listed, shop);

  /**
   * Edits an address that is in the bag but not in the address book. The form opens as for a new address, which then
   * replaces the old one in the bag.
   */
  const editUnsavedAddress = (address: Address) => callbacks.onStartAddAddress(selected, { ...address, id: undefined });

  const trackStep = useEffectEvent(() => {
    const { data } = getState().cart;
    if (data.guid) trackCheckoutShippingStep(data);
  });
  useEffect(() => trackStep(), []);

  async function save() {
    // `unsavedAddress` exists only in the bag and not in the address book. It is already the delivery address, and the
    // shop could not find it by its id, so it is not saved again.
    if (selected && selected !== unsavedAddress) {
      const isSaved = await saveShippingAddress(selected).then(
        () => true,
        () => false,
      );
      // The address may have been removed on another phone, so the list is loaded again.
      if (!isSaved) return book.load();
      if (!isStillHere()) return;
      trackCheckoutShippingStepCompleted(getState().cart.data);
    }
    onGoToOverview();
  }

  const buttons = (
    <View style={CheckoutStyles.cTAContainer}>
      {/* The errors are shown beside the button, because the shopper would not see them above a long list. */}
      <ErrorLabelRedux storeKey="cart" request="setShippingAddress" />
      <ErrorLabelRedux storeKey="cart" request="setBillingAddress" />
      <CTAButton
        preset={CTAButtonPreset.primary}
        title={tr.string(selectionStep.confirm.title)}
        disabled={!selectionStep.canUse(selected, book.saved)}
        loading={isBusy}
        automationId={selectionStep.confirm.automationId}
        onDebouncedPress={() => singleFlight(save)}
      />
      {hasHomeDelivery && (
        <CTAButton
          preset={CTAButtonPreset.secondary}
          title={tr.string(selectionStep.add)}
          loading={isBusy}
          automationId={testIds.AddNewAddressButton}
          onDebouncedPress={() => callbacks.onStartAddAddress(selected)}
        />
      )}
      {selectionStep.pickUp && canPickUp && (
        <CTAButton
          preset={CTAButtonPreset.secondary}
          title={tr.string(selectionStep.pickUp)}
          loading={isBusy}
          automationId={testIds.UsePickupLocationButton}
          onDebouncedPress={() => callbacks.onStartAddPickUpLocation(selected)}
        />
      )}
    </View>
  );
  const unsavedTitle = tr.string(ShippingInformation[unsavedAddress?.cnC ? 'PICKUP_ADDRESS' : 'ONLY_THIS_ORDER']);
  return (
    <PopupStep
      title={tr.string(Checkout.SHIPPING_ADDRESS)}
      titleId={testIds.ShippingAddressText}
      onBack={onGoToOverview}
      backId={testIds.Minus}
      contentStyle={CheckoutStyles.content}
      footer={buttons}
    >
      {unsavedAddress && (
        <View role="radiogroup" aria-label={unsavedTitle} style={CheckoutStyles.lineBreak16}>
          <Text role="heading" style={CheckoutStyles.textPrimary}>
            {unsavedTitle}
          </Text>
          <AddressRow
            address={unsavedAddress}
            chosenId={selected?.id}
            onChoose={setPicked}
            onEdit={isSavingOptional && !unsavedAddress.cnC ? editUnsavedAddress : undefined}
          />
        </View>
      )}
      {hasHomeDelivery && (
        <SavedAddressesSelectContainer
          book={book}
          chosenId={selected?.id}
          onChoose={setPicked}
          onEdit={(address) => callbacks.onStartEditAddress(address, selected)}
        />
      )}
    </PopupStep>
  );
}
