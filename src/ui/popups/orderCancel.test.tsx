import { act, fireEvent, screen } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { VellsException } from '@/core/errors';
import { vellsDataSource } from '@/data';
import { backKey } from '@/platform/events';
import { showOrderCancelPopup } from '.';

type Cancellation = { canceled: boolean; errorCode?: string } | Error;
type CancelReplies = { guid?: string; cancelOrder?: Cancellation; orderStatus?: string };

const pressButton = async (id: string) => {
  await fireEvent.press(await screen.findByTestId(`OrderCancel.${id}.ID`));
};
async function openCancelPopup({ guid, cancelOrder, orderStatus }: CancelReplies) {
  const fetchOrderDetails = { code: '7', orderStatus };
  const replies = { order: { cancelOrder, fetchOrderDetails, fetchOrderHistory: () => new Promise(() => {}) } };
  await renderScreen('WebViewScreen', {}, { replies });
  const onDismiss = jest.fn();
  const answer = jest.fn();
  await act(async () => {
    showOrderCancelPopup({ orderHistory: { guid }, email: 'ann@example.com', onDismiss }).then(answer, answer);
  });
  return { onDismiss, answer };
}
const pressButtonAt = async (id: string, place: { pageX: number; pageY: number }) => {
  await fireEvent.press(await screen.findByTestId(`OrderCancel.${id}.ID`), { nativeEvent: place });
};
const waitForDebounce = () => new Promise((resolve) => setTimeout(resolve, 510));

test('an order is cancelled with the selected reason', async () => {
  const { onDismiss, answer } = await openCancelPopup({ guid: 'g1', cancelOrder: { canceled: true } });
  await pressButton('OtherReason');
  await fireEvent.changeText(await screen.findByTestId('OrderCancel.OrderCancelMessage.ID'), 'I found a better one');
  expect(screen.getByText(/^0 characters left/)).toBeOnTheScreen();
  await pressButton('ChangedMyMind');
  await pressButton('ContinueButton');
  await screen.findByText('Are you sure you would like to cancel your order?');
  await pressButton('ContinueButton');
  await screen.findByText('Your order has been cancelled');
  expect(screen.getByText(/ann@example.com/)).toBeOnTheScreen();
  expect(vellsDataSource.order.cancelOrder).toHaveBeenCalledWith({
    orderId: 'g1',
    cancelReason: 'Changed My Mind',
    cancelReasonOther: 'I found a better one',
  });
  expect(onDismiss).not.toHaveBeenCalled();
  await pressButton('ContinueButton');
  await act(waitForDebounce);
  expect(onDismiss).toHaveBeenCalledTimes(1);
  expect(answer.mock.calls).toEqual([[true]]);
});

test('onDismiss is called even if the back key closes the success message', async () => {
  const { onDismiss } = await openCancelPopup({ guid: 'g1', cancelOrder: { canceled: true } });
  await pressButton('ContinueButton');
  await screen.findByText(/Are you sure/);
  await pressButton('ContinueButton');
  await screen.findByText('Your order has been cancelled');
  await act(async () => backKey.press());
  await act(waitForDebounce);
  expect(onDismiss).toHaveBeenCalledTimes(1);
});

test('a double tap opens the confirmation, but does not confirm it', async () => {
  await openCancelPopup({ guid: 'g1', cancelOrder: { canceled: true } });
  await pressButtonAt('ContinueButton', { pageX: 190, pageY: 700 });
  await screen.findByText(/Are you sure/);
  // Waits until presses are no longer debounced. The second tap must still be ignored, because it hits the same place
  // soon after the first one.
  await act(waitForDebounce);
  await pressButtonAt('ContinueButton', { pageX: 192, pageY: 703 });
  expect(vellsDataSource.order.cancelOrder).not.toHaveBeenCalled();
  await act(waitForDebounce);
  await pressButtonAt('ContinueButton', { pageX: 190, pageY: 700 });
  expect(await screen.findByText('Your order has been cancelled')).toBeOnTheScreen();
});

test.each([
  ['a refusal', { canceled: false }, /Something went wrong/],
  [
    'a refusal because it is too late',
    { canceled: false, errorCode: 'REMORSE_PERIOD_OVER' },
    /period of order cancellation/,
  ],
  ['a failure', new Error('The shop is closed'), /Something went wrong/],
  ['a bad connection', new VellsException({ errorType: 'NetworkError' }), /check your Internet connection/],
  ['a lost answer', new VellsException({ errorType: 'OutcomeUnknown' }), /can't tell yet/],
])(
  'after %s, the popup says what has happened, and the list of orders reloads',
  async (_what, cancelOrder, message) => {
    await openCancelPopup({ guid: 'g1', cancelOrder });
    await pressButton('ContinueButton');
    await screen.findByText(/Are you sure/);
    await pressButton('ContinueButton');
    expect(await screen.findByText(message)).toBeOnTheScreen();
    expect(vellsDataSource.order.fetchOrderHistory).toHaveBeenCalledTimes(1);
  },
);

test('if an earlier request has already cancelled the order, the popup shows success, although the shop refuses to cancel it again', async () => {
  await openCancelPopup({ guid: 'g1', cancelOrder: { canceled: false }, orderStatus: 'Canceled' });
  await pressButton('ContinueButton');
  await screen.findByText(/Are you sure/);
  await pressButton('ContinueButton');
  expect(await screen.findByText('Your order has been cancelled')).toBeOnTheScreen();
});

test('an order without an id cannot be cancelled, and no request is sent', async () => {
  await openCancelPopup({ cancelOrder: { canceled: true } });
  await pressButton('ContinueButton');
  expect(await screen.findByText(/Something went wrong/)).toBeOnTheScreen();
  expect(vellsDataSource.order.cancelOrder).not.toHaveBeenCalled();
});
