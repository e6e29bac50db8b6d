import { navDismissOrPop, navShowModal } from '@/core/navigation';
import { trKeys } from '@/i18n';
import type { Address } from '@/records/address';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { AddEditShippingAddressContainer } from './parts/AddEditShippingAddress';
import { VerifyShippingAddressContainer } from './parts/VerifyShippingAddress';

const ignore = () => {};
const { ADD_SHIPPING_ADDRESS_TITLE, VERIFY_SHIPPING_ADDRESS } = trKeys.ShippingInformation;

type FormScreenProps = StyledScreenProps & { edited?: Address };

/** The member's list of addresses opens this. Without an address a new one is added. */
export const openAddressForm = (edited?: Address) =>
  navShowModal({ name: 'AddEditShippingAddressScreen', passProps: { edited } });

function FormScreen({ edited, updateScreenStyle, ...screen }: FormScreenProps) {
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

function CheckScreen({ entered, edited, closeForm, ...screen }: CheckScreenProps) {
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

export const AddEditShippingAddressScreen = withScreenStyle(FormScreen, {
  theme: ScreenTheme.light,
  headerTitleScreen: ADD_SHIPPING_ADDRESS_TITLE,
});

export const VerifyShippingAddressScreen = withScreenStyle(CheckScreen, {
  theme: ScreenTheme.light,
  headerTitleScreen: VERIFY_SHIPPING_ADDRESS,
});
