import type { Dispatch } from '@/store';
import { createDesk, firstView, type View } from './desk';

/** The checkout without its popup: what it would show, and what it tells the bag. */
export async function openDesk(dispatch: Dispatch) {
  let view: View = firstView;
  const props = { componentId: 'Bag', dismiss: jest.fn(), onCheckoutPopupClose: jest.fn(), setGWP: jest.fn() };
  const desk = createDesk(dispatch, props, (change) => {
    view = { ...view, ...change };
  });
  await desk.open();
  return { ...desk, ...props, view: () => view };
}
