import { act, render } from '@testing-library/react-native';
import { paypalCancelUrl, paypalReturnUrl } from '@/data/paypal';
import { stage } from '@/platform/stage';
import { paypalAnswer } from '../vka/paypal';
import { AfterpayCheckout } from './AfterpayCheckout';

test.each([
  [
    'the shop’s page for those who agree',
    `${paypalReturnUrl()}&token=T%201&PayerID=P+1`,
    { token: 'T 1', payerId: 'P 1' },
  ],
  ['an agreement without a payer', `${paypalReturnUrl()}&token=T1`, { token: 'T1', payerId: '' }],
  ['the page for those who don’t', paypalCancelUrl(), 'cancelled'],
  ['a page that only names it', `https://example.com/?next=${paypalReturnUrl()}`, undefined],
])('%s', (_what, url, answer) => {
  expect(paypalAnswer(url)).toEqual(answer);
});

test.each([
  ['status=SUCCESS&orderToken=ABC', ['agreed', 'ABC']],
  ['orderToken=ABC&status=SUCCESS', ['agreed', 'ABC&status=SUCCESS']],
  ['status=SUCCESS&orderToken=A&then=status=CANCELLED', ['agreed', 'A&then=status=CANCELLED']],
  ['status=FAILURE', ['refused', 'Error: Card was not accepted']],
  ['status=CANCELLED', ['cancelled']],
  ['step=2', undefined],
])('Afterpay leads to %s', async (query, expected) => {
  const told = jest.fn();
  await render(
    <AfterpayCheckout
      url="http://afterpay.localhost/us/checkout"
      onSuccess={(token) => told('agreed', token)}
      onFailure={(reason) => told('refused', reason)}
      onCancel={() => told('cancelled')}
    />,
  );
  for (const _time of [1, 2])
    await act(async () => stage.emit('webview', 'navigate', `http://shop.localhost/?${query}`));
  expect(told.mock.calls).toEqual(expected ? [expected] : []);
});
