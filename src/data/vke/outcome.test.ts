import { fillRuntime } from '@/core/runtime';
import { User } from '@/core/user';
import { vkeDataSource } from '..';
import { keepCartInMemory } from '../cartTesting';
import { createLostAnswerCase, testLostAnswers } from '../outcomeTesting';
import { withBackEnd } from '../testing';
import { VoucherAction } from './loyalty';

const { next, reset } = withBackEnd('vke_local');
const { emptyCart } = keepCartInMemory();
const { auth, cart, loyalty, pickupContactInfo, user } = vkeDataSource;

const parcelShop = { storeId: '7', firstName: 'Ella', line1: '5 High Street', town: 'London', postalCode: 'W1D 1BS' };

async function fetchCoupon() {
  const [first] = (await loyalty.fetchLoyaltyCoupons()).loyaltyCoupons;
  return { cartId: (await cart.fetchCart())?.guid ?? '', voucherCode: first?.couponId ?? '' };
}
const applyCoupon = async () =>
  loyalty.updateLoyaltyVoucherForCart({ ...(await fetchCoupon()), action: VoucherAction.APPLY });
const countVouchers = async () => (await cart.fetchCart())?.appliedVouchers.length;

beforeEach(async () => {
  fillRuntime({ renewDeepLinking: () => {}, refreshBottomTabs: () => {}, onResume: async () => undefined });
  await reset();
  emptyCart();
  await auth.login({ username: 'ella@example.com', password: 'Cotton-2026' });
  User.setUser(await user.fetchUser());
  await cart.addCartItem({ variantCode: '10037000602830', quantity: 2 });
});

testLostAnswers(next, [
  createLostAnswerCase('a coin voucher is applied', {
    route: 'POST *voucher/apply',
    run: applyCoupon,
    read: countVouchers,
  }),
  createLostAnswerCase('a coin voucher is removed', {
    route: 'POST *voucher/remove',
    prepare: applyCoupon,
    run: async () => loyalty.updateLoyaltyVoucherForCart({ ...(await fetchCoupon()), action: VoucherAction.REMOVE }),
    read: countVouchers,
  }),
  createLostAnswerCase('a card is removed', {
    route: 'DELETE *paymentdetails/adyen/*',
    prepare: async () => (await user.fetchPaymentInfos()).payments[0]?.id ?? '',
    run: (paymentDetailsId) => user.removePaymentInfo({ paymentDetailsId }),
    read: async () => (await user.fetchPaymentInfos()).payments.length,
  }),
  createLostAnswerCase('a parcel shop is set as delivery address', {
    route: 'POST *add-cnc',
    run: () => pickupContactInfo.PostPickUpLocation(parcelShop),
    read: async () => (await cart.fetchCart())?.deliveryAddress?.line1,
  }),
]);
