import { act, render, screen } from '@testing-library/react-native';
import { useEffect } from 'react';
import { Dimensions } from 'react-native';
import { Provider } from 'react-redux';
import { createAndLogVellsError } from '@/core/errors';
import { paypalCancelUrl, paypalReturnUrl } from '@/data/paypal';
import { stage } from '@/platform/stage';
import { KeyboardAvoidingArea, keyboard, View } from '@/platform/ui';
import * as webview from '@/platform/webview';
import { actionCreators, createReduxStore } from '@/store';
import type { CheckoutPage } from '../../page/types';
import { readPaypalAnswer } from '../vka/paypal';
import { AfterpayCheckout } from './AfterpayCheckout';
import { PayPage } from './PayPage';
import { PaypalWebviewContainer } from './PaypalWebview';

test.each([
  ['the URL after an approval', `${paypalReturnUrl()}&token=T%201&PayerID=P+1`, { token: 'T 1', payerId: 'P 1' }],
  ['the URL after an approval without a payer', `${paypalReturnUrl()}&token=T1`, { token: 'T1', payerId: '' }],
  ['the URL after a cancellation', paypalCancelUrl(), 'cancelled'],
  ['a URL with the shop’s URL as a parameter', `https://example.com/?next=${paypalReturnUrl()}`, undefined],
])('the app reads the result of a PayPal payment from %s', (_what, url, answer) => {
  expect(readPaypalAnswer(url)).toEqual(answer);
});

test.each([
  ['status=SUCCESS&orderToken=ABC', ['agreed', 'ABC']],
  ['orderToken=ABC&status=SUCCESS', ['agreed', 'ABC&status=SUCCESS']],
  ['status=SUCCESS&orderToken=A&then=status=CANCELLED', ['agreed', 'A&then=status=CANCELLED']],
  ['status=FAILURE', ['refused', 'Error: Card was not accepted']],
  ['status=CANCELLED', ['cancelled']],
  ['step=2', undefined],
])('the app reads the result of an Afterpay payment from a URL with %s', async (query, expected) => {
  const recordResult = jest.fn();
  await render(
    <AfterpayCheckout
      url="http://afterpay.localhost/us/checkout"
      onSuccess={(token) => recordResult('agreed', token)}
      onFailure={(reason) => recordResult('refused', reason)}
      onCancel={() => recordResult('cancelled')}
    />,
  );
  for (const _time of [1, 2])
    await act(async () => stage.emit('webview', 'navigate', `http://shop.localhost/?${query}`));
  expect(recordResult.mock.calls).toEqual(expected ? [expected] : []);
});

test('the result of an Afterpay payment also counts if the web view does not call `shouldLoad`', async () => {
  const cancelled = jest.fn();
  const drawn = jest.spyOn(webview, 'WebView').mockReturnValue(<View />);
  await render(
    <AfterpayCheckout
      url="http://afterpay.localhost/"
      onSuccess={jest.fn()}
      onFailure={jest.fn()}
      onCancel={cancelled}
    />,
  );
  drawn.mock.calls[0]?.[0].onNavigation?.({ url: 'http://shop.localhost/?status=CANCELLED' });
  expect(cancelled).toHaveBeenCalledTimes(1);
});

const recordPageLoad = jest.fn();
function LoadingPage() {
  useEffect(() => recordPageLoad(), []);
  return <View />;
}

test('on a small phone, opening the keyboard does not reload the page of a payment provider', async () => {
  const window = { width: 375, height: 667, scale: 2, fontScale: 1 };
  Dimensions.set({ window, screen: window });
  const openKeyboard = jest.spyOn(keyboard, 'onMove');
  jest.spyOn(webview, 'WebView').mockImplementation(LoadingPage);
  const page = { checkout: { afterPayToken: 'T1' }, goTo: jest.fn() } as unknown as CheckoutPage;
  await render(
    <Provider store={createReduxStore()}>
      <KeyboardAvoidingArea>
        <PayPage page={page} place={{ step: 'payPage', provider: 'afterPay' }} />
      </KeyboardAvoidingArea>
    </Provider>,
  );
  for (const place of [{ top: 367, height: 300 }, undefined])
    await act(async () => openKeyboard.mock.calls[0]?.[0](place));
  expect(recordPageLoad).toHaveBeenCalledTimes(1);
});

test('if PayPal’s pages cannot open, the shopper is told to use another payment method', async () => {
  const store = createReduxStore();
  const error = createAndLogVellsError({ devNote: 'refused' });
  actionCreators.cart.startPaypalFlow.fail(store.dispatch, error);
  await render(
    <Provider store={store}>
      <PaypalWebviewContainer onGoToOverview={jest.fn()} setPaypalError={jest.fn()} />
    </Provider>,
  );
  expect(screen.getByText(/another payment method/)).toBeOnTheScreen();
});
