import { vellsDataSource } from '@/data';
import { member } from '@/data/testing';
import { actionCreators, vkaFlows } from '@/store';
import { withStore } from '@/store/testing';
import { readBag } from '../model/bag';
import { findProblems } from '../model/findProblems';
import { vka } from './vka';

const { dispatch, getState, next, reset } = withStore();

test('a wallet pays all of the bag, and leaves the gift card of an earlier attempt alone', async () => {
  await vellsDataSource.auth.login(member);
  await vkaFlows.cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  await vkaFlows.giftCard.applyGiftCard(dispatch, { giftCardNumber: '600649000000000000025', pin: '1234' });
  expect(await vka.prepare(dispatch, 'apple')).toBe(true);
  expect((await vellsDataSource.cart.fetchCart())?.additionalPaymentInfos).toBeUndefined();
  expect(getState().cart.data.totalPriceWithTaxMinusGiftCard).toBeUndefined();
});

test('no wallet pays for gift wrap that could not be taken back when the checkout closed', async () => {
  await vkaFlows.cart.updateRemoveGiftCardAndMessage(dispatch, { hasGiftWrap: true });
  await vkaFlows.cart.fetchCart(dispatch);
  await next({ route: 'PUT *update-giftwrap', status: 503 });
  await vka.tidyUp?.(dispatch);
  expect(getState().cart.data.hasGiftWrapEntry).toBe(true);
  // Nor does it stand in anybody's way as something that has run out.
  await vka.checkStock?.(dispatch);
  expect(findProblems(readBag(getState())).size).toBe(0);
  expect(await vka.prepare(dispatch, 'apple')).toBe(true);
  expect(getState().cart.data.hasGiftWrapEntry).toBe(false);
});

test('gift wrap, which nobody sees in the bag, keeps no e-gift card from being ordered', async () => {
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

test('nobody waits with his order for the search for his favourite store', async () => {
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
  ["what was agreed with PayPal before does not pay for whoever closes PayPal's pages", 'paypal', 'paypal', 'express'],
  ['what was agreed with PayPal before is agreed anew in the checkout', 'checkout', 'paypal', 'express'],
  ['a card that was entered is still chosen after another look at the bag', 'checkout', 'newCC', 'newCC'],
] as const)('%s', async (_what, way, before, after) => {
  actionCreators.cart.selectPaymentMode(dispatch, before);
  await vka.prepare(dispatch, way);
  expect(getState().cart.paymentMode).toBe(after);
});
