import { vellsDataSource } from '@/data';
import { member } from '@/data/testing';
import { actionCreators, chainActionCreators } from '@/store';
import { withStore } from '@/store/testing';
import type { Outcome, PaymentWay, Secret } from '../payments/types';
import { vkaPayments } from '../payments/vka';
import { createDesk, firstView, type View } from './desk';

const { dispatch, getState, log, reset } = withStore();
const { cart } = chainActionCreators();
const bag = () => getState().cart.data;

/** Pays with the bag's card, once it has been asked for the code. */
const card = {
  isReady: ({ cart: { paymentInfo } }) => paymentInfo !== undefined,
  async place(send, _checkout, secret?: Secret): Promise<Outcome> {
    if (!secret || !('cvNumber' in secret)) return { ask: { step: 'securityCode' } };
    return { order: await cart.placeExpressOrder(send, secret) };
  },
} satisfies PaymentWay;

beforeEach(async () => {
  await reset();
  Object.assign(vkaPayments.ways.other, card);
  actionCreators.cart.init(dispatch);
  actionCreators.baseStore.forceUpdate(dispatch, { makeReservation: 'ALWAYS', isSfsEligible: true } as object);
  await vellsDataSource.auth.login(member);
  await cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
});

async function openDesk() {
  let view: View = firstView;
  const props = { componentId: 'Bag', dismiss: jest.fn(), onCheckoutPopupClose: jest.fn(), setGWP: jest.fn() };
  const desk = createDesk(dispatch, props, (change) => {
    view = { ...view, ...change };
  });
  await desk.open();
  return { ...desk, ...props, view: () => view };
}

test('a member with a saved address and card needs nothing but his security code', async () => {
  const desk = await openDesk();
  expect(bag()).toMatchObject({ deliveryAddress: { defaultAddress: true }, paymentInfo: { defaultPayment: true } });
  expect(getState().cart.reservationDetails).toMatchObject({ allocatedOrderNumber: bag().allocatedOrderNumber });
  const { allocatedOrderNumber } = bag();

  await desk.order();
  expect(desk.view()).toMatchObject({ place: { step: 'securityCode' }, isOrdering: false });
  await Promise.all([desk.order({ cvNumber: '123' }), desk.order({ cvNumber: '123' })]);
  expect(await log('token/authorization')).toHaveLength(1);
  expect(desk.dismiss.mock.calls).toEqual([
    [
      {
        completed: true,
        value: expect.objectContaining({
          order: expect.objectContaining({ allocatedOrderNumber, estimatedDeliveryDate: expect.any(String) }),
          reservationDetails: expect.objectContaining({ allocatedOrderNumber }),
          emailID: expect.any(String),
        }),
      },
    ],
  ]);
  desk.close();
  expect(desk.onCheckoutPopupClose).not.toHaveBeenCalled();
});
