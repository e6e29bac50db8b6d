const form = () => (require('./AddressScreens') as typeof import('./AddressScreens')).AddEditShippingAddressScreen;
const check = () => (require('./AddressScreens') as typeof import('./AddressScreens')).VerifyShippingAddressScreen;

const list = () => (require('./AddressScreens') as typeof import('./AddressScreens')).ShippingDetailsScreen;

/** A loader for each screen, by the name that opens it. Europe's older names open the same screens. */
export const screens = {
  ShippingDetailsScreen: list,
  AddEditShippingAddressScreen: form,
  AddEditShippingAddressScreenVKE: form,
  VerifyShippingAddressScreen: check,
  VerifyShippingAddressScreenVKE: check,
};
