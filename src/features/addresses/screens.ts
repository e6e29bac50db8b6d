const form = () => (require('./AddressScreens') as typeof import('./AddressScreens')).AddEditShippingAddressScreen;
const check = () => (require('./AddressScreens') as typeof import('./AddressScreens')).VerifyShippingAddressScreen;

const list = () => (require('./AddressScreens') as typeof import('./AddressScreens')).ShippingDetailsScreen;

/**
 * The screens of this folder. Other code opens a screen by its name here, and only then is its code loaded. The names
 * that end in "VKE" are older names from Europe for the same screens.
 */
export const screens = {
  ShippingDetailsScreen: list,
  AddEditShippingAddressScreen: form,
  AddEditShippingAddressScreenVKE: form,
  VerifyShippingAddressScreen: check,
  VerifyShippingAddressScreenVKE: check,
};
