import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { VellsClient } from '@/core/client';
import { runtime } from '@/core/runtime';
import { getOpenPaymentRecord } from '@/data/paymentRecord';
import { enterEnvironment } from '@/env/testing';
import { stage } from '@/platform/stage';
import { chainActionCreators, type Dispatch } from '@/store';
import { registerPopups } from '@/ui/popups';
import { sharedPopups } from '@/ui/popups/loaders';

const shirt = { entryNumber: 0, quantity: 1, product: { code: '1', name: 'Shirt' } };
const fetchCart = jest.fn();
let answerFromBank: (answer: object) => void;

// Signs out, so that the next test does not wait for the popup or the payment of this test.
afterEach(() => VellsClient.getInstance().removeHybrisAuthInfo());

/**
 * Opens the bag after a payment with unknown outcome, and returns to the bank's page, which does not answer before
 * `answerFromBank` is called. Resolves to a function that presses the checkout button, with the clock moved forward by
 * `delay` milliseconds.
 */
async function returnToSilentBank(cart: object) {
  enterEnvironment('vke_local');
  registerPopups(sharedPopups);
  await VellsClient.getInstance().setHybrisAuthInfo({ accessToken: 'T', uid: 'sam@example.com', guestMode: false });
  const record = await getOpenPaymentRecord(VellsClient.getInstance());
  await record.write({
    guid: 'G1',
    code: 'O1',
    begun: Date.now(),
    bankPage: { type: 'redirect', url: 'https://bank' },
  });
  stage.reset();
  stage.scriptAnswer('cards', 'handleAction', () => new Promise((resolve) => (answerFromBank = resolve)));
  fetchCart.mockResolvedValue(cart);
  const replies = { cart: { fetchCart }, promoCarousel: { promoCarousel: { promotions: [] } } };
  await renderScreen('CartScreen', {}, { replies: replies as never, state: { appGlobal: { isAppReady: true } } });
  const press = async (delay = 0) => {
    const button = await screen.findByTestId('Cart.OrderCheckOut.ID');
    await waitFor(() => expect(button).toBeEnabled());
    const clock = jest.spyOn(performance, 'now').mockReturnValue(performance.now() + delay);
    await fireEvent.press(button);
    clock.mockRestore();
  };
  if ('entries' in cart && (cart.entries as object[]).length) await press();
  await fireEvent.press(await screen.findByText('GO BACK TO IT'));
  await waitFor(() => expect(stage.calls('cards', 'handleAction')).toHaveLength(1));
  return press;
}

test('after a return to the bank’s page, the bag still shows changes', async () => {
  await returnToSilentBank({ guid: 'G1', entries: [shirt] });
  fetchCart.mockResolvedValue({ guid: 'G1', entries: [{ ...shirt, product: { code: '2', name: 'Jeans' } }] });
  await act(() => chainActionCreators().cart.fetchCart(runtime.dispatch as Dispatch));
  expect(await screen.findByText('Jeans')).toBeOnTheScreen();
});

test('after a return from the bank to an empty bag, the app looks for the order again', async () => {
  await returnToSilentBank({ guid: 'G2', entries: [] });
  const settle = jest.spyOn(chainActionCreators().cart, 'settlePayment');
  await act(async () => {
    for (const status of ['background', 'active']) stage.emit('device', 'appState', status);
  });
  await waitFor(() => expect(settle).toHaveBeenCalled());
  expect(await screen.findByText('PAY AGAIN')).toBeOnTheScreen();
});

test('after a return to the bank’s page, the payment buttons work again even if the bank never reports that the shopper has left', async () => {
  const press = await returnToSilentBank({ guid: 'G1', entries: [shirt] });
  // After 3 seconds, the press does not count as a double press.
  await press(3000);
  expect(await screen.findByText('PAY AGAIN')).toBeOnTheScreen();
});

test('a second press while the bank’s page is still opening does not lose the answer of the bank', async () => {
  const press = await returnToSilentBank({ guid: 'G1', entries: [shirt] });
  // After 600 ms, the button itself no longer ignores the press.
  await press(600);
  await act(async () => answerFromBank({ payload: 'Authorised' }));
  const record = await getOpenPaymentRecord(VellsClient.getInstance());
  await waitFor(async () => expect(await record.read()).toMatchObject({ answer: { payload: 'Authorised' } }));
});
