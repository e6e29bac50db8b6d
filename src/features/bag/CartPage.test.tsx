import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { VellsClient } from '@/core/client';
import { VellsException } from '@/core/errors';
import { navPush, navShowModal } from '@/core/navigation';
import { runtime } from '@/core/runtime';
import { vellsDataSource } from '@/data';
import { enterEnvironment } from '@/env/testing';
import { tr } from '@/i18n';
import { navigation } from '@/platform/navigation';
import { afterpay } from '@/platform/payments';
import { stage } from '@/platform/stage';
import { View } from '@/platform/ui';
import type { CartEntry } from '@/records/cart';
import { actionCreators, chainActionCreators, type Dispatch, getState } from '@/store';
import type { Confirmation } from '@/store/confirmation';
import { type Dismiss, registerPopups } from '@/ui/popups';
import { NotificationQueue } from '@/ui/toast';

const createPrice = (value: number) => ({ value, currencyIso: 'USD', formattedValue: `$${value}` });
const createEntry = (entryNumber: number, code: string, quantity = 1) =>
  ({
    entryNumber,
    quantity,
    fulfilled: true,
    freeGift: false,
    totalPrice: createPrice(10),
    product: {
      code,
      name: `Shirt ${code}`,
      maxOrderQuantity: 6,
      price: createPrice(10),
      stock: { stockLevel: 9, stockLevelStatus: 'inStock' },
      images: [],
    },
  }) as unknown as CartEntry;
const createCart = (...entries: CartEntry[]) => ({ guid: 'G1', entries, totalUnitCount: entries.length });

/** Closes the fake checkout popup with the given result. */
let closeCheckout: Dismiss<Confirmation>;
let bagIdAtCheckout: string | undefined;
let reportMissingGift: (() => void) | undefined;
registerPopups({
  PaypalExpressPopup:
    () =>
    ({ setPaypalError, dismiss }) => {
      const refuse = () => {
        setPaypalError(new Error('Refused'));
        dismiss({ completed: true });
      };
      return <View testID="paypal" onTouchEnd={refuse} />;
    },
  CheckoutPopupContainer: () => (props) => {
    closeCheckout = props.dismiss;
    reportMissingGift = props.setGWP;
    bagIdAtCheckout ??= getState().cart.data.guid;
    return <View testID="checkout" />;
  },
});

const fetchCart = jest.fn(async () => createCart(createEntry(0, '1')) as object);
const openBag = (cart: object = {}, state: object = {}) =>
  renderScreen(
    'CartScreen',
    { navTransitionType: 'showModal' },
    {
      replies: {
        cart: { fetchCart, fetchDeliveryModes: { deliveryModes: [] }, removeCartItem: undefined, ...cart },
        favorites: { fetchFavorites: { entries: [{ product: { code: '1' } }] } },
        promoCarousel: { promoCarousel: { promotions: [] } },
        user: { fetchSavedAddresses: { addresses: [] } },
      } as never,
      state,
    },
  );

beforeEach(async () => {
  bagIdAtCheckout = undefined;
  fetchCart.mockReset().mockImplementation(async () => createCart(createEntry(0, '1')));
  await VellsClient.getInstance().setHybrisAuthInfo({ accessToken: 'T', guestMode: false });
});
afterEach(() => {
  jest.restoreAllMocks();
  return VellsClient.getInstance().removeHybrisAuthInfo();
});

test('after an order, the confirmation appears even if the bag cannot close', async () => {
  await openBag();
  await screen.findByText('Shirt 1');
  const button = screen.getByTestId('Cart.OrderCheckOut.ID');
  await waitFor(() => expect(button).not.toBeBusy());
  await fireEvent.press(button);
  await waitFor(() => expect(closeCheckout).toBeDefined());
  const showModal = jest.spyOn(navigation, 'showModal').mockResolvedValue('');
  // The bag is the only screen in this test, so it cannot be closed.
  await expect(navigation.dismissModal('')).rejects.toBeDefined();
  const readings = fetchCart.mock.calls.length;
  await act(async () => void actionCreators.cart.init(runtime.dispatch as Dispatch));
  // While the checkout is open, the bag below it still shows the ordered products.
  expect(screen.getByText('Shirt 1', { includeHiddenElements: true })).toBeOnTheScreen();
  await act(async () => closeCheckout({ completed: true, value: { order: { code: 'O1' } } as Confirmation }));
  await waitFor(() => expect(showModal).toHaveBeenCalled());
  expect(JSON.stringify(showModal.mock.calls)).toMatch(/OrderConfirmationDetailsScreen.*O1/);
  // After the order, the page shows neither products nor a spinner. It reads the bag again only when the shopper
  // returns to the page.
  await waitFor(() => expect(screen.queryByText('Shirt 1')).toBeNull());
  expect(screen.queryByRole('progressbar')).toBeNull();
  expect(fetchCart).toHaveBeenCalledTimes(readings);
  showModal.mockRestore();
});

test('if the bag cannot be read, the page offers a retry and does not say that the bag is empty', async () => {
  fetchCart.mockRejectedValueOnce(new Error('offline'));
  await openBag();
  await fireEvent.press(await screen.findByLabelText('try again'));
  await screen.findByText('Shirt 1');
  expect(screen.queryByText('YOUR BAG IS EMPTY')).toBeNull();
});

test('a failed refresh of the bag shows no error after the shopper has moved on to another screen', async () => {
  await openBag();
  await screen.findByText('Shirt 1');
  const button = screen.getByTestId('Cart.OrderCheckOut.ID');
  await waitFor(() => expect(button).not.toBeBusy());
  let fail = () => {};
  fetchCart.mockImplementation(
    () =>
      new Promise((_done, reject) => {
        fail = () => reject(new Error('offline'));
      }),
  );
  await act(async () => {
    for (const status of ['background', 'active']) stage.emit('device', 'appState', status);
  });
  const page = await act(() => navShowModal({ name: 'DeliveryMoreInfoScreen' }));
  await act(async () => fail());
  await waitFor(() => expect(getState().cart.hasPendingRequest).toBe(false));
  await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
  expect(navigation.tree().front).toBe(page);
});

test('the page does not say that the bag is empty while a product is being added', async () => {
  fetchCart.mockImplementation(async () => createCart());
  let arrive = () => {};
  const addCartItem = () =>
    new Promise((resolve) => {
      arrive = () => resolve({ quantityAdded: 1 });
    });
  await openBag({ addCartItem });
  expect(await screen.findByText('YOUR BAG IS EMPTY')).toBeOnTheScreen();
  await act(async () => {
    void chainActionCreators().cart.addCartItem(runtime.dispatch as Dispatch, { variantCode: '1', quantity: 1 });
  });
  expect(screen.queryByText('YOUR BAG IS EMPTY')).toBeNull();
  fetchCart.mockImplementation(async () => createCart(createEntry(0, '1')));
  await act(async () => arrive());
  expect(await screen.findByText('Shirt 1')).toBeOnTheScreen();
});

test('the bag is read again when the app returns from the background, but not after a system dialog', async () => {
  await openBag();
  await screen.findByText('Shirt 1');
  await waitFor(() => expect(screen.getByTestId('Cart.OrderCheckOut.ID')).not.toBeBusy());
  const turn = (...states: string[]) =>
    act(async () => {
      for (const status of states) stage.emit('device', 'appState', status);
    });
  const readings = fetchCart.mock.calls.length;
  await turn('inactive', 'active');
  expect(fetchCart).toHaveBeenCalledTimes(readings);
  fetchCart.mockResolvedValueOnce(createCart(createEntry(0, '2')));
  await turn('inactive', 'background', 'active');
  await screen.findByText('Shirt 2');
});

test('after the last entry has moved to the favourites, the app opens the favourites and never shows an empty bag', async () => {
  const close = jest.spyOn(navigation, 'dismissModal').mockReturnValue(new Promise(() => {}));
  const features = [{ feature: 'Favorites', enabled: true }];
  await openBag({}, { baseStore: { data: { features } }, favorites: { data: { productCodes: { 1: '1' } } } });
  await screen.findByText('Shirt 1');
  fetchCart.mockResolvedValue(createCart());
  await fireEvent.press(screen.getByText('Move to Favorites'));
  await waitFor(() => expect(runtime.setActiveTab).toHaveBeenCalledWith('FAVORITES', 'FavoritesScreen'));
  expect(getState().cart.data.entries).toEqual([]);
  // The page is still closing.
  expect(close).toHaveBeenCalledTimes(1);
  expect(screen.queryByText('YOUR BAG IS EMPTY')).toBeNull();
  // Otherwise a quick shopper could open the checkout for an empty bag.
  expect(screen.getByTestId('Cart.OrderCheckOut.ID')).toBeDisabled();
});

test.each([
  ['vka_local', 0],
  ['vke_local', 1],
])('%s: if the bag is a tab, moving its last entry to the favourites shows %d toasts', async (environment, toasts) => {
  enterEnvironment(environment);
  const features = ['Favorites', 'app_bag_bottomnav'].map((feature) => ({ feature, enabled: true }));
  await openBag({}, { baseStore: { data: { features } }, favorites: { data: { productCodes: { 1: '1' } } } });
  await screen.findByText('Shirt 1');
  const enqueue = jest.spyOn(NotificationQueue.getInstance(), 'enqueue');
  fetchCart.mockResolvedValue(createCart());
  await fireEvent.press(screen.getByText(/^Move to Favou?rites$/));
  await screen.findByText('YOUR BAG IS EMPTY');
  await act(async () => {});
  expect(enqueue).toHaveBeenCalledTimes(toasts);
  enqueue.mockRestore();
  enterEnvironment('vka_local');
});

test('if the shopper opens another screen while the last entry moves to the favourites, that screen stays open', async () => {
  const features = [{ feature: 'Favorites', enabled: true }];
  const removeCartItem = jest.fn(async () => {
    await navShowModal({ name: 'WebViewScreen' });
    fetchCart.mockResolvedValue(createCart());
  });
  await openBag(
    { removeCartItem },
    { baseStore: { data: { features } }, favorites: { data: { productCodes: { 1: '1' } } } },
  );
  await screen.findByText('Shirt 1');
  const enqueue = jest.spyOn(NotificationQueue.getInstance(), 'enqueue');
  jest.mocked(runtime.setActiveTab).mockClear();
  await fireEvent.press(screen.getByText('Move to Favorites'));
  await waitFor(() => expect(enqueue).toHaveBeenCalled());
  await act(async () => {});
  expect(runtime.setActiveTab).not.toHaveBeenCalled();
  enqueue.mockRestore();
});

test('if the bag becomes empty while the shopper is on another screen, that screen stays open', async () => {
  await openBag();
  const bag = await navShowModal({ name: 'CartScreen' });
  await screen.findAllByText('Shirt 1');
  await waitFor(() => expect(screen.getAllByTestId('Cart.OrderCheckOut.ID').at(-1)).not.toBeBusy());
  const page = await act(() => navPush(bag, { name: 'DeliveryMoreInfoScreen' }));
  fetchCart.mockResolvedValue(createCart());
  await act(() => chainActionCreators().cart.fetchCart(runtime.dispatch as Dispatch));
  await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
  expect(navigation.tree().front).toBe(page);
});

test.each<[next: string, goOn: () => Promise<unknown>]>([
  ['another screen', () => navShowModal({ name: 'WebViewScreen' })],
  ['the checkout', () => fireEvent.press(screen.getByTestId('Cart.OrderCheckOut.ID'))],
])(
  'promotion toasts appear after each change of the bag, do not cover the back button, and disappear when the shopper opens %s',
  async (_next, goOn) => {
    const potentialOrderPromotions = [{ description: 'Spend $5 more', promotion: { code: 'P' } }];
    fetchCart.mockImplementation(async () => ({ ...createCart(createEntry(0, '1')), potentialOrderPromotions }));
    const queue = NotificationQueue.getInstance();
    const [enqueue, withdraw] = [jest.spyOn(queue, 'enqueue'), jest.spyOn(queue, 'withdraw')];
    await openBag();
    const expectedMessages = [{ message: 'Spend $5 more', type: 'neutral', isBackButtonFree: true }];
    await waitFor(() => expect(enqueue.mock.calls).toEqual([expectedMessages]));
    fetchCart.mockImplementation(async () => ({
      ...createCart(createEntry(0, '1'), createEntry(1, '2')),
      potentialOrderPromotions,
    }));
    await act(() => chainActionCreators().cart.fetchCart(runtime.dispatch as Dispatch));
    await waitFor(() => expect(enqueue.mock.calls).toEqual([expectedMessages, expectedMessages]));
    await waitFor(() => expect(screen.getByTestId('Cart.OrderCheckOut.ID')).not.toBeBusy());
    withdraw.mockClear();
    await act(goOn);
    expect(withdraw).toHaveBeenCalledWith(['Spend $5 more']);
    // The bag can still change below the new screen, but no longer shows toasts.
    enqueue.mockClear();
    fetchCart.mockImplementation(async () => ({ ...createCart(createEntry(0, '1')), potentialOrderPromotions }));
    await act(() => chainActionCreators().cart.fetchCart(runtime.dispatch as Dispatch));
    expect(enqueue).not.toHaveBeenCalledWith(expectedMessages[0]);
    for (const spy of [enqueue, withdraw]) spy.mockRestore();
  },
);

test('if another phone has already removed an entry, moving it to the favourites shows no success message', async () => {
  const features = [{ feature: 'Favorites', enabled: true }];
  await openBag({}, { baseStore: { data: { features } } });
  await waitFor(() => expect(screen.getByTestId('Cart.OrderCheckOut.ID')).not.toBeBusy());
  fetchCart.mockResolvedValue(createCart(createEntry(0, '2')));
  const enqueue = jest.spyOn(NotificationQueue.getInstance(), 'enqueue');
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 60_000);
  await fireEvent.press(screen.getByText('Move to Favorites'));
  expect(await screen.findByText('Shirt 2')).toBeTruthy();
  expect(enqueue).not.toHaveBeenCalled();
  clock.mockRestore();
  enqueue.mockRestore();
});

test('if the preparation of a payment fails, an error appears and the payment button works again', async () => {
  await openBag({ fetchDeliveryModes: () => Promise.reject(new Error('offline')) });
  const button = await screen.findByTestId('Cart.PayPalExpressButton.ID');
  await waitFor(() => expect(screen.getByTestId('Cart.OrderCheckOut.ID')).not.toBeBusy());
  await fireEvent.press(button);
  await fireEvent.press(await screen.findByTestId('NetworkErrorPopup.NetworkErrorButton.ID'));
  await waitFor(() => expect(button).not.toBeBusy());
});

test('if another phone has ordered the bag, a press on a payment button shows an error and then the empty bag', async () => {
  await openBag({ fetchDeliveryModes: () => Promise.reject(new VellsException({ errorType: 'CartNotFound' })) });
  await waitFor(() => expect(screen.getByTestId('Cart.OrderCheckOut.ID')).not.toBeBusy());
  fetchCart.mockResolvedValue(createCart());
  await fireEvent.press(await screen.findByTestId('Cart.PayPalExpressButton.ID'));
  await fireEvent.press(await screen.findByTestId('NetworkErrorPopup.NetworkErrorButton.ID'));
  expect(await screen.findByText('YOUR BAG IS EMPTY')).toBeTruthy();
});

test('if PayPal refuses the payment, the shopper reads why before the checkout opens', async () => {
  await openBag();
  const button = await screen.findByTestId('Cart.PayPalExpressButton.ID');
  await waitFor(() => expect(screen.getByTestId('Cart.OrderCheckOut.ID')).not.toBeBusy());
  await fireEvent.press(button);
  await fireEvent(await screen.findByTestId('paypal'), 'touchEnd');
  const close = await screen.findByTestId('NetworkErrorPopup.NetworkErrorButton.ID');
  await expect(screen.findByTestId('checkout')).rejects.toBeDefined();
  await fireEvent.press(close);
  await screen.findByTestId('checkout');
  await act(async () => closeCheckout({ completed: false }));
});

test('a failed wallet payment shows an error even if the shopper has left the bag', async () => {
  stage.emit('device', 'change', { os: 'android' });
  const features = [{ feature: 'App_GooglePay_Enabled', enabled: true }];
  const googlePayRequestData = { allowedPaymentMethods: [] };
  const refuse = () => Promise.reject(new VellsException({ errorType: 'NetworkError' }));
  await openBag({ googlePayRequestData, googlePayAddShippingAddress: refuse }, { baseStore: { data: { features } } });
  const wallet = await screen.findByTestId('Cart.GooglePayExpressButton.ID');
  await waitFor(() => expect(wallet).not.toBeBusy());
  stage.scriptNextAnswer('payments', 'show', async () => {
    await navShowModal({ name: 'WebViewScreen' });
    return 'authorise';
  });
  await fireEvent.press(wallet);
  expect(await screen.findByTestId('NetworkErrorPopup.NetworkErrorButton.ID')).toBeTruthy();
  stage.emit('device', 'change', { os: 'ios' });
});

test('the checkout does not open if the shopper has moved on to another screen', async () => {
  const sameDay = { ...createEntry(0, '1'), deliveryMode: { code: 'same-day-delivery' } };
  fetchCart.mockResolvedValue(createCart(sameDay));
  let answer = () => {};
  const setDeliveryMode = () =>
    new Promise<void>((resolve) => {
      answer = resolve;
    });
  await openBag({ setDeliveryMode });
  const button = await screen.findByTestId('Cart.OrderCheckOut.ID');
  await waitFor(() => expect(button).not.toBeBusy());
  await fireEvent.press(button);
  await act(() => navShowModal({ name: 'WebViewScreen' }));
  await act(async () => answer());
  await waitFor(() => expect(button).not.toBeBusy());
  expect(screen.queryByTestId('checkout')).toBeNull();
});

test('a gift message stays while the checkout is open, even if the shopper looks up the delivery costs', async () => {
  const updateRemoveGiftWrapAndMessage = jest.fn(async () => undefined);
  await openBag({ updateRemoveGiftWrapAndMessage });
  const button = await screen.findByTestId('Cart.OrderCheckOut.ID');
  await waitFor(() => expect(button).not.toBeBusy());
  await fireEvent.press(button);
  await screen.findByTestId('checkout');
  fetchCart.mockResolvedValue(
    createCart({ ...createEntry(0, '1'), extraInfo: { message: 'Happy birthday' } } as CartEntry),
  );
  await act(() => chainActionCreators().cart.fetchCart(runtime.dispatch as Dispatch));
  const id = await act(() => navigation.showModal({ component: { name: 'DeliveryMoreInfoScreen' } }));
  await act(() => navigation.dismissModal(id));
  expect(updateRemoveGiftWrapAndMessage).not.toHaveBeenCalled();
  await act(async () => closeCheckout({ completed: false }));
  await waitFor(() => expect(updateRemoveGiftWrapAndMessage).toHaveBeenCalled());
});

test('before the checkout opens, all pickup entries move to the store that the bag shows', async () => {
  const inStore = (name: string, at: number) =>
    ({ ...createEntry(at, name), deliveryPointOfService: { name } }) as unknown as CartEntry;
  fetchCart.mockResolvedValue(createCart(inStore('1101', 0), inStore('1102', 1)));
  const move = jest.spyOn(vellsDataSource.shopTheStore, 'updateCartShopTheStore').mockImplementation(async () => {
    fetchCart.mockResolvedValue(createCart(inStore('1101', 0), inStore('1101', 1)));
  });
  await openBag({}, { baseStore: { data: { features: [{ feature: 'app_bopis', enabled: true }] } } });
  const button = await screen.findByTestId('Cart.OrderCheckOut.ID');
  await waitFor(() => expect(button).not.toBeBusy());
  await fireEvent.press(button);
  await screen.findByTestId('checkout');
  expect(move.mock.calls).toEqual([[{ storeId: '1101' }]]);
  expect(getState().cart.data.entries?.map(({ deliveryPointOfService: store }) => store?.name)).toEqual([
    '1101',
    '1101',
  ]);
  move.mockRestore();
});

test('if the entry number of a free gift has changed, declining the gift sends the new number', async () => {
  const gift = { ...createEntry(1, '9'), freeGift: true };
  const giftWithPurchaseOptinApi = jest.fn(async () => undefined);
  fetchCart.mockResolvedValue(createCart(createEntry(0, '1'), gift));
  await openBag({ giftWithPurchaseOptinApi });
  const box = await screen.findByRole('checkbox', { name: 'Send me my free gift!' });
  await waitFor(() => expect(screen.getByTestId('Cart.OrderCheckOut.ID')).not.toBeBusy());
  fetchCart.mockResolvedValue(createCart({ ...gift, entryNumber: 0 }, createEntry(1, '9')));
  const later = Date.now() + 60_000;
  const clock = jest.spyOn(Date, 'now').mockReturnValue(later);
  await fireEvent.press(box);
  await waitFor(() => expect(giftWithPurchaseOptinApi).toHaveBeenCalledWith({ cartIndex: 0, optin: false }));
  clock.mockRestore();
});

test('a free gift that is out of stock in one bag is not declined in the next one', async () => {
  const gift = { ...createEntry(1, '8'), freeGift: true };
  const giftWithPurchaseOptinApi = jest.fn(async () => undefined);
  fetchCart.mockResolvedValue(createCart(createEntry(0, '1'), gift));
  await openBag({ giftWithPurchaseOptinApi });
  const button = await screen.findByTestId('Cart.OrderCheckOut.ID');
  await waitFor(() => expect(button).not.toBeBusy());
  await fireEvent.press(button);
  await screen.findByTestId('checkout');
  await act(async () => {
    reportMissingGift?.();
    closeCheckout({ completed: false });
  });
  expect(await screen.findByText(/has been removed from your cart/)).toBeOnTheScreen();
  expect(giftWithPurchaseOptinApi).toHaveBeenCalledTimes(1);

  fetchCart.mockResolvedValue({ ...createCart(createEntry(0, '1'), gift), guid: 'G2' });
  await act(() => chainActionCreators().cart.fetchCart(runtime.dispatch as Dispatch));
  expect(await screen.findByRole('checkbox', { name: 'Send me my free gift!' })).toBeChecked();
  expect(giftWithPurchaseOptinApi).toHaveBeenCalledTimes(1);
});

test('quick changes run one after another, each with the current entry number', async () => {
  const ends: (() => void)[] = [];
  const removeCartItem = jest.fn(() => new Promise<void>((resolve) => ends.push(resolve)));
  fetchCart.mockResolvedValue(createCart(createEntry(0, '1'), createEntry(1, '2'), createEntry(2, '3')));
  await openBag({ removeCartItem });
  const remove = async (name: string) => {
    await fireEvent.press(await screen.findByRole('button', { name: new RegExp(`remove.*${name}`, 'i') }));
    await fireEvent.press(await screen.findByTestId('PopUpModal.ConfirmButton.ID'));
    await waitFor(() => expect(screen.queryByTestId('PopUpModal.ConfirmButton.ID')).toBeNull());
  };
  await remove('Shirt 1');
  await remove('Shirt 2');
  await fireEvent.press(screen.getByTestId('Cart.ProductQuantityButton.2.ID'));
  await fireEvent.press(await screen.findByLabelText('select 4'));
  await screen.findByText('QTY 4');
  await waitFor(() => expect(removeCartItem).toHaveBeenCalled());
  expect(removeCartItem.mock.calls).toEqual([[{ cartIndex: 0 }]]);
  fetchCart.mockResolvedValue(createCart(createEntry(0, '2'), createEntry(1, '3')));
  await act(async () => ends[0]?.());
  await waitFor(() => expect(removeCartItem).toHaveBeenCalledTimes(2));
  expect(removeCartItem).toHaveBeenLastCalledWith({ cartIndex: 0 });
  expect(screen.getByText('QTY 4')).toBeOnTheScreen();
  await act(async () => ends[1]?.());
});

test('a promotion message appears when the promotion is applied to the bag, and disappears when it is not applied any more', async () => {
  const features = [{ feature: 'CartPromoCarousel', enabled: true, versionSupported: '1.0.0' }];
  await openBag({}, { baseStore: { data: { features } } });
  await screen.findByText('Shirt 1');
  const readWith = (more: object) => {
    fetchCart.mockResolvedValue({ ...createCart(createEntry(0, '1')), ...more });
    return act(async () => void (await chainActionCreators().cart.fetchCart(runtime.dispatch as Dispatch)));
  };
  // The same promotion, before and after a change of language.
  for (const title of ['Twenty off', 'Vingt de moins']) {
    await readWith({ appliedOrderPromotions: [{ promotion: { code: 'P1', title }, voucherCodes: [] }] });
    expect(await screen.findByTestId('Cart.PromoBannerMessage.0.ID')).toHaveTextContent(new RegExp(title));
  }
  await readWith({ appliedOrderPromotions: [] });
  await waitFor(() => expect(screen.queryByTestId('Cart.PromoBannerMessage.0.ID')).toBeNull());
});

test('if less is in stock than requested, the bag gets what is available and the shopper reads why', async () => {
  enterEnvironment('vke_local');
  fetchCart.mockResolvedValue(createCart(createEntry(0, '1', 3)));
  const changeCartItemQty = jest.fn(async ({ newQty }: { newQty: number }) => {
    fetchCart.mockResolvedValue(createCart(createEntry(0, '1', newQty)));
  });
  const availabilityDetail = { itemName: '1', atcQuantity: 1, dcGroupQuantity: 1 };
  const availabilityCheck = jest.fn(async () => ({ availabilityDetails: { availabilityDetail } }));
  await openBag({ availabilityCheck, changeCartItemQty });
  await screen.findByText('QTY 1');
  await waitFor(() => expect(screen.getByTestId('Cart.OrderCheckOut.ID')).not.toBeBusy());
  expect(screen.getByText(/a lower quantity of this item/)).toBeTruthy();
  expect(availabilityCheck).toHaveBeenCalledTimes(1);
  const reportedErrors = stage.calls('crash', 'record').map(({ args: [error] }) => error);
  expect(reportedErrors).toMatchObject([{ originalErrorMessage: 'SHOW_AVAILABILITY_WARNINGS' }]);
  enterEnvironment('vka_local');
});

test('a member sees a badge on products for members', async () => {
  const { product, ...entry } = createEntry(0, '1');
  fetchCart.mockResolvedValue(createCart({ ...entry, product: { ...product, channels: ['APP_EXCLUSIVE'] } }));
  await openBag({}, { user: { data: { loyaltyCustomer: true } } });
  expect(await screen.findByTestId('Cart.GoldLoopBadgeContainer.ID')).toBeOnTheScreen();
});

test('the carousel of recommendations is visible while they load, and disappears if that fails', async () => {
  const features = [{ feature: 'app_product_recommendation', enabled: true }];
  let fail = (_reason: Error) => {};
  const recommendations = new Promise<never>((_resolve, reject) => {
    fail = reject;
  });
  jest.spyOn(vellsDataSource.recommendation, 'fetchPDPRecommendation').mockReturnValue(recommendations);
  await openBag({}, { baseStore: { data: { features } } });
  await screen.findByText('CUSTOMERS ALSO BOUGHT');
  await act(async () => fail(new Error('No answer')));
  expect(screen.queryByText('CUSTOMERS ALSO BOUGHT')).toBeNull();
});

test('the shop button of an empty bag closes all modals and opens the shop', async () => {
  const women = { uid: 'W', link_text: 'Women', related_category_id: 'Women' };
  const cms = { data: { navigationDetail: { entries: [{ links: [women] }] } } };
  const features = [{ feature: 'app_bag_bottomnav', enabled: true }];
  fetchCart.mockResolvedValue(createCart());
  await openBag({}, { cms, baseStore: { data: { features } } });
  const dismissAll = jest.spyOn(navigation, 'dismissAllModals');
  await fireEvent.press(await screen.findByRole('button', { name: 'shop women' }));
  await waitFor(() => expect(runtime.setActiveTab).toHaveBeenCalledWith('COMMERCE', 'HomeScreen'));
  expect(dismissAll).toHaveBeenCalled();
});

test('the link to all favourites also works if the bag was opened over another screen', async () => {
  const features = [{ feature: 'app_bag_bottomnav', enabled: true }];
  const entries = [{ product: { code: '1' } }];
  await openBag({}, { baseStore: { data: { features } }, favorites: { data: { entries } } });
  const bag = await act(() => navShowModal({ name: 'CartScreen' }));
  await fireEvent.press((await screen.findAllByTestId('Cart.SeeAllLink.ID')).at(-1) as never);
  await waitFor(() => expect(runtime.setActiveTab).toHaveBeenCalledWith('FAVORITES', 'FavoritesScreen'));
  expect(navigation.tree().front).not.toBe(bag);
});

test.each([false, true])(
  'a promo code that changes nothing is shown as not applicable (with promotion cards: %s)',
  async (enabled) => {
    const features = [{ feature: 'CartPromoCarousel', enabled, versionSupported: '1.0.0' }];
    await openBag({ addVoucher: undefined }, { baseStore: { data: { features } } });
    await fireEvent.press(await screen.findByTestId('Cart.PromoCodeAddButton.ID'));
    await waitFor(() => expect(screen.getByTestId('Cart.OrderCheckOut.ID')).not.toBeBusy());
    const field = screen.getByTestId('Cart.PromoCodeField.ID');
    await fireEvent.changeText(field, 'SAVE10');
    await fireEvent(field, 'submitEditing');
    expect(await screen.findByText('Promo not applicable')).toBeOnTheScreen();
  },
);

test('the error about an empty promo code disappears when the shopper types a code', async () => {
  await openBag();
  await fireEvent.press(await screen.findByTestId('Cart.PromoCodeAddButton.ID'));
  await waitFor(() => expect(screen.getByTestId('Cart.OrderCheckOut.ID')).not.toBeBusy());
  const field = screen.getByTestId('Cart.PromoCodeField.ID');
  await fireEvent(field, 'submitEditing');
  expect(await screen.findByText('Please enter a valid Promo Code.')).toBeOnTheScreen();
  await fireEvent.changeText(field, 'S');
  await waitFor(() => expect(screen.queryByText('Please enter a valid Promo Code.')).toBeNull());
});

test.each([
  ['en-US', 'NONSENSE is not valid.  Check your entry and try again.'],
  ['en-CA', 'Promo is invalid'],
  ['fr-CA', 'La promotion n’est pas valide'],
])('%s: the reason why the shop refuses a promo code is a correct sentence', async (locale, sentence) => {
  await openBag({ addVoucher: () => Promise.reject(new VellsException({ errorType: 'InvalidPromo' })) });
  await fireEvent.press(await screen.findByTestId('Cart.PromoCodeAddButton.ID'));
  await act(async () => tr.setLocale(locale));
  await waitFor(() => expect(screen.getByTestId('Cart.OrderCheckOut.ID')).not.toBeBusy());
  await fireEvent.changeText(screen.getByTestId('Cart.PromoCodeField.ID'), 'NONSENSE');
  await fireEvent(screen.getByTestId('Cart.PromoCodeField.ID'), 'submitEditing');
  const reason = await screen.findByTestId('Cart.PromoCodeInputError.ID');
  await act(async () => tr.setLocale('en'));
  expect(reason).toHaveTextContent(sentence);
});

test('in Canada, the instalments of Afterpay have the same dollar sign as the prices, also on an American phone', async () => {
  const configure = (currencyCode: string) =>
    afterpay?.setConfiguration({ minimumAmount: '1', maximumAmount: '1000', currencyCode });
  configure('CAD');
  const totalPriceWithTax = { value: 38, currencyIso: 'CAD', formattedValue: '$38.00' };
  fetchCart.mockResolvedValue({ ...createCart(createEntry(0, '1')), totalPriceWithTax });
  const features = [{ feature: 'Afterpay_Enabled', enabled: true }];
  await openBag({}, { baseStore: { data: { features, afterPayConfig: { minimumAmount: 1, maximumAmount: 1000 } } } });
  expect(await screen.findByText(/ payments of \$9\.50 /)).toBeOnTheScreen();
  configure('USD');
});

test('if the shopper has left the bag, a toast says that the promo code is not applicable', async () => {
  const enqueue = jest.spyOn(NotificationQueue.getInstance(), 'enqueue');
  let answer = (_cart: undefined) => {};
  const addVoucher = jest.fn(() => new Promise<undefined>((resolve) => (answer = resolve)));
  await openBag({ addVoucher });
  await fireEvent.press(await screen.findByTestId('Cart.PromoCodeAddButton.ID'));
  await waitFor(() => expect(screen.getByTestId('Cart.OrderCheckOut.ID')).not.toBeBusy());
  await fireEvent.changeText(screen.getByTestId('Cart.PromoCodeField.ID'), 'SAVE10');
  await fireEvent.press(screen.getByTestId('Cart.PromoCodeApplyButton.ID'));
  await waitFor(() => expect(addVoucher).toHaveBeenCalled());
  await screen.unmount();
  answer(undefined);
  await waitFor(() =>
    expect(enqueue).toHaveBeenCalledWith(expect.objectContaining({ message: 'Promo not applicable' })),
  );
  enqueue.mockRestore();
});

test('promotions that could not be loaded are requested again with the next read of the bag', async () => {
  const features = [{ feature: 'CartPromoCarousel', enabled: true, versionSupported: '1.0.0' }];
  const promotion = { code: 'P1', title: 'Ten off', promoCouponCode: 'SAVE10', showInCartPromoCarousel: true };
  const promoCarousel = jest.fn(async () => ({ promotions: [promotion] }));
  promoCarousel.mockRejectedValueOnce(new Error('No connection'));
  const replies = { cart: { fetchCart, fetchDeliveryModes: { deliveryModes: [] } }, promoCarousel: { promoCarousel } };
  await renderScreen('CartScreen', {}, { replies, state: { baseStore: { data: { features } } } } as never);
  await screen.findByText('Shirt 1');
  await waitFor(() => expect(promoCarousel).toHaveBeenCalled());
  expect(screen.queryByRole('checkbox', { name: /SAVE10/ })).toBeNull();
  await act(() => chainActionCreators().cart.fetchCart(runtime.dispatch as Dispatch));
  expect(await screen.findByRole('checkbox', { name: /SAVE10/ })).toBeOnTheScreen();
});

test('choosing a promotion clears the code field and its error', async () => {
  const features = [{ feature: 'CartPromoCarousel', enabled: true, versionSupported: '1.0.0' }];
  const promotion = { code: 'P1', title: 'Ten off', promoCouponCode: 'SAVE10', showInCartPromoCarousel: true };
  const addVoucher = jest.fn(() => Promise.reject(new VellsException({ errorType: 'InvalidPromo' })));
  const replies = {
    cart: { fetchCart, fetchDeliveryModes: { deliveryModes: [] }, addVoucher },
    promoCarousel: { promoCarousel: { promotions: [promotion] } },
  };
  await renderScreen('CartScreen', {}, { replies, state: { baseStore: { data: { features } } } } as never);
  await fireEvent.press(await screen.findByTestId('Cart.PromoCodeAddButton.ID'));
  await fireEvent.changeText(screen.getByTestId('Cart.PromoCodeField.ID'), 'NONSENSE');
  await fireEvent(screen.getByTestId('Cart.PromoCodeField.ID'), 'submitEditing');
  await screen.findByText('Promo is invalid.');
  await fireEvent.press(await screen.findByRole('checkbox', { name: /SAVE10/ }));
  await waitFor(() => expect(screen.queryByTestId('Cart.PromoCodeInputError.ID')).toBeNull());
  expect(screen.getByTestId('Cart.PromoCodeField.ID')).toHaveDisplayValue('');
});

test('India: when the app moves to the background, the bag is reported to analytics as abandoned', async () => {
  enterEnvironment('merak_local');
  const replies = { cart: { fetchCart }, promoCarousel: { promoCarousel: { promotions: [] } } } as never;
  await renderScreen('CartScreen', {}, { replies });
  await screen.findByText('Shirt 1');
  await act(async () => stage.emit('device', 'appState', 'background'));
  const getEvents = () => stage.calls('analytics', 'track').map(({ args }) => args);
  await waitFor(() => expect(getEvents()).toContainEqual(['Cart Abandoned', { outOfSession: 'true' }]));
  await act(async () => stage.emit('device', 'appState', 'active'));
  enterEnvironment('vka_local');
});

test('the done key of the keyboard sends no promo code while a promotion is being applied', async () => {
  const features = [{ feature: 'CartPromoCarousel', enabled: true, versionSupported: '1.0.0' }];
  const promotion = { code: 'P1', title: 'Ten off', promoCouponCode: 'SAVE10', showInCartPromoCarousel: true };
  const addVoucher = jest.fn(() => new Promise(() => {}));
  await renderScreen(
    'CartScreen',
    {},
    {
      replies: {
        cart: { fetchCart, fetchDeliveryModes: { deliveryModes: [] }, addVoucher },
        promoCarousel: { promoCarousel: { promotions: [promotion] } },
      } as never,
      state: { baseStore: { data: { features } } } as never,
    },
  );
  await fireEvent.press(await screen.findByTestId('Cart.PromoCodeAddButton.ID'));
  const field = screen.getByTestId('Cart.PromoCodeField.ID');
  await fireEvent.changeText(field, 'SHIPFREE');
  await fireEvent.press(await screen.findByRole('checkbox', { name: /SAVE10/ }));
  await fireEvent(field, 'submitEditing');
  expect(addVoucher.mock.calls).toEqual([[{ voucherId: 'SAVE10' }]]);
});

describe('a guest signs in on the way to the checkout', () => {
  const client = VellsClient.getInstance();
  const turn = (...states: string[]) =>
    act(async () => {
      for (const status of states) stage.emit('device', 'appState', status);
    });

  /** Presses a payment button as a guest. Returns a function that signs in, as the login form does. */
  async function press(name = 'Cart.OrderCheckOut.ID') {
    await client.setHybrisAuthInfo({ accessToken: 'G', guestMode: true });
    await openBag();
    await screen.findByText('Shirt 1');
    await waitFor(() => expect(screen.getByTestId('Cart.OrderCheckOut.ID')).not.toBeBusy());
    const showModal = jest.spyOn(navigation, 'showModal').mockResolvedValue('');
    await fireEvent.press(screen.getByTestId(name));
    const [layout] = showModal.mock.calls.at(-1) ?? [];
    showModal.mockRestore();
    const [login] = layout && 'stack' in layout ? layout.stack.children : [];
    const props: { onLoggedIn?: () => Promise<void> } | undefined = login?.component.passProps;
    return async () => {
      await client.setHybrisAuthInfo({ accessToken: 'T', guestMode: false });
      await props?.onLoggedIn?.();
    };
  }

  const checkout = () => screen.queryByTestId('checkout');

  test('the member’s bag is ordered, even if the guest’s bag is still being read', async () => {
    const signIn = await press();
    let answer = (_cart: object) => {};
    fetchCart.mockImplementationOnce(
      () =>
        new Promise((resolve) => {
          answer = resolve;
        }),
    );
    await turn('background', 'active');
    fetchCart.mockResolvedValue({ ...createCart(createEntry(0, '1'), createEntry(1, '2')), guid: 'G2' });
    await act(async () => {
      void signIn();
      answer(createCart(createEntry(0, '1')));
    });
    await waitFor(() => expect(checkout()).not.toBeNull());
    expect(bagIdAtCheckout).toBe('G2');
    await act(async () => closeCheckout({ completed: false }));
  });

  test('the shopper sees what else is in the member’s bag before a wallet pays for it', async () => {
    const signIn = await press('Cart.PayPalExpressButton.ID');
    fetchCart.mockResolvedValue({ ...createCart(createEntry(0, '2'), createEntry(1, '1')), guid: 'G2' });
    await act(async () => void signIn());
    expect(await screen.findByText(/^Your bag has changed/)).toBeTruthy();
    expect(screen.queryByTestId('paypal')).toBeNull();
    expect(checkout()).toBeNull();
  });

  test('the shopper cannot continue if the member’s bag cannot be read', async () => {
    const signIn = await press();
    fetchCart.mockRejectedValue(new Error('offline'));
    let isOver = false;
    await act(async () => {
      void signIn().then(() => {
        isOver = true;
      });
    });
    await fireEvent.press(await screen.findByTestId('NetworkErrorPopup.NetworkErrorButton.ID'));
    await waitFor(() => expect(isOver).toBe(true));
    expect(checkout()).toBeNull();
  });
});
