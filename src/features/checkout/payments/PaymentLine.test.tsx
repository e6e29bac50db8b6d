import { render, screen } from '@testing-library/react-native';
import merge from 'lodash/merge';
import { Provider } from 'react-redux';
import { enterEnvironment } from '@/env/testing';
import { createReduxStore } from '@/store';
import { readCheckout } from '../model/checkout';
import { PaymentLine } from './PaymentLine';

test.each([
  ['a new card', 'newCC', undefined, 'Credit or Debit Card'],
  ['a card that was entered', 'newCC', 'scheme', '**** (New)'],
  ['iDEAL without a bank', 'ideal', undefined, 'iDEAL'],
  ['iDEAL with a bank', 'ideal', 'ideal', '**** (New)'],
  ['EPS after a bank was chosen for iDEAL', 'eps', 'ideal', 'EPS'],
])('Europe: the label of %s in the list of payment methods', async (_what, mode, type, text) => {
  enterEnvironment('vke_local');
  const state = { cart: { adyenCardInfo: type && { type } }, paymentInfos: { data: { payments: [{ id: 'a' }] } } };
  const store = createReduxStore(merge({}, createReduxStore().getState(), state));
  const checkout = readCheckout(store.getState());
  await render(
    <Provider store={store}>
      <PaymentLine line={{ mode }} checkout={checkout} isChosen={false} isBusy={false} onChoose={jest.fn()} />
    </Provider>,
  );
  expect(screen.getByText(text)).toBeVisible();
});
