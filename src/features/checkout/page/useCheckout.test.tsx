import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { vkeDataSource } from '@/data';
import { isAtBank } from '@/data/openPayment';
import { stage } from '@/platform/stage';
import { actionCreators, createReduxStore, vkeFlows } from '@/store';
import { withStore } from '@/store/testing';
import { automation } from '@/ui/automation';
import { createPopupControl, PopupControlContext } from '@/ui/popups/popupControl';
import { vkePayments } from '../payments/vke';
import { CheckoutPopupContainer } from './CheckoutPopup';

const { getState } = withStore('vke_local');

test('a shopper who has left the bank can press each button of the checkout, and close it', async () => {
  const store = createReduxStore(getState());
  const { dispatch } = store;
  await vkeDataSource.auth.login({ username: 'ella@example.com', password: 'Cotton-2026' });
  await vkeFlows.user.fetchUser(dispatch);
  await vkeFlows.cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  const frame = createPopupControl('Bag');
  await render(
    <Provider store={store}>
      <PopupControlContext value={frame}>
        <CheckoutPopupContainer componentId="Bag" dismiss={jest.fn()} />
      </PopupControlContext>
    </Provider>,
  );
  const button = () => screen.getByTestId(automation.id.Checkout.PlaceOrderButton);
  await waitFor(() => expect(button()).toBeEnabled());
  await act(async () => {
    vkePayments.billing?.save(dispatch, getState().cart.data.deliveryAddress ?? {}, true);
    actionCreators.cart.selectPaymentMode(dispatch, 'paypal');
  });

  stage.scriptAnswer('cards', 'handleAction', () => new Promise(() => {}));
  await fireEvent.press(button());
  expect(button()).toBeBusy();
  expect(frame.isKeptOpen()).toBe(true);
  await waitFor(() => expect(isAtBank()).toBe(true));
  expect(button()).toBeEnabled();
  expect(button()).not.toBeBusy();
  expect(frame.isKeptOpen()).toBe(false);

  await fireEvent.press(screen.getByTestId(automation.id.Checkout.PaymentContainer));
  expect(screen.getByTestId(automation.id.PaymentDetails.PaymentOptions)).toBeVisible();
  expect(isAtBank()).toBe(false);
});
