import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import merge from 'lodash/merge';
import { Provider } from 'react-redux';
import { PaymentMode } from '@/commerce/payment';
import { credentialStore } from '@/core/credentialStore';
import { vellsDataSource } from '@/data';
import { trKeys } from '@/i18n';
import { textRules } from '@/platform/forms';
import { navigation } from '@/platform/navigation';
import { actionCreators, createReduxStore } from '@/store';
import { automation } from '@/ui/automation';
import { registerPopups } from '@/ui/popups';
import { sharedPopups } from '@/ui/popups/loaders';
import { readCheckout } from '../model/checkout';
import type { Place } from '../model/place';
import type { CheckoutPage } from '../page/types';
import { PaymentDetailsContainer } from './PaymentDetails';
import type { PaymentHandler, Payments } from './types';
import { vkaPayments } from './vka';

const home = { id: 'home', firstName: 'Sam', lastName: 'Rivera', line1: '12 Juniper Road' };
const payments = [
  { id: 'a', cardNumber: '************1111', cardType: { code: 'VISA' } },
  { id: 'b', cardNumber: '************4444', cardType: { code: 'MASTERCARD' }, defaultPayment: true },
];

async function renderPaymentStep(change: Partial<Payments> = {}, cart: object = {}) {
  Object.assign(vkaPayments, { refresh: async () => {}, ...change });
  const store = createReduxStore(
    merge({}, createReduxStore().getState(), { cart, paymentInfos: { data: { payments } } }),
  );
  const getCheckout = () => readCheckout(store.getState());
  const goTo = jest.fn();
  const tools = { dispatch: store.dispatch, getCheckout, reserve: async () => {} };
  const page = { checkout: getCheckout(), goTo, tools } as unknown as CheckoutPage;
  const { unmount } = await render(
    <Provider store={store}>
      <PaymentDetailsContainer page={page} place={{ step: 'payment' }} />
    </Provider>,
  );
  const press = (name: string) => fireEvent.press(screen.getByRole('checkbox', { name }));
  const goOn = () => fireEvent.press(screen.getByRole('button', { name: 'use this payment option' }));
  return { store, goTo, press, goOn, unmount };
}

test.each([
  ['sam.rivera@mail.com1', 'sam.rivera@mail.com1'],
  ['sam.rivera@mail.com12', 'sam.rivera@mail.com1...'],
])(
  'the default card comes first, and PayPal shows the shopper’s account %s, shortened if it is too long',
  async (account, visibleText) => {
    jest.spyOn(credentialStore, 'getPaypalEmail').mockResolvedValue(account);
    await renderPaymentStep({}, { data: { paymentInfo: { id: 'a', saved: true } } });
    const lines = screen
      .getAllByRole('checkbox')
      .map(({ props }) => [props.accessibilityLabel, props.accessibilityState.checked]);
    expect(lines).toEqual([
      ['Credit or Debit Card 4444', false],
      ['Credit or Debit Card 1111', true],
      ['Credit or Debit Card', false],
      ['PayPal', false],
    ]);
    expect(await screen.findByText(visibleText)).toBeVisible();
  },
);

test('the payment method that was tapped last is selected, even if an earlier one becomes ready later', async () => {
  let answer = (_isChosen: boolean) => {};
  const form: PaymentHandler = {
    onTap: () =>
      new Promise((resolve) => {
        answer = resolve;
      }),
    isReady: () => true,
    placeOrder: async () => undefined,
  };
  const lines = ['slow', 'quick'].map((mode) => ({ mode, name: mode }));
  const handlers = { other: { isReady: () => true, placeOrder: async () => undefined }, slow: form };
  const { store, goTo, press, goOn } = await renderPaymentStep({ lines: () => lines, handlers });
  await press('slow');
  await press('quick');
  answer(true);
  await goOn();
  await waitFor(() => expect(goTo).toHaveBeenCalledWith({ step: 'overview' }));
  expect(store.getState().cart.paymentMode).toBe('quick');
});

test('if the payment methods cannot be loaded, a shopper who has already left the step sees no error', async () => {
  registerPopups(sharedPopups);
  const showModal = jest.spyOn(navigation, 'showModal').mockResolvedValue('');
  let fail = () => {};
  const refresh = () =>
    new Promise<never>((_resolve, reject) => {
      fail = () => reject(new Error('Down'));
    });
  const { unmount } = await renderPaymentStep({ refresh });
  await unmount();
  await act(async () => fail());
  expect(showModal).not.toHaveBeenCalled();
  showModal.mockRestore();
});

test('a shopper who has already approved the payment at PayPal does not see PayPal’s pages again', async () => {
  const onContinue = jest.fn();
  const paypal: PaymentHandler = {
    continuesOnTap: true,
    onContinue,
    isReady: () => true,
    placeOrder: async () => undefined,
  };
  const lines = () => [{ mode: PaymentMode.paypal }];
  const { goTo, goOn } = await renderPaymentStep(
    { lines, handlers: { other: paypal } },
    { paymentMode: PaymentMode.paypal },
  );
  await goOn();
  await waitFor(() => expect(goTo).toHaveBeenCalledWith({ step: 'overview' }));
  expect(onContinue).not.toHaveBeenCalled();
});

test('while Afterpay’s page is loading, more taps do not request it again, and the shopper can choose another method', async () => {
  const onContinue = jest.fn(({ dispatch }) => {
    actionCreators.user.afterPayCreateOrder.start(dispatch);
    return new Promise<never>(() => {});
  });
  const other: PaymentHandler = { isReady: () => true, placeOrder: async () => undefined };
  const lines = [PaymentMode.afterPay, 'card'].map((mode) => ({ mode, name: mode }));
  const handlers = { other, [PaymentMode.afterPay]: { ...other, continuesOnTap: true, onContinue } };
  const { store, goTo, press, goOn } = await renderPaymentStep({ lines: () => lines, handlers });
  await press(PaymentMode.afterPay);
  // Quick presses count as one, so the test waits between them.
  await new Promise((resolve) => setTimeout(resolve, 600));
  await press(PaymentMode.afterPay);
  expect(onContinue).toHaveBeenCalledTimes(1);
  await press('card');
  await goOn();
  await waitFor(() => expect(goTo).toHaveBeenCalledWith({ step: 'overview' }));
  expect(store.getState().cart.paymentMode).toBe('card');
  // After another choice, Afterpay can be chosen again without waiting for the first page.
  await press(PaymentMode.afterPay);
  expect(onContinue).toHaveBeenCalledTimes(2);
});

test('if the shopper submits a gift card while Afterpay’s page is loading, that page no longer opens', async () => {
  jest.spyOn(vellsDataSource.cart, 'applyGiftCard').mockReturnValue(new Promise(() => {}));
  let open = (_page: Place) => {};
  const afterpay: PaymentHandler = {
    continuesOnTap: true,
    onContinue: () =>
      new Promise((resolve) => {
        open = resolve;
      }),
    isReady: () => true,
    placeOrder: async () => undefined,
  };
  const lines = () => [{ mode: PaymentMode.afterPay, name: 'Afterpay' }];
  const { goTo, press } = await renderPaymentStep({ lines, takesGiftCards: () => true, handlers: { other: afterpay } });
  const find = (name: string) => screen.findByTestId(`PaymentDetails.${name}.ID`);
  await fireEvent.press(await find('AddGiftCard'));
  await fireEvent.changeText(await find('GiftCardNumberInput'), '600649000000000000025');
  await fireEvent.changeText(await find('GiftCardPinInput'), '1234');
  const check = await find('ArrowButton');
  await press('Afterpay');
  await fireEvent.press(check);
  await waitFor(() => expect(vellsDataSource.cart.applyGiftCard).toHaveBeenCalled());
  await act(async () => open({ step: 'payPage', provider: 'afterPay' }));
  expect(goTo).not.toHaveBeenCalled();
});

test('if a payment method fails after the shopper has chosen another one, the applied gift card stays, even if the bag has changed', async () => {
  let fail = () => {};
  const slow: PaymentHandler = {
    continuesOnTap: true,
    onContinue: () =>
      new Promise((_resolve, reject) => {
        fail = () => reject(new Error('Down'));
      }),
    isReady: () => true,
    placeOrder: async () => undefined,
  };
  const lines = () => ['slow', 'quick'].map((mode) => ({ mode, name: mode }));
  const data = { guid: 'bag', additionalPaymentInfos: [{ number: '0025' }] };
  const { press } = await renderPaymentStep(
    { lines, handlers: { other: { ...slow, continuesOnTap: false }, slow } },
    { data },
  );
  jest.spyOn(vellsDataSource.cart, 'fetchCart').mockResolvedValue({ guid: 'next', entries: [] } as never);
  const takeOff = jest.spyOn(vellsDataSource.cart, 'removeGiftCard').mockResolvedValue({} as never);
  await press('slow');
  await press('quick');
  await act(async () => fail());
  expect(takeOff).not.toHaveBeenCalled();
});

test('an expired card is not selected, even if it is still the card of the bag', async () => {
  const lines = () => [{ mode: PaymentMode.expressAndDefault, card: { id: 'a' }, disabled: true }];
  await renderPaymentStep({ lines }, { data: { paymentInfo: { id: 'a', saved: true } } });
  expect(screen.getByRole('checkbox')).not.toBeChecked();
  expect(screen.getByRole('button', { name: 'use this payment option' })).toBeDisabled();
});

test('a payment method that needs a billing address is only accepted with a complete one', async () => {
  const save = jest.fn();
  const billing: Payments['billing'] = {
    fields: [{ name: 'town', label: trKeys.Form.TOWN, preset: 'city', rule: () => textRules().required() }],
    known: () => ({}),
    save,
  };
  const handler: PaymentHandler = { needsBilling: true, isReady: () => true, placeOrder: async () => undefined };
  const change = { billing, lines: () => [{ mode: PaymentMode.klarna }], handlers: { other: handler } };
  const { store, press, goOn } = await renderPaymentStep(change, { data: { deliveryAddress: home } });
  expect(screen.queryByText('BILLING ADDRESS')).toBeNull();
  await press('Pay Later.');
  await press('Same as shipping address');
  await goOn();
  expect(await screen.findByText('Town is a required field')).toBeVisible();
  expect([save.mock.calls, store.getState().cart.paymentMode]).toEqual([[], PaymentMode.expressAndDefault]);

  // Quick presses count as one, so the test waits between them.
  await new Promise((resolve) => setTimeout(resolve, 600));
  await press('Same as shipping address');
  await goOn();
  await waitFor(() => expect(store.getState().cart.paymentMode).toBe(PaymentMode.klarna));
  expect(save).toHaveBeenCalledWith(expect.anything(), expect.objectContaining(home), true);
});

test('without a delivery address, the payment step does not offer it as the billing address', async () => {
  const billing: Payments['billing'] = {
    fields: [{ name: 'town', label: trKeys.Form.TOWN, preset: 'city' }],
    known: () => ({}),
    save: jest.fn(),
  };
  const handler: PaymentHandler = { needsBilling: true, isReady: () => true, placeOrder: async () => undefined };
  const { press } = await renderPaymentStep({
    billing,
    lines: () => [{ mode: PaymentMode.klarna }],
    handlers: { other: handler },
  });
  await press('Pay Later.');
  expect(screen.getByText('BILLING ADDRESS')).toBeVisible();
  expect(screen.queryByRole('checkbox', { name: 'Same as shipping address' })).toBeNull();
  expect(screen.queryByTestId(automation.id.SelfCheckoutCCForm.ErrorText)).toBeNull();
});
