import { fillRuntime } from '@/core/runtime';
import { vellsDataSource } from '@/data';
import { home, member } from '@/data/testing';
import { actionCreators, vkaFlows } from '@/store';
import { withStore } from '@/store/testing';
import { readBag } from '../model/bag';
import { findProblems } from '../model/findProblems';
import { vka } from './vka';

const { dispatch, getState, next, reset } = withStore();

test('a gift card from an earlier attempt is removed before a wallet pays, so the wallet pays the full amount', async () => {
  await vellsDataSource.auth.login(member);
  await vkaFlows.cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  await vkaFlows.giftCard.applyGiftCard(dispatch, { giftCardNumber: '600649000000000000025', pin: '1234' });
  expect(await vka.preparePayment(dispatch, 'apple')).toBe(true);
  expect((await vellsDataSource.cart.fetchCart())?.additionalPaymentInfos).toBeUndefined();
  expect(getState().cart.data.totalPriceWithTaxMinusGiftCard).toBeUndefined();
});

test('gift wrap that could not be removed when the checkout closed is removed before a wallet pays', async () => {
  await vkaFlows.cart.updateRemoveGiftCardAndMessage(dispatch, { hasGiftWrap: true });
  await vkaFlows.cart.fetchCart(dispatch);
  await next({ route: 'PUT *update-giftwrap', status: 503 });
  await vka.cleanUp?.(dispatch);
  expect(getState().cart.data.hasGiftWrapEntry).toBe(true);
  // The bag does not show the remaining gift wrap as out of stock.
  await vka.checkStock?.(dispatch);
  expect(findProblems(readBag(getState())).size).toBe(0);
  expect(await vka.preparePayment(dispatch, 'apple')).toBe(true);
  expect(getState().cart.data.hasGiftWrapEntry).toBe(false);
});

test('gift wrap, which the bag does not show, is removed so that an e-gift card can be ordered', async () => {
  await reset();
  actionCreators.cart.init(dispatch);
  await vellsDataSource.auth.login(member);
  const { variantOptions = [] } = await vellsDataSource.cart.giftCardDetails({ giftCardType: 'ELECTRONIC_GIFTCARD' });
  const greeting = { fromName: 'Sam', toName: 'Ann', message: '', recipientEmail: 'ann@example.com' };
  const card = { variantCode: variantOptions[0]?.code ?? '', quantity: 1, eGiftCardExtraInfo: greeting };
  await vellsDataSource.cart.addCartItem(card);
  await vellsDataSource.cart.updateRemoveGiftWrapAndMessage({ hasGiftWrap: true });
  await vka.load?.(dispatch, vkaFlows.cart.fetchCart(dispatch));
  expect(getState().cart.data.entries).toMatchObject([{ egiftCardExtraInfo: greeting }]);
});

describe('the default address does not replace the address that a member has chosen for the bag', () => {
  const { cart } = vkaFlows;
  const addProduct = () => cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  const readAddress = async () => (await vellsDataSource.cart.fetchCart())?.deliveryAddress;

  /** Fills the bag of a member who has a default address and another one. Resolves to both. */
  async function fillBag() {
    await reset();
    await vellsDataSource.auth.login(member);
    await addProduct();
    return vellsDataSource.user.fetchSavedAddresses();
  }

  test('if the member signs in while the bag of another member is being read', async () => {
    fillRuntime({ hardRestart: async () => {} });
    const { addresses } = await fillBag();
    await cart.setShippingAddress(dispatch, { address: addresses[1] });
    await vellsDataSource.auth.login({ ...member, username: 'nina@example.com' });
    await addProduct();
    await cart.addAndSetShippingAddress(dispatch, home);
    // If a session has expired, the request for the bag does not end before someone signs in.
    await vka.load?.(dispatch, vellsDataSource.auth.login(member));
    expect(await readAddress()).toMatchObject({ line1: addresses[1]?.line1 });
  });

  test('if the member reopens the checkout and chooses the address while the saved addresses are being read', async () => {
    const saved = await fillBag();
    const address = saved.addresses[1];
    const read = jest.spyOn(vellsDataSource.user, 'fetchSavedAddresses').mockImplementationOnce(async () => {
      await cart.setShippingAddress(dispatch, { address });
      return saved;
    });
    await vka.cleanUp?.(dispatch);
    expect(read).toHaveBeenCalled();
    expect(await readAddress()).toMatchObject({ line1: address?.line1 });
    read.mockRestore();
  });
});

test('loading the bag does not wait for the search for the preferred store', async () => {
  actionCreators.user.fetchUser.done(dispatch, { uid: member.username });
  actionCreators.shopTheStore.init(dispatch);
  let find = () => {};
  const search = jest.spyOn(vkaFlows.shopTheStore, 'fetchPreferredStore').mockReturnValue(
    new Promise((_done, fail) => {
      find = () => fail(new Error('slow'));
    }),
  );
  await vka.load?.(dispatch, Promise.resolve());
  expect(search).toHaveBeenCalled();
  find();
  search.mockRestore();
});

test.each([
  ["PayPal is not selected in advance for a shopper who may still close PayPal's pages", 'paypal', 'paypal', 'express'],
  ['PayPal, if selected before, must be chosen again in the checkout', 'checkout', 'paypal', 'express'],
  ['a newly entered card stays selected after a return to the bag', 'checkout', 'newCC', 'newCC'],
] as const)('before a payment: %s', async (_what, button, before, after) => {
  actionCreators.cart.selectPaymentMode(dispatch, before);
  await vka.preparePayment(dispatch, button);
  expect(getState().cart.paymentMode).toBe(after);
});
