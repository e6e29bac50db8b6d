import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { VellsClient } from '@/core/client';
import { openPaymentRecord } from '@/data/paymentRecord';
import { enterEnvironment } from '@/env/testing';
import { stage } from '@/platform/stage';
import { registerPopups } from '@/ui/popups';
import { kitPopups } from '@/ui/popups/loaders';

test('after GO BACK TO IT, the payment buttons work again even if the bank never reports that the shopper has left', async () => {
  enterEnvironment('vke_local');
  registerPopups(kitPopups);
  await VellsClient.getInstance().setHybrisAuthInfo({ accessToken: 'T', guestMode: false });
  const record = await openPaymentRecord(VellsClient.getInstance());
  await record.write({
    guid: 'G1',
    code: 'O1',
    begun: Date.now(),
    bankPage: { type: 'redirect', url: 'https://bank' },
  });
  stage.on('cards', 'handleAction', () => new Promise(() => {}));
  const entries = [{ entryNumber: 0, quantity: 1, product: { code: '1', name: 'Shirt' } }];
  const replies = {
    cart: { fetchCart: { guid: 'G1', entries } },
    promoCarousel: { promoCarousel: { promotions: [] } },
  };
  await renderScreen('CartScreen', {}, { replies: replies as never });
  const button = await screen.findByTestId('Cart.OrderCheckOut.ID');
  await waitFor(() => expect(button).toBeEnabled());
  await fireEvent.press(button);
  await fireEvent.press(await screen.findByText('GO BACK TO IT'));
  await waitFor(() => expect(stage.calls('cards', 'handleAction')).toHaveLength(1));
  await waitFor(() => expect(button).toBeEnabled());
  expect(button).not.toBeBusy();
  // Late enough not to count as a double press.
  const clock = jest.spyOn(performance, 'now').mockReturnValue(performance.now() + 3000);
  await fireEvent.press(button);
  clock.mockRestore();
  expect(await screen.findByText('PAY AGAIN')).toBeOnTheScreen();
});
