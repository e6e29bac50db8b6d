import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { getOpenedScreens, renderScreen } from '@/app/testing';
import { VellsException } from '@/core/errors';
import { vellsDataSource } from '@/data';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';

afterEach(() => jest.restoreAllMocks());

test('if a design cannot be loaded, the previous one stays selected', async () => {
  const designs = ['red', 'blue'].map((code) => ({ code, colorName: code, imageUrl: `https://x.localhost/${code}` }));
  const fetchCard = ({ pc_9: code }: { pc_9: string }) => {
    if (code === 'blue') throw new Error('Down');
    return { code, name: `${code} card`, variantOptions: [{ code: 'red-25', displaySizeDescription: '$25' }] };
  };
  const cart = {
    giftCardDetails: { code: 'any', name: 'Any card' },
    eGiftCardSwatches: { swatches: designs },
    eGiftCardDetailPc9: fetchCard,
  };
  await renderScreen('EGiftCardScreen', {}, { replies: { cart } as never });
  expect(await screen.findByText('RED CARD')).toBeOnTheScreen();
  await fireEvent.press(screen.getByRole('radio', { name: 'blue' }));
  await waitFor(() => expect(vellsDataSource.cart.eGiftCardDetailPc9).toHaveBeenCalledTimes(2));
  expect(screen.getByText('RED CARD')).toBeOnTheScreen();
  expect(screen.getByRole('radio', { name: 'red' })).toBeChecked();
});

test('a design without a picture has no button and is not selected', async () => {
  const design = { code: 'red', colorName: 'red', imageUrl: 'https://x.localhost/red' };
  const cart = {
    giftCardDetails: { code: 'any', name: 'Any card' },
    eGiftCardSwatches: {
      swatches: [{ code: 'blue', colorName: 'blue' }, design, { ...design, code: 'green', colorName: 'green' }],
    },
    eGiftCardDetailPc9: { code: 'red', name: 'Red card' },
  };
  await renderScreen('EGiftCardScreen', {}, { replies: { cart } as never });
  await screen.findByText('RED CARD');
  expect(screen.getAllByRole('radio')).toHaveLength(2);
  await waitFor(() => expect(screen.getByRole('radio', { name: 'red' })).toBeChecked());
});

test('the form for an e-gift card keeps its input only if the shopper must first empty the bag', async () => {
  const id = (name: string) => screen.getByTestId(`EGiftCardScreen.${name}.ID`);
  let totalItems = 1;
  const cart = {
    giftCardDetails: { code: 'any', name: 'Any', variantOptions: [{ code: 'any-25', displaySizeDescription: '$25' }] },
    eGiftCardSwatches: { swatches: [] },
    fetchCart: () => ({ entries: [], totalItems }),
    addCartItem: {},
  };
  const open = async () => {
    await renderScreen('EGiftCardScreen', {}, { replies: { cart } as never });
    return screen.findByRole('radio', { name: /25/ });
  };
  const write = async () => {
    const greeting = { To: 'Bo', From: 'Ann', GiftMessage: 'Enjoy' };
    for (const [name, text] of Object.entries(greeting)) await fireEvent.changeText(id(name), text);
    for (const name of ['Email', 'ConfirmEmail']) await fireEvent.changeText(id(name), 'bo@example.com');
  };
  await open();
  await write();
  await screen.unmount();

  await fireEvent.press(await open());
  expect(id('To').props.value).toBe('');
  await write();
  await fireEvent.press(id('BuyNowBtn'));
  await screen.findByText(/remove these items/);
  await screen.unmount();

  totalItems = 0;
  // A mock replaces the real bag, because on a slow machine the bag would open above the next page of this test.
  const showModal = jest.spyOn(navigation, 'showModal').mockResolvedValue('bag');
  await open();
  await fireEvent.press(id('BuyNowBtn'));
  const eGiftCardExtraInfo = { fromName: 'Ann', toName: 'Bo', message: 'Enjoy', recipientEmail: 'bo@example.com' };
  const entry = { variantCode: 'any-25', quantity: 1, eGiftCardExtraInfo };
  await waitFor(() =>
    expect(getOpenedScreens(showModal)).toContainEqual(expect.objectContaining({ name: 'CartScreen' })),
  );
  expect(vellsDataSource.cart.addCartItem).toHaveBeenCalledWith(entry);
  await screen.unmount();

  await open();
  expect(id('To').props.value).toBe('');
});

test('if the shop refuses an e-gift card, the shopper sees an error and stays on the page', async () => {
  const id = (name: string) => screen.getByTestId(`EGiftCardScreen.${name}.ID`);
  const cart = {
    giftCardDetails: { code: 'any', name: 'Any', variantOptions: [{ code: 'any-25', displaySizeDescription: '$25' }] },
    eGiftCardSwatches: { swatches: [] },
    fetchCart: { entries: [], totalItems: 0 },
    addCartItem: () => Promise.reject(new VellsException({ errorType: 'NetworkError' })),
  };
  const close = jest.spyOn(navigation, 'dismissAllModals');
  await renderScreen('EGiftCardScreen', {}, { replies: { cart } as never });
  await fireEvent.press(await screen.findByRole('radio', { name: /25/ }));
  for (const name of ['To', 'From']) await fireEvent.changeText(id(name), 'Bo');
  for (const name of ['Email', 'ConfirmEmail']) await fireEvent.changeText(id(name), 'bo@example.com');
  await fireEvent.press(id('BuyNowBtn'));
  expect(await screen.findByTestId('NetworkErrorPopup.NetworkErrorButton.ID')).toBeOnTheScreen();
  expect(close).not.toHaveBeenCalled();
});

test.each(['EGiftCardScreen', 'PhysicalGiftCardsScreen'])(
  '%s sends the same analytics event for the value of a card as for the size of a product',
  async (name) => {
    const variantOptions = [{ code: 'any-25', displaySizeDescription: '$25' }];
    const cart = { giftCardDetails: { code: 'any', name: 'Any', variantOptions }, eGiftCardSwatches: { swatches: [] } };
    await renderScreen(name, {}, { replies: { cart } as never });
    await fireEvent.press(await screen.findByRole('radio', { name: /25/ }));
    const size = { size_type: 'single', selected_size: '$25' };
    expect(stage.calls('analytics', 'track').map(({ args }) => args)).toContainEqual([
      'Size Tile Click',
      expect.objectContaining(size),
    ]);
  },
);

test('pressing again while the page of a gift card closes does not buy a second card', async () => {
  const values = [{ code: 'card-25', displaySizeDescription: '$25' }];
  const cart = {
    giftCardDetails: { code: 'card', name: 'Card', variantOptions: values },
    addCartItem: {},
    fetchCart: {},
  };
  const closing = new Promise<void>(() => {});
  const close = jest.spyOn(navigation, 'dismissAllModals').mockReturnValue(closing);
  await renderScreen('PhysicalGiftCardsScreen', {}, { replies: { cart } as never });
  await fireEvent.press(await screen.findByRole('radio', { name: /25/ }));
  const add = screen.getByTestId('PhysicalGiftScreen.AddToBagBtn.ID');
  await fireEvent.press(add);
  await waitFor(() => expect(close).toHaveBeenCalled());
  await act(() => new Promise((resolve) => setTimeout(resolve, 510)));
  await fireEvent.press(add);
  expect(vellsDataSource.cart.addCartItem).toHaveBeenCalledTimes(1);
});
