import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { vellsDataSource } from '@/data';
import { member } from '@/data/testing';
import { enterEnvironment } from '@/env/testing';
import { cards } from '@/platform/payments';
import { chainActionCreators, createReduxStore } from '@/store';
import { withStore } from '@/store/testing';
import { automation } from '@/ui/automation';
import { readCheckout } from '../../model/checkout';
import type { CheckoutPage } from '../../page/types';
import { NewCCFormContainer } from './NewCCForm';

const { dispatch, getState, next } = withStore();
const { cart } = chainActionCreators();
const testIds = automation.id.SelfCheckoutCCForm;
const getField = (name: 'CardNumber' | 'Expiration' | 'CVNumber' | 'CardHolderName') =>
  screen.getByTestId(testIds[name]);

async function submitTestCard(expiration: string) {
  await fireEvent.changeText(getField('CardNumber'), '4111 1111 1111 1111');
  await fireEvent.changeText(getField('Expiration'), expiration);
  await fireEvent.changeText(getField('CVNumber'), '987');
  await fireEvent.changeText(getField('CardHolderName'), 'Sam Rivera');
  await fireEvent.press(screen.getByTestId(testIds.Submit));
}

/** Waits, because a button treats several presses within half a second as one. */
const waitForNextPress = () => new Promise((resolve) => setTimeout(resolve, 600));

test('the card must be entered again if it has expired, but not after a failed request; only a token is stored', async () => {
  await vellsDataSource.auth.login(member);
  await cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  const { addresses } = await chainActionCreators().addresses.fetchSavedAddresses(dispatch);
  await cart.setShippingAddress(dispatch, { address: addresses?.[0] });
  const goTo = jest.fn();
  const store = createReduxStore(getState());
  const tools = { dispatch: store.dispatch, getCheckout: () => readCheckout(getState()), reserve: async () => {} };
  const page = { checkout: tools.getCheckout(), goTo, tools } as unknown as CheckoutPage;
  await render(
    <Provider store={store}>
      <NewCCFormContainer page={page} place={{ step: 'newCard' }} />
    </Provider>,
  );

  await submitTestCard('01/20');
  expect(await screen.findByText(/The credit card is expired/)).toBeVisible();
  expect([getField('CardNumber').props.value, getState().cart.newCCInfo]).toEqual(['', undefined]);
  await waitForNextPress();
  await next({ route: 'POST *flex/v1/tokens', status: 502, body: '<html>' });
  await submitTestCard('09/99');
  expect(await screen.findByText(/Unexpected error/)).toBeVisible();
  await waitForNextPress();
  await fireEvent.press(screen.getByTestId(testIds.Submit));
  await waitFor(() => expect(goTo).toHaveBeenCalledWith({ step: 'overview' }), { timeout: 5000 });
  const { newCCInfo, paymentMode } = getState().cart;
  expect([newCCInfo, paymentMode]).toMatchObject([{ tokenInfo: { maskedPan: '411111XXXXXX1111' } }, 'newCC']);
  expect(JSON.stringify(getState())).not.toMatch(/4111 ?1111 ?1111|987"/);
});

test.each([
  ['6073849700004947', 'RuPay'],
  ['6000000000000000', 'RuPay'],
  ['5018000000000009', 'Maestro'],
])('India: the card number %s shows the %s logo', async (number, mark) => {
  enterEnvironment('merak_local');
  const store = createReduxStore();
  const page = { checkout: readCheckout(store.getState()) } as unknown as CheckoutPage;
  await render(
    <Provider store={store}>
      <NewCCFormContainer page={page} place={{ step: 'newCard' }} />
    </Provider>,
  );
  await fireEvent.changeText(getField('CardNumber'), number);
  expect(screen.getByLabelText(mark)).toBeVisible();
});

test('India: the payment provider receives the card as the shopper has entered it', async () => {
  enterEnvironment('merak_local');
  const encrypt = jest.spyOn(cards, 'encrypt');
  const store = createReduxStore();
  const order = jest.fn();
  const page = { checkout: readCheckout(store.getState()), order } as unknown as CheckoutPage;
  await render(
    <Provider store={store}>
      <NewCCFormContainer page={page} place={{ step: 'newCard' }} />
    </Provider>,
  );
  await submitTestCard('09/31');
  await waitFor(() => expect(order).toHaveBeenCalledTimes(1));
  expect(encrypt).toHaveBeenCalledWith(expect.any(String), {
    number: '4111111111111111',
    expiryMonth: '09',
    expiryYear: '2031',
    securityCode: '987',
    holder: 'Sam Rivera',
  });
});
