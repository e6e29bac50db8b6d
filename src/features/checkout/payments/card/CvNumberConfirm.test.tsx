import { fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { createReduxStore } from '@/store';
import { readCheckout } from '../../model/checkout';
import type { CheckoutPage } from '../../page/types';
import { CvNumberConfirmContainer } from './CvNumberConfirm';

test('leaving the empty security code field shows no error, but continuing without a code does', async () => {
  const store = createReduxStore();
  const order = jest.fn();
  const page = { checkout: readCheckout(store.getState()), goTo: jest.fn(), order } as unknown as CheckoutPage;
  await render(
    <Provider store={store}>
      <CvNumberConfirmContainer page={page} place={{ step: 'securityCode' }} />
    </Provider>,
  );
  const field = screen.getByLabelText(/cvv/i);
  await fireEvent(field, 'focus');
  await fireEvent(field, 'blur');
  expect(screen.queryByText(/required/)).toBeNull();
  await fireEvent.press(screen.getByRole('button', { name: 'continue' }));
  expect(await screen.findByText(/CVV is a required field/)).toBeVisible();
  // The done key of the keyboard also takes the focus from the field.
  await fireEvent(field, 'blur');
  expect(screen.getByText(/CVV is a required field/)).toBeVisible();
  expect(order).not.toHaveBeenCalled();
});
