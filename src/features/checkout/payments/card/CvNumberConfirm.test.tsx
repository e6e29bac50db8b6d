import { fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { openStore } from '@/store';
import { readCheckout } from '../../model/checkout';
import type { CheckoutPage } from '../../page/types';
import { CvNumberConfirmContainer } from './CvNumberConfirm';

test('who leaves the field before he has typed reads of no mistake, and who goes on without a code does', async () => {
  const store = openStore();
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
  // The keyboard's own key leaves the field as well.
  await fireEvent(field, 'blur');
  expect(screen.getByText(/CVV is a required field/)).toBeVisible();
  expect(order).not.toHaveBeenCalled();
});
