import { vellsDataSource } from '@/data';
import { member } from '@/data/testing';
import { vkaFlows } from '@/store';
import { withStore } from '@/store/testing';
import { vka } from './vka';

const { dispatch, getState } = withStore();

test('a wallet pays all of the bag, and leaves the gift card of an earlier attempt alone', async () => {
  await vellsDataSource.auth.login(member);
  await vkaFlows.cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  await vkaFlows.giftCard.applyGiftCard(dispatch, { giftCardNumber: '600649000000000000025', pin: '1234' });
  expect(await vka.prepare(dispatch, 'apple')).toBe(true);
  expect((await vellsDataSource.cart.fetchCart())?.additionalPaymentInfos).toBeUndefined();
  expect(getState().cart.data.totalPriceWithTaxMinusGiftCard).toBeUndefined();
});
