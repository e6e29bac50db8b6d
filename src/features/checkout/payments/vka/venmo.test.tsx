import { act, fireEvent, render, screen } from '@testing-library/react-native';
import merge from 'lodash/merge';
import { Provider } from 'react-redux';
import { stage } from '@/platform/stage';
import { createReduxStore } from '@/store';
import { readCheckout } from '../../model/checkout';
import type { CheckoutPage } from '../../page/types';
import { PaymentDetailsContainer } from '../PaymentDetails';
import { vkaPayments } from '.';

test('if the Venmo app never answers, the shopper can continue and open it again', async () => {
  Object.assign(vkaPayments, { refresh: async () => {} });
  const store = createReduxStore(
    merge({}, createReduxStore().getState(), { paymentInfos: { data: { payments: [] } } }),
  );
  const getCheckout = () => readCheckout(store.getState(), { venmo: true });
  const tools = { dispatch: store.dispatch, getCheckout, reserve: async () => {} };
  const goTo = jest.fn();
  const page = { checkout: getCheckout(), goTo, tools } as unknown as CheckoutPage;
  stage.scriptAnswer('venmo', 'launchVenmo', () => new Promise(() => {}));
  await render(
    <Provider store={store}>
      <PaymentDetailsContainer page={page} place={{ step: 'payment' }} />
    </Provider>,
  );
  await fireEvent.press(screen.getByRole('checkbox', { name: 'Venmo' }));
  const button = screen.getByRole('button', { name: 'use this payment option' });
  expect(button).toBeEnabled();
  expect(button).not.toBeBusy();
  await fireEvent.press(button);
  expect(stage.calls('venmo', 'launchVenmo')).toHaveLength(2);
  await act(async () =>
    stage.emit('venmo', 'venmo_react_event', { type: 4, data: { description: '@sam', nonce: 'n' } }),
  );
  expect(goTo).toHaveBeenCalledWith({ step: 'overview' });
  expect(store.getState().cart).toMatchObject({ paymentMode: 'venmo', venmoInfo: { user: '@sam' } });
});
