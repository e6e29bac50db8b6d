import { cards, PaymentRequest } from '@/platform/payments';
import { stage } from '@/platform/stage';
import type { PaymentDetails, PaymentResponse, SheetEvent, WalletMethod } from './types';

const createAmount = (value: number) => ({ currency: 'USD', value });
const createDeliveryOption = (id: string) => ({ id, label: id, amount: createAmount(0) });
const createPaymentDetails = (total: number, ...options: string[]): PaymentDetails => ({
  id: '1',
  displayItems: [],
  shippingOptions: options.map(createDeliveryOption),
  total: { label: 'Vell’s', amount: createAmount(total) },
});
const createRequest = <Method extends WalletMethod>(supportedMethods: Method | Method[]) =>
  new PaymentRequest(
    [{ supportedMethods, data: { countryCode: 'US' } }],
    createPaymentDetails(40, 'ground', 'express'),
    {
      requestShipping: true,
    },
  );
const getShownTotals = () =>
  stage.calls('payments', 'show').map(({ args }) => (args[1] as PaymentDetails).total.amount.value);

beforeEach(() => stage.reset());

test('the payment sheet shows new details after each change, then returns the shopper’s data', async () => {
  const request = createRequest(['apple-pay']);
  expect(request.shippingOption).toBe('ground');
  const choices: unknown[] = [];
  request.addEventListener('shippingoptionchange', async ({ updateWith }) => {
    choices.push(request.shippingOption);
    await null;
    updateWith(createPaymentDetails(52, 'ground', 'express'));
  });
  request.addEventListener('shippingaddresschange', ({ updateWith }) => {
    choices.push(request.shippingAddress?.city);
    updateWith(createPaymentDetails(47, 'ground', ...(choices.length === 1 ? ['express'] : [])));
  });
  const berlin = { ...(request.shippingAddress as NonNullable<typeof request.shippingAddress>), city: 'Berlin' };
  stage.scriptNextAnswer('payments', 'show', { shippingOption: 'express' });
  stage.scriptNextAnswer('payments', 'show', { shippingAddress: berlin });
  stage.scriptNextAnswer('payments', 'show', 'authorise');
  const response = await request.show();
  expect(choices).toEqual([expect.any(String), 'express', 'Berlin']);
  expect(getShownTotals()).toEqual([47, 52, 47]);
  // Express delivery is not offered to Berlin, so the sheet has switched to ground delivery.
  expect(request.shippingOption).toBe('ground');
  expect(response.details.shippingContact?.postalAddress.city).toBe('Berlin');
  expect(response.details.paymentData.header.transactionId).toBeTruthy();
  await response.complete('success');
  await response.complete('fail');
});

test('the payment sheet keeps the old details if no update arrives within 30 seconds', async () => {
  jest.useFakeTimers();
  const request = createRequest('apple-pay');
  let late: SheetEvent | undefined;
  request.addEventListener('shippingoptionchange', (event) => {
    late = event;
  });
  stage.scriptNextAnswer('payments', 'show', { shippingOption: 'express' });
  stage.scriptNextAnswer('payments', 'show', 'authorise');
  let response: PaymentResponse<'apple-pay'> | undefined;
  request.show().then((authorised) => {
    response = authorised;
  });
  await jest.advanceTimersByTimeAsync(29_000);
  expect(response).toBeUndefined();
  await jest.advanceTimersByTimeAsync(1000);
  late?.updateWith(createPaymentDetails(99));
  expect(response).toBeDefined();
  expect(getShownTotals()).toEqual([40, 40]);
  jest.useRealTimers();
});

test('Google Pay returns a token and names the card', async () => {
  stage.scriptNextAnswer('payments', 'show', 'authorise');
  const { details: paid, paymentDescription, shippingAddress } = await createRequest('android-pay').show();
  expect(paid.paymentDescription).toBe('Visa 1234');
  expect(paymentDescription).toBe('Visa 1234');
  expect((await paid.getPaymentToken()).serializedPaymentToken).toBeTruthy();
  expect(shippingAddress).toMatchObject({ region: 'CA', country: 'US' });
});

test('the encrypted card and the recorded calls contain no card data', async () => {
  const card = { number: '4111111111111111', expiryMonth: '03', expiryYear: '2030', securityCode: '7373' };
  const encrypted = await cards.encrypt('10001|ABCDEF', card);
  expect(Object.keys(encrypted)).toHaveLength(4);
  // Removes ids and times, because they could contain these digits by chance.
  const recordedText = JSON.stringify([encrypted, stage.calls('cards')]).replace(
    /[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}|\d{13}/g,
    '',
  );
  for (const secret of ['4111', '"03"', '2030', '7373', 'ABCDEF']) expect(recordedText).not.toContain(secret);
});
