const loadAddressFormScreen = () =>
  (require('./AddressScreens') as typeof import('./AddressScreens')).AddEditShippingAddressScreen;
const loadAddressCheckScreen = () =>
  (require('./AddressScreens') as typeof import('./AddressScreens')).VerifyShippingAddressScreen;

const loadAddressListScreen = () =>
  (require('./AddressScreens') as typeof import('./AddressScreens')).ShippingDetailsScreen;

/**
 * The screens of this folder. Other code opens a screen by its name here, and only then is its code loaded. The names
 * that end in "VKE" are older names from Europe for the same screens.
 */
export const screens = {
  ShippingDetailsScreen: loadAddressListScreen,
  AddEditShippingAddressScreen: loadAddressFormScreen,
  AddEditShippingAddressScreenVKE: loadAddressFormScreen,
  VerifyShippingAddressScreen: loadAddressCheckScreen,
  VerifyShippingAddressScreenVKE: loadAddressCheckScreen,
};
