import { fireEvent, render, screen } from '@testing-library/react-native';
import merge from 'lodash/merge';
import { Provider } from 'react-redux';
import { enterEnvironment } from '@/env/testing';
import { createReduxStore } from '@/store';
import { readCheckout } from '../model/checkout';
import type { CheckoutPage } from '../page/types';
import { PaymentOverviewContainer } from './PaymentOverview';

async function renderPaymentRow(state: object, disabled = false) {
  const store = createReduxStore(merge({}, createReduxStore().getState(), state));
  const goTo = jest.fn();
  const page = { checkout: readCheckout(store.getState()), goTo } as unknown as CheckoutPage;
  await render(
    <Provider store={store}>
      <PaymentOverviewContainer page={page} disabled={disabled} />
    </Provider>,
  );
  return { store, goTo };
}

const paymentInfo = { cardNumber: '************4242', cardType: { code: 'visa' } };
const giftCard = { additionalPaymentInfos: [{ appliedAmount: { value: 12.5 } }] };
const createPickupPointCart = (isocode: string) => ({ deliveryAddress: { cnC: true, country: { isocode } } });
const addPaymentText = 'Add Payment';
const giftCardAppliedText = 'Gift Card Applied $12.50';

test.each<[string, object, string[], string[]]>([
  ['a hint if nothing is selected', {}, [addPaymentText], []],
  ['a saved card', { data: { paymentInfo } }, ['**** 4242'], [addPaymentText]],
  [
    'a gift card that covers a part',
    { paymentMode: 'googlePay', data: giftCard },
    ['Google Pay', giftCardAppliedText],
    [addPaymentText],
  ],
  ['a gift card alone', { data: giftCard }, [giftCardAppliedText], [addPaymentText]],
  ['a gift card that was removed', { paymentMode: 'giftcard', data: { paymentInfo } }, [addPaymentText], ['**** 4242']],
  [
    'a card from the provider’s form in Europe',
    { paymentMode: 'newCC', adyenCardInfo: { type: 'visa' }, newCCInfo: { tokenInfo: { maskedPan: 'x1' } } },
    ['****'],
    ['1'],
  ],
  ['Klarna in Norway', { paymentMode: 'klarna', data: createPickupPointCart('NO') }, ['Pay Later.'], [addPaymentText]],
])('the payment row shows %s', async (_what, cart, visibleTexts, hiddenTexts) => {
  enterEnvironment('vka_local');
  await renderPaymentRow({ cart });
  for (const text of visibleTexts) expect(screen.getByText(text)).toBeVisible();
  for (const text of hiddenTexts) expect(screen.queryByText(text)).toBeNull();
});

test('Klarna is deselected for a pickup point outside Norway', async () => {
  enterEnvironment('vke_local');
  const { store } = await renderPaymentRow({
    cart: { paymentMode: 'klarna', data: { ...createPickupPointCart('DE'), paymentInfo } },
  });
  expect(screen.getByText('**** 4242')).toBeVisible();
  expect(store.getState().cart.paymentMode).toBe('express');
});

test('India: the payment row shows the name from the back end, and opens the payment step', async () => {
  enterEnvironment('merak_local');
  const methods = { data: { applicable_payment_methods: [{ id: 'COD', name: 'Cash on Delivery' }] } };
  const { goTo } = await renderPaymentRow({ cart: { paymentMode: 'COD' }, paymentInfos: methods });
  await fireEvent.press(screen.getByText('Cash on Delivery'));
  expect(goTo).toHaveBeenCalledWith({ step: 'payment' });
});

test('while the checkout is busy, a press on the payment row does nothing', async () => {
  enterEnvironment('vka_local');
  const { goTo } = await renderPaymentRow({}, true);
  await fireEvent.press(screen.getByText(addPaymentText));
  expect(goTo).not.toHaveBeenCalled();
});
