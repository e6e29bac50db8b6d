import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import merge from 'lodash/merge';
import { Provider } from 'react-redux';
import { enterEnvironment } from '@/env/testing';
import { stage } from '@/platform/stage';
import { createReduxStore } from '@/store';
import { readCheckout } from '../model/checkout';
import type { CheckoutPage } from '../page/types';
import { PickupDetailsContainer, PickupInfoOverviewContainer } from './Pickup';

beforeEach(() => enterEnvironment('vka_local'));

async function renderPickupPart(Part: typeof PickupInfoOverviewContainer, pickupInfo = {}) {
  const store = createReduxStore(merge({}, createReduxStore().getState(), { cart: { data: { pickupInfo } } }));
  const page = { checkout: readCheckout(store.getState()), goTo: jest.fn() } as unknown as CheckoutPage;
  await render(
    <Provider store={store}>
      <Part page={page} />
    </Provider>,
  );
}

test('the overview names a second pick-up person who has no last name', async () => {
  const pickupPerson = { firstName: 'Sam', lastName: 'Rivera', email: 'sam@example.com', phoneNumber: '9155550100' };
  await renderPickupPart(PickupInfoOverviewContainer, { pickupPerson, alternativePickupPerson: { firstName: 'Ann' } });
  expect(screen.getByText('Alt: Ann')).toBeVisible();
});

test('each press on the button is reported to analytics as a view of the pick-up step, even if a field is missing', async () => {
  const views = () => stage.calls('analytics', 'track').filter(({ args }) => args[0] === 'Checkout Step Viewed');
  const before = views().length;
  await renderPickupPart((props) => <PickupDetailsContainer {...props} place={{ step: 'pickup' }} />);
  await fireEvent.press(screen.getByRole('button', { name: 'confirm pickup details' }));
  await waitFor(() => expect(screen.getByText('Please enter your first name')).toBeVisible());
  expect(views().length - before).toBe(2);
});
