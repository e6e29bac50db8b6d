import type { Dispatch } from '@/store';
import { createCheckoutController, firstView, type View } from './checkoutController';

/** The checkout without its popup: what it would show, and what it tells the bag. */
export async function openDesk(dispatch: Dispatch) {
  let view: View = firstView;
  const props = { componentId: 'Bag', dismiss: jest.fn(), onCheckoutPopupClose: jest.fn(), setGWP: jest.fn() };
  const desk = createCheckoutController(dispatch, props, (change) => {
    view = { ...view, ...change };
  });
  await desk.open();
  return { ...desk, ...props, view: () => view };
}
