import { ignore } from '@/core/ignore';
import { navDismissOrPop, navShowModal } from '@/core/navigation';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, View } from '@/platform/ui';
import type { Address } from '@/records/address';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { CheckoutStyles } from '@/ui/styles';
import { AddEditShippingAddressContainer } from './parts/AddEditShippingAddress';
import { SavedAddressesSelectContainer } from './parts/SavedAddressesSelect';
import { VerifyShippingAddressContainer } from './parts/VerifyShippingAddress';
import { useSavedAddresses } from './useSavedAddresses';

const { ADD_SHIPPING_ADDRESS_TITLE, SHIPPING_INFORMATION, VERIFY_SHIPPING_ADDRESS } = trKeys.ShippingInformation;

type FormScreenProps = StyledScreenProps & { edited?: Address };

function AddressListScreen() {
  const tr = useTr();
  const book = useSavedAddresses();
  const isBusy = useAppSelector(({ addresses }) => addresses.hasPendingRequest);
  // If `edited` is missing, the form adds a new address.
  const openForm = (edited?: Address) =>
    void navShowModal({ name: 'AddEditShippingAddressScreen', passProps: { edited } }).catch(ignore);
  return (
    <ScreenWrapper>
      <ScrollView contentContainerStyle={CheckoutStyles.content}>
        <SavedAddressesSelectContainer book={book} onEdit={openForm} />
      </ScrollView>
      <View style={CheckoutStyles.cTAContainer}>
        <CTAButton
          preset={CTAButtonPreset.primary}
          title={tr.string(trKeys.Checkout.ADD_NEW_ADDRESS)}
          loading={isBusy}
          automationId={automation.id.ProfileShippingAddress.AddNewAddressButton}
          onDebouncedPress={() => openForm()}
        />
      </View>
    </ScreenWrapper>
  );
}

function AddressFormScreen({ edited, updateScreenStyle, ...screen }: FormScreenProps) {
  const close = () => navDismissOrPop(screen).catch(ignore);
  const check = (entered: Partial<Address>) =>
    navShowModal({ name: 'VerifyShippingAddressScreen', passProps: { entered, edited, closeForm: close } }).catch(
      ignore,
    );
  return (
    <ScreenWrapper>
      <AddEditShippingAddressContainer
        isCheckoutMode={false}
        edited={edited}
        onCheck={check}
        onSaved={close}
        onLeave={close}
        onPickupPoint={ignore}
        updateScreenStyle={updateScreenStyle}
      />
    </ScreenWrapper>
  );
}

type CheckScreenProps = StyledScreenProps & {
  entered: Partial<Address>;
  edited?: Address;
  closeForm: () => Promise<unknown>;
};

function AddressCheckScreen({ entered, edited, closeForm, ...screen }: CheckScreenProps) {
  const close = () => navDismissOrPop(screen).catch(ignore);
  return (
    <ScreenWrapper>
      <VerifyShippingAddressContainer
        isCheckoutMode={false}
        entered={entered}
        edited={edited}
        onSaved={() => close().then(closeForm)}
        onLeave={close}
        onEdit={close}
      />
    </ScreenWrapper>
  );
}

export const ShippingDetailsScreen = withScreenStyle(AddressListScreen, {
  theme: ScreenTheme.light,
  headerTitleScreen: SHIPPING_INFORMATION,
});

export const AddEditShippingAddressScreen = withScreenStyle(AddressFormScreen, {
  theme: ScreenTheme.light,
  headerTitleScreen: ADD_SHIPPING_ADDRESS_TITLE,
});

export const VerifyShippingAddressScreen = withScreenStyle(AddressCheckScreen, {
  theme: ScreenTheme.light,
  headerTitleScreen: VERIFY_SHIPPING_ADDRESS,
});
