import { render, screen } from '@testing-library/react-native';
import merge from 'lodash/merge';
import { Provider } from 'react-redux';
import { enterEnvironment } from '@/env/testing';
import { createReduxStore } from '@/store';
import { automation } from '@/ui/automation';
import { CheckoutPopupContainer } from './CheckoutPopup';

test.each([
  ['vka_local', 3, '3 items'],
  ['vke_local', 3, '(3 items)'],
  ['merak_local', 1, '(1 item)'],
] as const)('%s: for %d items, the checkout shows "%s"', async (environment, count, text) => {
  enterEnvironment(environment);
  const data = { totalItems: count, totalUnitCount: count };
  const store = createReduxStore(merge({}, createReduxStore().getState(), { cart: { data } }));
  await render(
    <Provider store={store}>
      <CheckoutPopupContainer componentId="Bag" dismiss={jest.fn()} />
    </Provider>,
  );
  expect(screen.getByTestId(automation.id.Checkout.ItemCount)).toHaveTextContent(text);
});
