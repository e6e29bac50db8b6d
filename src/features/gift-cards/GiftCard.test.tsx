import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { createRef } from 'react';
import { Provider } from 'react-redux';
import { createAndLogVellsError } from '@/core/errors';
import { vellsDataSource } from '@/data';
import { stage } from '@/platform/stage';
import type { Cart } from '@/records/cart';
import { createReduxStore } from '@/store';
import { GiftCardContainer } from './GiftCard';

const { cart } = vellsDataSource;
const cartWithGiftCard = {
  additionalPaymentInfos: [{ number: '0025', appliedAmount: { value: 25 } }],
} as unknown as Cart;
const callbacks = { giftCardApplied: jest.fn(), giftCardRemoved: jest.fn(), setFormikRef: jest.fn() };

beforeEach(async () => {
  stage.reset();
  jest.clearAllMocks();
  // A removed card must disappear even if the bag cannot be loaded.
  jest.spyOn(cart, 'fetchCart').mockRejectedValue(new Error('No connection'));
  await render(
    <Provider store={createReduxStore()}>
      <GiftCardContainer {...callbacks} scrollViewRef={createRef()} />
    </Provider>,
  );
});

const press = (button: string) => fireEvent.press(screen.getByTestId(`PaymentDetails.${button}.ID`));
// The app ignores a second tap within half a second.
const waitBetweenTaps = () => act(() => new Promise((resolve) => setTimeout(resolve, 500)));

async function enterCard(number: string, pin: string) {
  await fireEvent.changeText(screen.getByTestId('PaymentDetails.GiftCardNumberInput.ID'), number);
  await fireEvent.changeText(screen.getByTestId('PaymentDetails.GiftCardPinInput.ID'), pin);
}

test('a refused card can be entered again, and an applied card shows its last digits and can be removed', async () => {
  const apply = jest
    .spyOn(cart, 'applyGiftCard')
    .mockRejectedValueOnce(createAndLogVellsError({ errorType: 'GiftCardInvalid' }));
  await press('AddGiftCard');
  await enterCard('600649000000000000025', '12');
  expect(screen.queryByTestId('PaymentDetails.ArrowButton.ID')).toBeNull();
  expect(callbacks.setFormikRef.mock.lastCall?.[0]).toMatchObject({ isValid: false });
  await enterCard('600649 000000-000000-025 ', '4321 ');
  expect(callbacks.setFormikRef.mock.lastCall?.[0]).toMatchObject({ isValid: true, submitCount: 0 });

  await press('ArrowButton');
  expect(await screen.findByText(/Invalid gift card number or PIN/)).toBeVisible();
  expect(callbacks.giftCardApplied).not.toHaveBeenCalled();

  apply.mockResolvedValueOnce(undefined);
  jest.mocked(cart.fetchCart).mockResolvedValueOnce(cartWithGiftCard);
  await enterCard('600649000000000000025', '1234');
  await waitBetweenTaps();
  await press('ArrowButton');
  expect(await screen.findByText('Gift card ending in 0025')).toBeVisible();
  expect(screen.getByText('$25.00')).toBeVisible();
  expect(screen.queryByText(/Invalid/)).toBeNull();
  expect(callbacks.giftCardApplied).toHaveBeenCalledTimes(1);
  expect(JSON.stringify(stage.calls('analytics', 'track'))).not.toMatch(/60064900|\b(1234|4321)\b/);

  const remove = jest
    .spyOn(cart, 'removeGiftCard')
    .mockRejectedValueOnce(createAndLogVellsError({ errorType: 'GiftCardOtherException' }));
  await press('RemoveGiftCard');
  expect(await screen.findByText(/There seems to be a problem/)).toBeVisible();
  expect(screen.getByText('Gift card ending in 0025')).toBeVisible();

  remove.mockResolvedValueOnce(undefined);
  await waitBetweenTaps();
  await press('RemoveGiftCard');
  await waitFor(() => expect(screen.getByTestId('PaymentDetails.GiftCardNumberInput.ID')).toHaveProp('value', ''));
  expect(callbacks.giftCardRemoved).toHaveBeenCalledTimes(1);
});

test('a card without a balance can be removed and replaced by another one', async () => {
  const empty = { additionalPaymentInfos: [{ number: '0000', appliedAmount: { value: 0 } }] } as unknown as Cart;
  jest.spyOn(cart, 'applyGiftCard').mockResolvedValueOnce(undefined);
  jest.mocked(cart.fetchCart).mockResolvedValueOnce(empty);
  jest.spyOn(cart, 'removeGiftCard').mockResolvedValueOnce(undefined);
  await press('AddGiftCard');
  await enterCard('600649000000000000000', '1234');
  await press('ArrowButton');
  expect(await screen.findByText('Gift card ending in 0000')).toBeVisible();
  await press('RemoveGiftCard');
  expect(await screen.findByTestId('PaymentDetails.GiftCardNumberInput.ID')).toBeVisible();
});

test('an applied card shows no error if the bag can only be loaded at the second attempt', async () => {
  jest.spyOn(cart, 'applyGiftCard').mockResolvedValueOnce(undefined);
  jest.mocked(cart.fetchCart).mockRejectedValueOnce(new Error('No connection')).mockResolvedValueOnce(cartWithGiftCard);
  await press('AddGiftCard');
  await enterCard('600649000000000000025', '1234');
  await press('ArrowButton');
  expect(await screen.findByText('Gift card ending in 0025')).toBeVisible();
  await waitFor(() => expect(callbacks.giftCardApplied).toHaveBeenCalledTimes(1));
  expect(screen.queryByTestId('PaymentDetails.GiftCardError.ID')).toBeNull();
});
