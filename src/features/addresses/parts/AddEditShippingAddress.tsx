import { useEffect, useRef, useState } from 'react';
import { clickAndCollect, shipToAddress } from '@/core/featureFlags';
import { trKeys, useTr } from '@/i18n';
import { type ScrollViewInstance, StyleSheet } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { CheckoutStyles } from '@/ui/styles';
import { addressEdition } from '../editions';
import type { AddressFormProps } from '../types';
import { useAddressForm } from '../useAddressForm';
import { usePickupPoints } from '../usePickupPoints';
import { AddressForm } from './AddressForm';
import { AddressFrame } from './AddressFrame';
import { PickupPoints } from './PickupPoints';
import { ShippingTypes } from './ShippingTypes';

const { Checkout, ShippingInformation } = trKeys;
const testIds = automation.id.ShippingAddressScreen;

/** Because of the `key`, each address gets a new form, which does not contain the input for another address. */
export const AddEditShippingAddressContainer = (props: AddressFormProps) => (
  <AddressFormStep key={props.edited?.id ?? ''} {...props} />
);

function AddressFormStep({ onPickupPoint, updateScreenStyle, ...props }: AddressFormProps) {
  const { isCheckoutMode, edited, isForPickup = false } = props;
  const tr = useTr();
  const scroller = useRef<ScrollViewInstance>(null);
  const form = useAddressForm(props);
  const inBag = useAppSelector(({ cart }) => cart.data.deliveryAddress);
  const [pointId, setPointId] = useState(inBag?.cnC ? inBag.storeId : undefined);
  const search = usePickupPoints();
  // After a new search, the list may no longer contain the selected pickup point. The selection is then removed,
  // because the shopper cannot see it.
  const selectedPoint = search.points.find(({ storeId }) => storeId === pointId);
  const [wantsPickup, setWantsPickup] = useState(isForPickup);

  // A pickup point belongs to a bag and not to the address book, so only the checkout offers it.
  const isPickupOffered = useAppSelector(clickAndCollect);
  const hasPickup = isCheckoutMode && Boolean(addressEdition().hasPickupPoints) && isPickupOffered;
  const hasChoice = useAppSelector(shipToAddress) && hasPickup;
  const isPickup = hasPickup && (wantsPickup || !hasChoice);

  useEffect(() => {
    const { ADD_SHIPPING_ADDRESS_TITLE, EDIT_ADDRESS } = ShippingInformation;
    updateScreenStyle?.({ headerTitleScreen: edited ? EDIT_ADDRESS : ADD_SHIPPING_ADDRESS_TITLE });
  }, [edited, updateScreenStyle]);

  const added = hasPickup && !hasChoice ? Checkout.ADD_PICKUP_LOCATION_TITLE : Checkout.ADD_SHIPPING_ADDRESS_TITLE;
  return (
    <AddressFrame
      isCheckoutMode={isCheckoutMode}
      title={tr.string(edited ? Checkout.EDIT_ADDRESS : added)}
      titleId={testIds.ShippingAddress}
      onBack={form.leave}
      backId={testIds.MinusButton}
      scroller={scroller}
      contentStyle={CheckoutStyles.content}
      footer={
        isPickup && (
          <CTAButton
            preset={CTAButtonPreset.primary}
            title={tr.string(Checkout.CHOOSE_PICKUP_LOCATION)}
            disabled={!selectedPoint}
            loading={search.isPending}
            style={styles.button}
            onDebouncedPress={() => selectedPoint && onPickupPoint(selectedPoint)}
          />
        )
      }
    >
      {hasChoice && <ShippingTypes isPickup={isPickup} onChange={setWantsPickup} />}
      {isPickup ? (
        <PickupPoints search={search} selectedPoint={selectedPoint} onChoose={setPointId} />
      ) : (
        <AddressForm form={form} isCheckoutMode={isCheckoutMode} scroller={scroller} />
      )}
    </AddressFrame>
  );
}

const styles = StyleSheet.create({ button: { marginHorizontal: 24, marginVertical: 16 } });
