import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { getOpenedScreens, renderScreen } from '@/app/testing';
import { VellsClient } from '@/core/client';
import { VellsException } from '@/core/errors';
import { RadarEventType, removeRadarData, setRadarData } from '@/core/storeMode';
import { bazaarvoice } from '@/data/reviews';
import { env, environments, setEnvironment } from '@/env';
import { enterEnvironment } from '@/env/testing';
import { tr, trKeys } from '@/i18n';
import type { GeofenceEvents } from '@/platform/geofencing';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import type { Product, VariantOption } from '@/records/product';
import { actionCreators, type Dispatch } from '@/store';
import { NotificationQueue } from '@/ui/toast';

const colourCode = '100000001';
const createSize = (label: string): VariantOption => ({
  code: `${colourCode}0${label}`,
  upc: '',
  displaySizeDescription: label,
  stock: { stockLevel: 5, stockLevelStatus: 'inStock' },
});
const productType = { code: 'men_top_vka', productSizeType: 'ONE_DIMENTIONAL' as const };
const shirt = {
  code: colourCode,
  name: 'Shirt',
  productType,
  maxOrderQuantity: 6,
  variantOptions: [createSize('S'), createSize('L')],
};

const addCartItem = jest.fn(async () => ({ quantityAdded: 1 }));
const openProductPage = (
  product: Partial<Product>,
  { productId = colourCode, props = {}, replies = {}, ...more }: object & Record<string, object | string> = {},
) =>
  renderScreen(
    'ProductDisplayScreen',
    { productId, ...(props as object) },
    {
      replies: {
        product: { fetchProductDetails: async () => product as Product },
        cart: { addCartItem, fetchCart: { entries: [] } },
        ...(replies as object),
      } as never,
      ...more,
    },
  );

const createStateWithFlag = (feature: string) => ({ baseStore: { data: { features: [{ feature, enabled: true }] } } });

beforeEach(() => addCartItem.mockClear());
afterEach(() => VellsClient.getInstance().removeHybrisAuthInfo());

test('a size that is saved as "My Size" stays selected, even if the page was opened with another size', async () => {
  await VellsClient.getInstance().setHybrisAuthInfo({ accessToken: 'T', guestMode: false });
  const savedSizes = [{ productType, size: 'L' }];
  await openProductPage(shirt, {
    productId: `${colourCode}0S`,
    state: {
      user: { data: { uid: 'sam@example.com', customerId: 'C1' } },
      baseStore: { data: { features: [{ feature: 'my_size_enabled', enabled: true }] } },
    },
    replies: { mySize: { saveSize: {} }, user: { fetchUser: { customerId: 'C1', savedSizes } } },
  });
  await fireEvent.press(await screen.findByLabelText('select L'));
  await fireEvent.press(screen.getByTestId('ProductDisplay.SaveOrEditMySize.ID'));
  await screen.findByText('My Size: L');
  await fireEvent.press(screen.getByTestId('ProductDisplay.AddToBagButton.ID'));
  await waitFor(() =>
    expect(addCartItem).toHaveBeenCalledWith(expect.objectContaining({ variantCode: `${colourCode}0L` })),
  );
});

test('a size that the member selects while another one is being saved as "My Size" stays selected', async () => {
  await VellsClient.getInstance().setHybrisAuthInfo({ accessToken: 'T', guestMode: false });
  const saved = (size: string) => ({ customerId: 'C1', savedSizes: [{ productType, size }] });
  let answer = () => {};
  const saveSize = jest.fn(() => new Promise<object>((resolve) => (answer = () => resolve({}))));
  await openProductPage(shirt, {
    state: {
      user: { data: { uid: 'sam@example.com', ...saved('L') } },
      mySize: { data: { sizes: { [productType.code]: [{ code: 'size', name: 'Size', values: ['S', 'L'] }] } } },
      baseStore: { data: { features: [{ feature: 'my_size_enabled', enabled: true }] } },
    },
    replies: { mySize: { saveSize }, user: { fetchUser: saved('S') } },
  });
  await fireEvent.press(await screen.findByTestId('ProductDisplay.SaveOrEditMySize.ID'));
  await fireEvent.press(await screen.findByText('S'));
  await fireEvent.press(screen.getByTestId('EditMySizeScreen.DoneCTA.ID'));
  await waitFor(() => expect(saveSize).toHaveBeenCalled());
  await act(() => navigation.pop(navigation.tree().front ?? ''));
  await fireEvent.press(screen.getByLabelText('select L'));
  await act(async () => answer());
  await fireEvent.press(screen.getByTestId('ProductDisplay.AddToBagButton.ID'));
  await waitFor(() =>
    expect(addCartItem).toHaveBeenCalledWith(expect.objectContaining({ variantCode: `${colourCode}0L` })),
  );
});

test('an e-gift card opens the screen that asks for its recipient', async () => {
  const showModal = jest.spyOn(navigation, 'showModal');
  await openProductPage({ ...shirt, giftCardType: 'ELECTRONIC_GIFTCARD' });
  await fireEvent.press(await screen.findByLabelText('select L'));
  await fireEvent.press(screen.getByTestId('ProductDisplay.AddToBagButton.ID'));
  await waitFor(() => expect(getOpenedScreens(showModal)).toMatchObject([{ name: 'EGiftCardScreen' }]));
  expect(addCartItem).not.toHaveBeenCalled();
  showModal.mockRestore();
});

test('a gift card without stock data can be added to the bag, and the page shows no price for it', async () => {
  const variantOptions = ['$25', '$50'].map((label) => ({ ...createSize(label), stock: undefined }));
  const price = { regularPriceFormattedValue: '$25.00' };
  await openProductPage({ ...shirt, giftCardType: 'PHYSICAL_GIFTCARD', price, variantOptions } as never);
  await fireEvent.press(await screen.findByLabelText('select $50'));
  expect(screen.queryByText('$25.00')).toBeNull();
  await fireEvent.press(screen.getByTestId('ProductDisplay.AddToBagButton.ID'));
  await waitFor(() => expect(addCartItem).toHaveBeenCalled());
});

test.each([
  ['vka_local', undefined],
  ['vke_local', '1000000020L'],
  ['merak_local', '1000000020L'],
])(
  '%s: after a change of colour, the size stays selected in Europe and India, but not in the Americas',
  async (name, keptCode) => {
    const environment = env;
    setEnvironment(environments[name] ?? env);
    const swatches = [colourCode, '100000002'].map((code) => ({
      code,
      colorName: code,
      imageUrl: 'x',
      purchasable: true,
    }));
    const fetchProductDetails = async ({ productId }: { productId: string }) => ({
      ...shirt,
      code: productId,
      swatches,
      variantOptions: ['S', 'L'].map((label) => ({ ...createSize(label), code: `${productId}0${label}` })),
    });
    await openProductPage(shirt, { replies: { product: { fetchProductDetails } } });
    await fireEvent.press(await screen.findByLabelText('select L'));
    await fireEvent.press(screen.getByRole('link', { name: '100000002' }));
    await waitFor(() => expect(screen.getByTestId('ProductDisplay.ColorText.ID')).toBeTruthy());
    await fireEvent.press(screen.getByTestId('ProductDisplay.AddToBagButton.ID'));
    if (keptCode)
      await waitFor(() => expect(addCartItem).toHaveBeenCalledWith(expect.objectContaining({ variantCode: keptCode })));
    else expect(await screen.findByText('Select a size before adding to bag.')).toBeTruthy();
    setEnvironment(environment);
  },
);

test('the size guide is reloaded after a change of language', async () => {
  const fetchSizeGuide = jest.fn(async () => ({ entries: [] }));
  await openProductPage(shirt, { replies: { cms: { fetchSizeGuide } } });
  await screen.findByText('SHIRT');
  fetchSizeGuide.mockClear();
  await act(async () => tr.setLocale('fr-CA'));
  await waitFor(() => expect(fetchSizeGuide).toHaveBeenCalledTimes(1));
  await act(async () => tr.setLocale('en-US'));
});

test('a German shopper who switches to English stays on the product page, which reloads', async () => {
  const fetchProductDetails = jest.fn(async () => shirt);
  await openProductPage(shirt, {
    state: { baseStore: { data: { country: { isocode: 'DE' } } } },
    replies: { product: { fetchProductDetails } },
  });
  await act(async () => tr.setLocale('en'));
  expect(fetchProductDetails).toHaveBeenCalledTimes(2);
});

test('the price of a recommended product is shown in its own currency, not in that of the shop', async () => {
  const productDetail = { productId: '100000002', title: 'Jacket', regularPrice: 60, isocode: 'USD' };
  await openProductPage(shirt, {
    state: {
      baseStore: {
        data: {
          defaultCurrency: { isocode: 'CAD' },
          features: [{ feature: 'app_product_recommendation', enabled: true }],
        },
      },
    },
    replies: {
      recommendation: { fetchPDPRecommendation: { data: { getSimilarRecos: [{ pc9: '100000002', productDetail }] } } },
    },
  });
  await screen.findByText('Jacket');
  expect(screen.getByText(/^(US)?\$60/)).toBeTruthy();
});

test('a gift card offers card values, and no information about its fit', async () => {
  const features = [
    { code: 'apparel.fit', name: 'Fit', featureValues: [{ value: 'Straight' }] },
    { code: 'apparel.material', name: 'Materials', featureValues: [{ value: 'Card' }] },
  ];
  await openProductPage(
    {
      ...shirt,
      giftCardType: 'PHYSICAL_GIFTCARD',
      variantOptions: [createSize('$25'), createSize('$50')],
      classifications: [{ code: 'APPAREL', name: 'Apparel', features }],
    },
    { state: { baseStore: { data: { features: [{ feature: 'app_pdp_enhancements', enabled: true }] } } } },
  );
  expect(await screen.findByRole('heading', { name: 'SELECT CARD VALUE' })).toBeTruthy();
  expect(screen.queryByText(/FIT|Straight/i)).toBeNull();
});

test('a sold-out product can be removed from the favourites, but not bought', async () => {
  const soldOutSize = { ...createSize('S'), stock: { stockLevel: 0, stockLevelStatus: 'outOfStock' } };
  const last = { ...createSize('L'), stock: { stockLevel: 2, stockLevelStatus: 'lowStock' } };
  await openProductPage({ ...shirt, soldOutForever: true, variantOptions: [soldOutSize, last] } as Partial<Product>, {
    productId: last.code,
    state: {
      baseStore: { data: { features: [{ feature: 'Favorites', enabled: true }] } },
      favorites: { data: { productCodes: { [last.code]: {} } } },
    },
  });
  expect(await screen.findByRole('button', { name: 'remove from favorites' })).toBeTruthy();
  await waitFor(() => expect(screen.queryByTestId('ProductDisplay.AddToBagButton.ID')).toBeNull());
  expect(screen.queryByText('Fewer than 5 left!')).toBeNull();
});

test('the main buttons are visible while a product loads, and the favourite button does not ask for a size yet', async () => {
  let answer = (_: object) => {};
  const fetchProductDetails = () => new Promise<object>((resolve) => (answer = resolve));
  await openProductPage(shirt, {
    state: createStateWithFlag('Favorites'),
    replies: { product: { fetchProductDetails } },
  });
  expect(screen.getByTestId('ProductDisplay.AddToBagButton.ID')).toBeTruthy();
  await fireEvent.press(screen.getByRole('button', { name: 'add to favorites' }));
  await act(async () => answer({ ...shirt, variantOptions: [createSize('One Size')] }));
  expect(await screen.findByText('SHIRT')).toBeTruthy();
  expect(screen.queryByText(tr.string(trKeys.Favorites.NO_SIZE_ERROR_MESSAGE))).toBeNull();
});

test('if a product has a CMS id, its page shows a story from the CMS', async () => {
  const cta_link = { link_text: 'How it is made', link_action: { product_id_deep_link: '1' } };
  const entries = [{ stories: [{ scrolling_editorial_blocks: [{ cta_link }] }] }];
  await openProductPage({ ...shirt, pdpCmsAppContentId1: 'x' }, { replies: { cms: { fetchPDP: { entries } } } });
  expect(await screen.findByText('HOW IT IS MADE')).toBeTruthy();
});

test('the page shows the current price when the shopper returns to the app after some hours', async () => {
  let price = '$60.00';
  const fetchProductDetails = async () => ({ ...shirt, price: { regularPriceFormattedValue: price } });
  await openProductPage(shirt, { replies: { product: { fetchProductDetails } } });
  await screen.findByText('$60.00');
  const comeBack = () =>
    act(async () => {
      for (const status of ['background', 'active']) stage.emit('device', 'appState', status);
    });
  price = '$80.00';
  await comeBack();
  expect(screen.getByText('$60.00')).toBeTruthy();
  const now = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 3 * 3_600_000);
  await comeBack();
  now.mockRestore();
  expect(await screen.findByText('$80.00')).toBeTruthy();
});

test('if the last unit is sold before the shopper presses "Add to bag", the page offers a notification instead', async () => {
  let stock = { stockLevel: 1, stockLevelStatus: 'inStock' as const };
  const fetchProductDetails = async () => ({
    ...shirt,
    variantOptions: [{ ...createSize('S'), stock }, createSize('L')],
  });
  addCartItem.mockImplementationOnce(async () => {
    stock = { stockLevel: 0, stockLevelStatus: 'outOfStock' as never };
    return { quantityAdded: 0 };
  });
  await openProductPage(shirt, { productId: `${colourCode}0S`, replies: { product: { fetchProductDetails } } });
  await fireEvent.press(await screen.findByRole('button', { name: 'add to bag' }));
  await fireEvent.press(await screen.findByText('CONTINUE'));
  expect(await screen.findByRole('button', { name: 'notify me if in stock' })).toBeTruthy();
});

test('a repeated tap just after a product was added does not add it again', async () => {
  await openProductPage(shirt, { productId: `${colourCode}0S` });
  const button = await screen.findByRole('button', { name: 'add to bag' });
  await waitFor(() => expect(button).not.toBeBusy());
  let now = Date.now();
  const clock = jest.spyOn(performance, 'now').mockImplementation(() => now);
  const tapAfter = async (time: number) => {
    now += time;
    await fireEvent.press(button, { nativeEvent: { pageX: 190, pageY: 700 } });
    await waitFor(() => expect(button).not.toBeBusy());
  };
  await tapAfter(0);
  await tapAfter(700);
  expect(addCartItem).toHaveBeenCalledTimes(1);
  await tapAfter(700);
  expect(addCartItem).toHaveBeenCalledTimes(2);
  clock.mockRestore();
});

test('India: the reason why a product cannot be added appears in the line about delivery', async () => {
  const environment = env;
  setEnvironment(environments.merak_local ?? env);
  const uiMessageOverwrite = 'Not sold to this address.';
  addCartItem.mockRejectedValueOnce(new VellsException({ errorType: 'InvalidRequestBody', uiMessageOverwrite }));
  await openProductPage(shirt, { productId: `${colourCode}0S` });
  await fireEvent.press(await screen.findByRole('button', { name: 'add to bag' }));
  expect(await screen.findByTestId('ProductDisplay.RadioButtonSubtext.ID')).toHaveTextContent(uiMessageOverwrite);
  setEnvironment(environment);
});

test('if the bag has another pickup store, nothing is added before the shopper agrees to change it', async () => {
  const store = { storeId: '1101', displayName: 'Market Street' };
  const [first, other] = [
    createSize('S'),
    { deliveryMode: { code: 'pickup' }, deliveryPointOfService: { name: '1102' } },
  ];
  const stockData = { productCode: first.code, stockData: { itemId: first.code, quantity: 9 } };
  const bag = { entries: [{ ...other, quantity: 1, product: { code: '2' } }] };
  await openProductPage(shirt, {
    productId: first.code,
    props: { selectedShippingOption: 'bopis' },
    state: {
      cart: { data: bag },
      baseStore: { data: { features: [{ feature: 'app_bopis', enabled: true }] } },
      shopTheStore: { data: { preferredStore: store } },
    },
    replies: {
      cart: { addCartItem, fetchCart: bag },
      shopTheStore: { fetchShopTheStorePreferredStore: store },
      storeInfo: { fetchStoreInventory: { pc9: colourCode, storeStockData: [{ ...store, stockData }] } },
    },
  });
  await fireEvent.press(await screen.findByRole('button', { name: 'add to bag' }));
  await fireEvent.press(await screen.findByTestId('SelectYourStore.CancelStoreButton.ID'));
  expect(await screen.findByRole('button', { name: 'add to bag' })).toBeTruthy();
  expect(addCartItem).not.toHaveBeenCalled();
});

test('if only some units can be added, the page shows how many and why', async () => {
  const toast = jest.spyOn(NotificationQueue.prototype, 'enqueue').mockImplementation(() => {});
  addCartItem.mockResolvedValueOnce({ quantityAdded: 2 });
  await openProductPage(shirt, { productId: `${colourCode}0S` });
  await fireEvent.press(await screen.findByTestId('ProductDisplay.ProductQuantitySelector.ID'));
  await fireEvent.press(await screen.findByTestId('QuantitySelection.Options.2.ID'));
  await screen.findByText('QTY 3');
  await fireEvent.press(screen.getByRole('button', { name: 'add to bag' }));
  expect(await screen.findByText(/you can add only 2 items/)).toBeTruthy();
  expect(toast).toHaveBeenCalledWith(expect.objectContaining({ message: 'Item added to bag.' }));
  toast.mockRestore();
});

test('after a sign-in, the page shows the member’s preferred store, although the guest had none', async () => {
  await openProductPage(shirt, {
    state: {
      baseStore: { data: { features: [{ feature: 'app_bopis', enabled: true }] } },
      shopTheStore: { data: { preferredStore: {} }, dataUpdatedAt: Date.now() },
    },
    replies: { shopTheStore: { fetchShopTheStorePreferredStore: { storeId: '1101', displayName: 'Market Street' } } },
  });
  expect(await screen.findByText('Market Street')).toBeOnTheScreen();
});

test.each([
  ['at home', undefined, undefined],
  ['in a store', { type: RadarEventType.ENTERED_GEOFENCE, geofence: { externalId: '1101' } }, /^4 items in-store/],
])('the stock on the shelves of a store is shown only to shoppers in that store: %s', async (_where, event, text) => {
  if (event) await setRadarData({ events: [event] } as GeofenceEvents);
  const createInStoreStock = (sku: string) => ({ inventoryItems: [{ sku, quantityOnStock: 4 }] });
  await openProductPage(shirt, {
    productId: `${colourCode}0S`,
    props: { isStoreMode: true },
    state: {
      baseStore: { data: { features: [{ feature: 'app_scan_to_learn', enabled: true }] } },
      storeInfo: { data: { storeInventoryList: createInStoreStock('1000000020S') } },
    },
    replies: { storeInfo: { fetchStoreInventoryList: createInStoreStock(`${colourCode}0S`) } },
  });
  await screen.findByRole('button', { name: 'add to bag' });
  if (text) expect(await screen.findByText(text)).toBeTruthy();
  else expect(screen.queryByText(/in-store in your size/)).toBeNull();
  await removeRadarData();
});

const moreDetailsScreen = {
  component: { name: 'ProductMoreDetailsScreen', passProps: { productComponentId: 'none' } },
};

const pressSwatch = () => fireEvent.press(screen.getByRole('link', { name: '100000002' }));

test.each([
  ['another colour', pressSwatch],
  [
    'a colour that is still loading',
    (_pageId = '', fetchProductDetails = jest.fn()) => {
      fetchProductDetails.mockImplementationOnce(() => new Promise(() => {}));
      return pressSwatch();
    },
  ],
  ['another page', (pageId = '') => navigation.push(pageId, moreDetailsScreen)],
])(
  'if a product cannot be added to the bag, an error popup opens, even if the shopper has gone on to %s',
  async (_where, goOn) => {
    const swatches = [colourCode, '100000002'].map((code) => ({
      code,
      colorName: code,
      imageUrl: 'x',
      purchasable: true,
    }));
    const fetchProductDetails = jest.fn(async ({ productId }: { productId: string }) => ({
      ...shirt,
      code: productId.slice(0, 9),
      swatches,
    }));
    let refuse = () => {};
    addCartItem.mockImplementationOnce(() => new Promise((resolve) => (refuse = () => resolve({ quantityAdded: 0 }))));
    const store = await openProductPage(shirt, {
      productId: `${colourCode}0S`,
      replies: { product: { fetchProductDetails } },
    });
    await fireEvent.press(await screen.findByRole('button', { name: 'add to bag' }));
    await waitFor(() => expect(addCartItem).toHaveBeenCalled());
    await act(async () => void (await goOn(Object.keys(store.getState().productHash)[0], fetchProductDetails)));
    const readings = fetchProductDetails.mock.calls.length;
    await act(async () => refuse());
    expect(await screen.findByText('CONTINUE')).toBeTruthy();
    expect(fetchProductDetails).toHaveBeenCalledTimes(readings);
  },
);

test('a colour that cannot be loaded opens no error popup after the shopper has left the page', async () => {
  const swatches = [colourCode, '100000002'].map((code) => ({
    code,
    colorName: code,
    imageUrl: 'x',
    purchasable: true,
  }));
  let fail = (_error: Error) => {};
  const fetchProductDetails = ({ productId }: { productId: string }) =>
    productId === colourCode
      ? { ...shirt, swatches }
      : new Promise<never>((_resolve, reject) => {
          fail = reject;
        });
  const store = await openProductPage(shirt, { replies: { product: { fetchProductDetails } } });
  await screen.findByText('SHIRT');
  await pressSwatch();
  await act(
    async () => void (await navigation.push(Object.keys(store.getState().productHash)[0] ?? '', moreDetailsScreen)),
  );
  await act(async () => fail(new Error('Network Error')));
  expect(screen.queryByText('AN ERROR OCCURRED')).toBeNull();
});

test('if a pin code could not be checked, the page does not say that the shop does not deliver there', async () => {
  const environment = env;
  setEnvironment(environments.merak_local ?? env);
  const toast = jest.spyOn(NotificationQueue.prototype, 'enqueue').mockImplementation(() => {});
  await openProductPage(shirt, {
    productId: `${colourCode}0S`,
    state: { pinCode: { data: { checkedPinCode: '999999', delivery_codes: [] } } },
    replies: { misc: { verifyPincode: () => new Error('Network Error') } },
  });
  await screen.findByText(/^In stock to ship. Ineligible/);
  await fireEvent.press(screen.getByTestId('ProductDisplay.ChangeLink.ID'));
  const field = screen.getByDisplayValue('999999');
  await fireEvent.changeText(field, '560 001');
  await fireEvent(field, 'blur');
  await waitFor(() => expect(toast).toHaveBeenCalledWith({ message: expect.any(String), type: 'negative' }));
  expect(screen.queryByText(/Ineligible/)).toBeNull();
  toast.mockRestore();
  setEnvironment(environment);
});

test('a late answer for one pin code does not close the form while the shopper types the next one', async () => {
  const environment = env;
  setEnvironment(environments.merak_local ?? env);
  let answer = () => {};
  const verifyPincode = () => new Promise((resolve) => (answer = () => resolve({ delivery_codes: [] })));
  await openProductPage(shirt, { replies: { misc: { verifyPincode } } });
  const begin = async () => fireEvent.press(await screen.findByText('Check Delivery Eligibility'));
  await begin();
  await fireEvent.changeText(screen.getByLabelText(/^pin code/i), '990001');
  await fireEvent(screen.getByLabelText(/^pin code/i), 'blur');
  await waitFor(() => expect(screen.getByLabelText(/^pin code/i)).toHaveProp('editable', false));
  await fireEvent.press(screen.getByLabelText(/close current screen/i));
  await begin();
  await fireEvent.changeText(screen.getByLabelText(/^pin code/i), '5600');
  await act(async () => answer());
  expect(screen.getByLabelText(/^pin code/i)).toHaveProp('value', '5600');
  setEnvironment(environment);
});

test('after the member’s profile has loaded, the reviews are shown in the member’s language', async () => {
  const reviewed = (reviewCount: number) => [{ filteredStatistics: { reviewCount, dimensionAverages: [] } }];
  const fetch = jest
    .spyOn(bazaarvoice, 'fetchReviewDetails')
    .mockImplementation(async ({ filter = [] }) => reviewed(filter.includes('ContentLocale:FR*') ? 8 : 0) as never);
  const features = [{ feature: 'Product_Review_Enhancements', enabled: true }];
  const store = await openProductPage(shirt, {
    state: { baseStore: { data: { bazaarVoiceEnabled: true, features } } },
  });
  await screen.findAllByText('(0)');
  await act(async () => actionCreators.user.forceUpdate(store.dispatch, { language: { isocode: 'fr' } }));
  await screen.findAllByText('(8)');
  fetch.mockRestore();
});

test('a member can look up the sizes of a product that is not on sale yet', async () => {
  await VellsClient.getInstance().setHybrisAuthInfo({ accessToken: 'T', guestMode: false });
  const size = { ...createSize('S'), stock: { stockLevel: 0, stockLevelStatus: 'outOfStock' } };
  await openProductPage({ ...shirt, comingSoon: true, sizeGuide: 'tops', variantOptions: [size] } as Partial<Product>, {
    state: createStateWithFlag('my_size_enabled'),
    replies: { cms: { fetchSizeGuide: { entries: [{ size_guide_id: 'tops' }] } } },
  });
  expect(await screen.findByTestId('ProductDisplay.SizeGuideButton.ID')).toBeTruthy();
});

test('while the number of reviews is unknown, the page does not invite the shopper to write the first one', async () => {
  const features = [{ feature: 'Product_Review_Enhancements', enabled: true }];
  const fetch = jest.spyOn(bazaarvoice, 'fetchReviewDetails').mockRejectedValue(new Error('503'));
  await openProductPage(shirt, { state: { baseStore: { data: { bazaarVoiceEnabled: true, features } } } });
  await screen.findByTestId('ProductReviewSummary.Container.ID');
  expect(fetch).toHaveBeenCalled();
  expect(screen.queryByTestId('ProductReviewSummary.WriteAReview.ID')).toBeNull();
  fetch.mockRestore();
});

test.each(['vka_local', 'merak_local'])('%s: a product with an empty list of waists can be bought', async (name) => {
  const environment = env;
  setEnvironment(environments[name] ?? env);
  await openProductPage({ ...shirt, variantWaist: [], variantLength: [] });
  await fireEvent.press(await screen.findByLabelText('select L'));
  await fireEvent.press(screen.getByTestId('ProductDisplay.AddToBagButton.ID'));
  await waitFor(() => expect(addCartItem).toHaveBeenCalled());
  setEnvironment(environment);
});

test.each([
  ['vka_local', false, []],
  ['vka_local', true, ['ship']],
  ['vke_local', false, [undefined]],
  ['merak_local', false, ['ship']],
])('%s, pickup offered: %s. Adding a product sends events with delivery modes %j', async (name, enabled, modes) => {
  const environment = env;
  setEnvironment(environments[name] ?? env);
  const added = () => stage.calls('analytics', 'track').filter(({ args }) => args[0] === 'Product Added');
  const before = added().length;
  const toast = jest.spyOn(NotificationQueue.prototype, 'enqueue').mockImplementation(() => {});
  await openProductPage(shirt, {
    productId: `${colourCode}0S`,
    state: { baseStore: { data: { features: [{ feature: 'app_bopis', enabled }] } } },
  });
  await fireEvent.press(await screen.findByRole('button', { name: /add to bag/i }));
  await waitFor(() => expect(toast).toHaveBeenCalled());
  const newEvents = added().slice(before);
  expect(newEvents.map(({ args }) => (args[1] as { bopis_type?: string }).bopis_type)).toEqual(modes);
  toast.mockRestore();
  setEnvironment(environment);
});

const { cart } = actionCreators;
test.each([
  ['looking at the bag', () => {}, [colourCode]],
  [
    'a sign-in, which changes the id of the bag',
    (dispatch: Dispatch) => cart.forceUpdate(dispatch, { guid: 'B2' }),
    [colourCode],
  ],
  ['ordering the product', (dispatch: Dispatch) => cart.init(dispatch), []],
])(
  'an order ends the reminder about a viewed product, but a visit to the bag or a sign-in does not: after %s',
  async (_, change, reminders) => {
    const discontinued = { quantity: 1, product: {} };
    const entries = [discontinued, { quantity: 1, product: { code: `${colourCode}0S`, baseProduct: colourCode } }];
    const { dispatch, getState } = await openProductPage(shirt, {
      state: { ...createStateWithFlag('abandoned_pdp'), cart: { data: { guid: 'B1', entries } } },
    });
    await screen.findByText('SHIRT');
    const pageId = Object.keys(getState().productHash)[0] ?? '';
    await act(async () => void (await navigation.push(pageId, moreDetailsScreen)));
    await act(async () => void change(dispatch));
    await act(() => navigation.pop(navigation.tree().front ?? ''));
    expect(getState().abandonment.ABANDONED_PDP).toEqual(reminders);
  },
);

test('similar products are requested only once, even if the shopper changes the colour', async () => {
  const swatches = [colourCode, '100000002'].map((code) => ({
    code,
    colorName: code,
    imageUrl: 'x',
    purchasable: true,
  }));
  const fetchPDPRecommendation = jest.fn(() => ({ data: { getSimilarRecos: [] } }));
  const fetchProductDetails = ({ productId }: { productId: string }) => ({ ...shirt, code: productId, swatches });
  await openProductPage(shirt, {
    state: createStateWithFlag('app_product_recommendation'),
    replies: { recommendation: { fetchPDPRecommendation }, product: { fetchProductDetails } },
  });
  await screen.findByText('SHIRT');
  await pressSwatch();
  await screen.findByText('Style #: 100000002');
  expect(fetchPDPRecommendation.mock.calls).toEqual([[{ pc9s: [colourCode] }]]);
});

test('India: the page requests no size guide, shows no low stock, and requests similar products with the code that it was opened with', async () => {
  enterEnvironment('merak_local');
  const productId = `${colourCode}0S`;
  const fetchSizeGuide = jest.fn();
  const fetchPDPRecommendation = jest.fn(() => ({ recs: [] }));
  const last = { ...createSize('S'), stock: { stockLevel: 2, stockLevelStatus: 'lowStock' as const } };
  await openProductPage(
    { ...shirt, variantOptions: [last] },
    {
      productId,
      replies: { cms: { fetchSizeGuide }, recommendation: { fetchPDPRecommendation } },
    },
  );
  expect(await screen.findByText('In Stock to ship')).toBeTruthy();
  expect(screen.queryByText('Fewer than 5 left!')).toBeNull();
  expect(fetchSizeGuide).not.toHaveBeenCalled();
  expect(fetchPDPRecommendation.mock.calls).toEqual([[{ productId }]]);
  enterEnvironment('vka_local');
});
