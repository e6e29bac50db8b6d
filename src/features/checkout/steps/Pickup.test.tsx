import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import merge from 'lodash/merge';
import { Provider } from 'react-redux';
import { vellsDataSource } from '@/data';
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

test('a second pick-up person whom the shopper has unticked can no longer pick up the order', async () => {
  const save = jest.spyOn(vellsDataSource.cart, 'pickupInfo').mockResolvedValue(undefined as never);
  const pickupPerson = { firstName: 'Sam', lastName: 'Rivera', phoneNumber: '9155550100' };
  const alternativePickupPerson = { firstName: 'Ann', lastName: 'Lee', email: 'ann@example.com' };
  await renderPickupPart((props) => <PickupDetailsContainer {...props} place={{ step: 'pickup' }} />, {
    pickupPerson,
    alternativePickupPerson,
  });
  await fireEvent.press(screen.getByRole('checkbox', { name: /alternate pickup person/i }));
  await fireEvent.changeText(screen.getByLabelText(/^email/i), 'sam@example.com');
  await fireEvent.press(screen.getByRole('button', { name: 'confirm pickup details' }));
  await waitFor(() => expect(save).toHaveBeenCalled());
  expect(save.mock.calls[0]?.[0].alternativePickupPerson).toEqual({ firstName: '', lastName: '', email: '' });
});
