import type { Dispatch } from '@/store';
import { type CheckoutView, createCheckoutController, initialView } from './checkoutController';

/**
 * Opens the checkout without its popup. `view` returns what the popup would show. `dismiss` and the other mocks record
 * the calls that the bag would get.
 */
export async function openTestCheckout(dispatch: Dispatch) {
  let view: CheckoutView = initialView;
  const props = { componentId: 'Bag', dismiss: jest.fn(), onCheckoutPopupClose: jest.fn(), setGWP: jest.fn() };
  const testCheckout = createCheckoutController(dispatch, props, (change) => {
    view = { ...view, ...change };
  });
  await testCheckout.open();
  return { ...testCheckout, ...props, view: () => view };
}
