import { afterPayCapturePaymentApiFactory } from './afterpay';
import {
  addFlexPaymentApiFactory,
  placeExpressOrderApiFactory,
  placeFlexOrderApiFactory,
  setNewPaymentInfoFactory,
  setSavedPaymentInfoFactory,
} from './cardPayment';
import { fetchCartApiFactory, mergeCartApiFactory } from './cart';
import {
  addCartItemApiFactory,
  changeCartItemQtyApiFactory,
  changeCartItemsApiFactory,
  giftWithPurchaseOptinApiFactory,
  removeCartItemApiFactory,
} from './cartEntries';
import {
  addAndSetShippingAddressApiFactory,
  addPersonalInformationApiFactory,
  fetchDeliveryModesApiFactory,
  getCartInventoryApiFactory,
  markDeliveryBopisOnlyApiFactory,
  multiAvailabilityCheckApiFactory,
  pickupInfoApiFactory,
  removeDeliveryAddressApiFactory,
  reserveItemsApiFactory,
  setDeliveryModeApiFactory,
  setShippingAddressApiFactory,
  updateToDeliveryApiFactory,
} from './delivery';
import {
  addGiftWrapAndMessageApiFactory,
  applyGiftCardApiFactory,
  checkGiftCardApiBalanceFactory,
  eGiftCardDetailsPc9Factory,
  eGiftCardSwatchesFactory,
  giftCardFactory,
  placeGiftCardOrderApiFactory,
  removeGiftCardApiFactory,
  updateGCDetailsInCartApiFactory,
  updateRemoveGiftWrapAndMessageApiFactory,
} from './giftCards';
import { combineFactories } from './operation';
import { handlePaypalResponseApiFactory } from './paypal';
import { placeVenmoOrderApiFactory } from './venmo';
import { AddVoucherApiFactory, GetVouchersApiFactory, RemoveVoucherApiFactory } from './vouchers';
import { walletOperations } from './wallets';

export const cartDataSourceFactory = combineFactories({
  fetchCart: fetchCartApiFactory,
  mergeCart: mergeCartApiFactory,

  addCartItem: addCartItemApiFactory,
  changeCartItemQty: changeCartItemQtyApiFactory,
  changeCartItems: changeCartItemsApiFactory,
  removeCartItem: removeCartItemApiFactory,
  giftWithPurchaseOptinApi: giftWithPurchaseOptinApiFactory,
  getVouchers: GetVouchersApiFactory,
  addVoucher: AddVoucherApiFactory,
  removeVoucher: RemoveVoucherApiFactory,

  fetchDeliveryModes: fetchDeliveryModesApiFactory,
  setDeliveryMode: setDeliveryModeApiFactory,
  setShippingAddress: setShippingAddressApiFactory,
  addAndSetShippingAddress: addAndSetShippingAddressApiFactory,
  removeDeliveryAddress: removeDeliveryAddressApiFactory,
  addPersonalInformation: addPersonalInformationApiFactory,
  updateToDelivery: updateToDeliveryApiFactory,
  markDeliveryBopisOnly: markDeliveryBopisOnlyApiFactory,
  getCartInventory: getCartInventoryApiFactory,
  pickupInfo: pickupInfoApiFactory,
  multiAvailabilityCheck: multiAvailabilityCheckApiFactory,
  reserveItems: reserveItemsApiFactory,

  addFlexPayment: addFlexPaymentApiFactory,
  placeFlexOrder: placeFlexOrderApiFactory,
  placeExpressOrder: placeExpressOrderApiFactory,
  setNewPaymentInfo: setNewPaymentInfoFactory,
  setSavedPaymentInfo: setSavedPaymentInfoFactory,
  ...walletOperations,
  handlePayPalResponse: handlePaypalResponseApiFactory,
  placeVenmoOrder: placeVenmoOrderApiFactory,
  afterPayCapturePayment: afterPayCapturePaymentApiFactory,

  applyGiftCard: applyGiftCardApiFactory,
  removeGiftCard: removeGiftCardApiFactory,
  placeGiftCardOrder: placeGiftCardOrderApiFactory,
  checkGiftCardBalance: checkGiftCardApiBalanceFactory,
  giftCardDetails: giftCardFactory,
  eGiftCardDetailPc9: eGiftCardDetailsPc9Factory,
  physicalGiftCardSwatches: eGiftCardSwatchesFactory,
  eGiftCardSwatches: eGiftCardSwatchesFactory,
  addGiftWrapAndMessage: addGiftWrapAndMessageApiFactory,
  updateRemoveGiftWrapAndMessage: updateRemoveGiftWrapAndMessageApiFactory,
  updateGCDetailsInCart: updateGCDetailsInCartApiFactory,
});
