import { act, fireEvent, render, screen } from '@testing-library/react-native';
import merge from 'lodash/merge';
import { Provider } from 'react-redux';
import { vellsDataSource, vkeDataSource } from '@/data';
import { enterEnvironment } from '@/env/testing';
import { chainActionCreators, createReduxStore, useAppSelector } from '@/store';
import { CartAvailableCoinsContainer } from './CartAvailableCoins';

const Coins = () => <CartAvailableCoinsContainer cart={useAppSelector(({ cart }) => cart.data)} />;
const coupon = { couponId: 'COINS5', value: 5, pointsRequired: 250 };

async function renderCoins(cart: object) {
  const state = {
    cart: { data: cart },
    user: { data: { loyaltyID: '7' } },
    baseStore: { data: { loyaltyThreshold: 50 } },
  };
  const store = createReduxStore(merge({}, createReduxStore().getState(), state));
  await render(
    <Provider store={store}>
      <Coins />
    </Provider>,
  );
  return store;
}

test.each([
  ['too few coins', 100, "You're 150 coins away from earning vouchers"],
  ['enough coins', 250, 'Add £1.00 more to your bag to use vouchers'],
])('a bag below the minimum for coin vouchers, and a member with %s', async (_case, totalPoints, text) => {
  enterEnvironment('vke_local');
  const reply = { totalPoints, loyaltyCoupons: [coupon] };
  jest.spyOn(vkeDataSource.loyalty, 'fetchLoyaltyCoupons').mockResolvedValue(reply as never);
  await renderCoins({ guid: '1', subTotal: { value: 49.5, currencyIso: 'GBP' } });
  expect(await screen.findByText(text)).toBeVisible();
});

test('a quick second tap on a coin voucher does not remove it, even if the first request for the vouchers has failed', async () => {
  enterEnvironment('vke_local');
  const cart = { guid: '1', subTotal: { value: 99, currencyIso: 'GBP' }, appliedVouchers: [] as object[] };
  const fetchCoupons = jest.spyOn(vkeDataSource.loyalty, 'fetchLoyaltyCoupons');
  fetchCoupons.mockRejectedValueOnce(new Error('No connection'));
  fetchCoupons.mockResolvedValue({ totalPoints: 710, loyaltyCoupons: [coupon] } as never);
  jest.spyOn(vkeDataSource.loyalty, 'updateLoyaltyVoucherForCart').mockImplementation(async ({ action }) => {
    await new Promise((resolve) => setTimeout(resolve, 200));
    const voucher = { voucherType: 'LOYALTY', voucherCode: 'COINS5', code: 'COINS5' };
    cart.appliedVouchers = action === 'apply' ? [voucher] : [];
  });
  jest.spyOn(vellsDataSource.cart, 'fetchCart').mockImplementation(async () => ({ ...cart }) as never);
  const store = await renderCoins(cart);
  await act(() => chainActionCreators().cart.fetchCart(store.dispatch));
  const coin = await screen.findByRole('checkbox');
  const wait = () => act(() => new Promise((resolve) => setTimeout(resolve, 600)));
  const tap = () => fireEvent.press(coin, { nativeEvent: { pageX: 60, pageY: 400 } });
  await tap();
  await wait();
  await tap();
  await wait();
  expect(coin).toBeChecked();
});
