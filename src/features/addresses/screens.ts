const loadFormScreen = () =>
  (require('./AddressScreens') as typeof import('./AddressScreens')).AddEditShippingAddressScreen;
const loadCheckScreen = () =>
  (require('./AddressScreens') as typeof import('./AddressScreens')).VerifyShippingAddressScreen;

const loadListScreen = () => (require('./AddressScreens') as typeof import('./AddressScreens')).ShippingDetailsScreen;

/**
 * The screens of this folder. Other code opens a screen by its name here, and only then is its code loaded. The names
 * that end in "VKE" are older names from Europe for the same screens.
 */
export const screens = {
  ShippingDetailsScreen: loadListScreen,
  AddEditShippingAddressScreen: loadFormScreen,
  AddEditShippingAddressScreenVKE: loadFormScreen,
  VerifyShippingAddressScreen: loadCheckScreen,
  VerifyShippingAddressScreenVKE: loadCheckScreen,
};
