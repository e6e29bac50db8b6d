import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { VellsException } from '@/core/errors';
import { enterEnvironment } from '@/env/testing';
import type { VariantOption } from '@/records/product';
import { showAddToBagPopup } from '@/ui/popups';

const createSize = (colour: string, label: string): VariantOption => ({
  code: `${colour}0${label}`,
  upc: '',
  displaySizeDescription: label,
  stock: { stockLevel: 5, stockLevelStatus: 'inStock' },
});
const createSwatch = (code: string) => ({ code, colorName: code, imageUrl: '', active: false, purchasable: true });

const createShirt = (code: string) => ({
  code,
  name: 'Shirt',
  maxOrderQuantity: 6,
  variantOptions: [createSize(code, 'S'), createSize(code, 'M')],
  swatches: [createSwatch('100000001'), createSwatch('100000002')],
});

// In Europe, the sheet must ignore the preorder flag, because the shop sells only what is in stock.
test.each(['vka_local', 'vke_local'])(
  '%s: the sheet adds a favourite to the bag in the colour and size that it shows',
  async (name) => {
    enterEnvironment(name);
    const preOrder = name === 'vke_local';
    const addCartItem = jest.fn(async () => ({}));
    await renderScreen(
      'ProductMoreDetailsScreen',
      { productComponentId: 'none' },
      {
        replies: {
          product: {
            fetchProductDetails: async ({ productId }: { productId: string }) => ({
              ...createShirt(productId),
              preOrder,
            }),
          },
          cart: { addCartItem, fetchCart: { entries: [] } },
        },
      },
    );
    await act(async () => void showAddToBagPopup({ componentId: 'Favorites', productId: '100000001' }).catch(() => {}));
    await fireEvent.press(await screen.findByLabelText('select M'));
    await fireEvent.press(screen.getByRole('link', { name: '100000002' }));
    await waitFor(() => expect(screen.queryByTestId('loading')).toBeNull());
    await fireEvent.press(await screen.findByRole('button', { name: 'add to bag' }));
    await waitFor(() => expect(addCartItem).toHaveBeenCalledTimes(1));
    expect(addCartItem).toHaveBeenCalledWith({ variantCode: '1000000020M', quantity: 1, storeId: undefined });
    await screen.findByText('Item added to bag.');
    // While the sheet is closing, another press on the button must not add a second unit.
    expect(screen.queryByRole('button', { name: 'add to bag', busy: false })).toBeNull();
    await waitFor(() => expect(screen.queryByTestId('AddToBagProduct')).toBeNull());
  },
);

test('a favourite that the shop no longer sells shows no retry button', async () => {
  const fetchProductDetails = async () => {
    throw new VellsException({ errorType: 'InvalidIdentifier' });
  };
  await renderScreen(
    'ProductMoreDetailsScreen',
    { productComponentId: 'none' },
    { replies: { product: { fetchProductDetails } } },
  );
  await act(async () => void showAddToBagPopup({ componentId: 'Favorites', productId: '100000001' }).catch(() => {}));
  expect(await screen.findByText('NO LONGER AVAILABLE')).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'try again' })).toBeNull();
});
