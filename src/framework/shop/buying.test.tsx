import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ComponentProps } from 'react';
import { stage } from '@/platform/stage';
import { Text } from '@/platform/ui';
import { AddToCart, CartCount, CartItem, CartItemDetails, decimal, Price, VariantCartItem, withDigitalWallet } from '.';
import { variantToSelectedOptions } from './bag/variantDetails';

const pressButton = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const createDollarPrice = (digits: string) => ({ value: decimal(digits), currencyCode: 'USD' });

const createVariant = (color: string, size: string) => ({
  id: `${color}-${size}`,
  optionValues: [
    { name: 'color', value: color },
    { name: 'size', value: size },
  ],
});
const tShirt = {
  id: 'tee',
  options: [
    { id: 'color', name: 'Color', values: [{ value: 'red' }, { value: 'blue' }] },
    { id: 'size', name: 'Size', values: [{ value: 'S' }, { value: 'M' }] },
  ],
  variants: [createVariant('red', 'S'), createVariant('blue', 'S'), createVariant('blue', 'M')],
};

describe('AddToCart', () => {
  const addToCart = jest.fn(async (_id: string, _quantity: number): Promise<unknown> => undefined);
  const outcomes: Promise<unknown>[] = [];
  const block = (props: Partial<ComponentProps<typeof AddToCart>> = {}) => (
    <AddToCart
      product={tShirt}
      commerceDataSource={{ addToCart }}
      onAddToCart={(result) => outcomes.push(result.catch(({ message }: Error) => message))}
      stepperProps={{ countUpperLimit: 9, editable: true }}
      {...props}
    />
  );
  beforeEach(() => {
    addToCart.mockClear();
    outcomes.length = 0;
  });

  test('adds the selected variant in the quantity that the stepper shows, even if it was typed', async () => {
    const handleChange = jest.fn();
    await render(block({ onChangeOption: handleChange }));
    await pressButton('blue');
    await pressButton('M');
    await fireEvent.changeText(screen.getByLabelText('Quantity'), '4');
    await pressButton('Add to Cart');
    expect(addToCart.mock.calls).toEqual([['blue-M', 4]]);
    expect(handleChange).toHaveBeenLastCalledWith('size', 'M', tShirt.variants[2]);
  });

  test('a combination of options that does not exist cannot be added to the bag', async () => {
    await render(block());
    await pressButton('M');
    await pressButton('Add to Cart');
    expect(await outcomes[0]).toBe('Quantity and VariantID must be defined to add to cart');
    expect(addToCart).not.toHaveBeenCalled();
  });

  test('another variant can be added while the first request is running', async () => {
    addToCart.mockImplementationOnce(() => new Promise(() => {}));
    await render(block());
    await pressButton('Add to Cart');
    await pressButton('blue');
    await pressButton('Add to Cart');
    expect(addToCart.mock.calls).toEqual([
      ['red-S', 1],
      ['blue-S', 1],
    ]);
  });

  test('a second press on the button during the request adds nothing', async () => {
    let finish = () => {};
    addToCart.mockImplementationOnce(() => new Promise<void>((resolve) => (finish = resolve)));
    await render(block());
    await pressButton('Add to Cart');
    await pressButton('Add to Cart');
    expect(addToCart).toHaveBeenCalledTimes(1);
    await act(async () => finish());
    await pressButton('Add to Cart');
    expect(addToCart).toHaveBeenCalledTimes(2);
  });

  test('new data of the same product keep the selection, but another product resets it', async () => {
    const { rerender } = await render(block());
    await pressButton('blue');
    await rerender(block({ product: { ...tShirt, variants: [...tShirt.variants] } }));
    await pressButton('Add to Cart');
    await rerender(block({ defaultVariantId: 'red-S' }));
    await pressButton('Add to Cart');
    await rerender(block({ product: { id: 'belt' } }));
    await pressButton('Add to Cart');
    await rerender(block({ product: { id: 'cap', variants: [] } }));
    await pressButton('Add to Cart');
    expect(addToCart.mock.calls.map(([id]) => id)).toEqual(['blue-S', 'red-S', 'belt']);
  });
});

test.each([
  [createDollarPrice('41.98'), createDollarPrice('59.50'), false, '$41.98 $59.50'],
  [createDollarPrice('41.98'), createDollarPrice('59.50'), true, '$59.50 $41.98'],
  [createDollarPrice('9.50'), createDollarPrice('10'), false, '$9.50 $10.00'],
  [createDollarPrice('59.50'), createDollarPrice('59.50'), false, '$59.50'],
  [createDollarPrice('41.98'), { value: 59.5, currencyCode: 'USD' }, false, '$41.98'],
  [createDollarPrice('41.98'), { ...createDollarPrice('59.50'), currencyCode: '?' }, false, '$41.98'],
  [{ ...createDollarPrice('41.98'), currencyCode: '?' }, createDollarPrice('59.50'), false, ''],
  [undefined, createDollarPrice('59.50'), false, ''],
  [JSON.parse('{ "value": null, "currencyCode": "USD" }'), createDollarPrice('59.50'), false, ''],
])('shows an original price only if it is higher: case %#', async (price, originalPrice, originalPriceFirst, text) => {
  const logged = jest.spyOn(console, 'error').mockImplementation();
  await render(
    <Text testID="price">
      <Price price={price} originalPrice={originalPrice} originalPriceFirst={originalPriceFirst} />
    </Text>,
  );
  expect(screen.getByTestId('price')).toHaveTextContent(text);
  logged.mockRestore();
});

test('the bag icon shows the number of items', async () => {
  const { rerender } = await render(<CartCount count={3} />);
  expect(screen.getAllByLabelText('3 Items In Your Cart')).not.toHaveLength(0);
  expect(screen.getByText('3')).toBeTruthy();
  await rerender(<CartCount count={0} />);
  expect(screen.getAllByLabelText('0 Items In Your Cart')).not.toHaveLength(0);
  expect(screen.queryByText('0')).toBeNull();
});

test('the details of a bag entry leave out a price that cannot be formatted', async () => {
  const logged = jest.spyOn(console, 'error').mockImplementation();
  await render(
    <CartItemDetails
      productId="12"
      price={createDollarPrice('98')}
      totalPrice={{ ...createDollarPrice('98'), currencyCode: '?' }}
    />,
  );
  expect(screen.getByText('Unit Price:$98.00')).toBeTruthy();
  expect(screen.queryByText(/Total/)).toBeNull();
  expect(logged).toHaveBeenCalledTimes(1);
  logged.mockRestore();
});

describe('bag entries', () => {
  const logged = jest.spyOn(console, 'log').mockImplementation();
  afterAll(() => logged.mockRestore());

  test('if the shop refuses a new quantity, the previous one is shown again', async () => {
    let refuse = (_reason: Error) => {};
    const updateQty = jest.fn(() => new Promise((_, reject) => (refuse = reject)));
    await render(<CartItem lineId="7" quantity={2} updateQty={updateQty} />);
    await pressButton('Decrease');
    expect(updateQty).toHaveBeenCalledWith(expect.objectContaining({ lineId: '7' }), 1);
    expect(screen.getByText('1')).toBeTruthy();
    await act(async () => refuse(new Error('Closed')));
    expect(screen.getByText('2')).toBeTruthy();
  });

  test('each press starts from the quantity on the screen, not from the one in an outdated answer', async () => {
    const answers: (() => void)[] = [];
    const updateQty = jest.fn(
      (_line: object, _quantity: number) => new Promise<void>((resolve) => answers.push(resolve)),
    );
    const { rerender } = await render(<CartItem quantity={5} updateQty={updateQty} />);
    await pressButton('Decrease');
    await pressButton('Decrease');
    await act(async () => answers[0]?.());
    await rerender(<CartItem quantity={4} updateQty={updateQty} />);
    await pressButton('Decrease');
    expect(updateQty.mock.calls.map(([, quantity]) => quantity)).toEqual([4, 3, 2]);
    await act(async () => answers[2]?.());
    await rerender(<CartItem quantity={1} updateQty={updateQty} />);
    expect(screen.getByText('1')).toBeTruthy();
  });

  test('an entry is removed only once, even if the button is pressed twice', async () => {
    const removeItem = jest.fn(() => new Promise(() => {}));
    await render(<CartItem quantity={2} removeItem={removeItem} />);
    await pressButton('Remove');
    await pressButton('Remove');
    expect(removeItem).toHaveBeenCalledTimes(1);
  });

  test('the quantity of a product with variants is limited by its stock', async () => {
    const [changed, moved] = [jest.fn(async () => {}), jest.fn()];
    const item = { ...tShirt, itemId: '7', productId: 'blue-M', quantity: 4, inventory: { stock: 5 } };
    await render(<VariantCartItem {...item} onQtyChange={changed} onMoveToWishlist={moved} />);
    await pressButton('Increase');
    await pressButton('Increase');
    expect(changed.mock.calls).toEqual([['7', 5]]);
    expect(screen.getByText('Out of Stock')).toBeTruthy();
    await pressButton('Move to Wishlist');
    expect(moved).toHaveBeenCalledWith(item);
  });
});

test('the selected options of a bag entry leave out values without a name', () => {
  const options = [
    { id: 'color', name: 'Color', values: [{ value: 'blue', name: 'Sky' }] },
    { id: 'size', name: 'Size', values: [{ value: 'M' }] },
  ];
  expect(variantToSelectedOptions({ ...tShirt, options, productId: 'blue-M' })).toEqual([['Color', 'Sky']]);
  expect(variantToSelectedOptions({ ...tShirt, options, productId: 'green-M' })).toEqual([]);
});

describe('digital wallet', () => {
  const Offered = withDigitalWallet(({ applePaySetupPress, ...flags }) => (
    <Text role="button" onPress={applePaySetupPress}>
      {String([flags.showApplePayButton, flags.showApplePaySetupButton])}
    </Text>
  ));
  const draw = () => render(<Offered applePayMerchantIdentifier="merchant" />);
  afterEach(() => stage.reset());

  test.each([
    [true, true, true, 'true,false'],
    [true, false, true, 'false,true'],
    [true, false, false, ','],
    [false, true, true, ','],
  ])(
    'Apple Pay enabled: %s, has a card: %s, can be set up: %s; shows the buttons for paying and for the set-up: %s',
    async (isEnabled, hasCard, canSetUp, text) => {
      stage.scriptAnswer('wallet', 'isEnabled', isEnabled);
      stage.scriptAnswer('wallet', 'hasActiveCard', hasCard);
      stage.scriptAnswer('wallet', 'canCallSetup', canSetUp);
      await draw();
      expect(await screen.findByText(text)).toBeTruthy();
    },
  );

  test('offers to pay with Apple Pay only after a set-up that has added a card', async () => {
    const logged = jest.spyOn(console, 'error').mockImplementation();
    stage.scriptAnswer('wallet', 'hasActiveCard', false);
    await draw();
    await screen.findByText('false,true');
    for (const answer of [false, new Error('Unreachable')]) {
      stage.scriptNextAnswer('wallet', 'setupApplePay', answer);
      await fireEvent.press(screen.getByRole('button'));
      expect(screen.getByText('false,true')).toBeTruthy();
    }
    const alerts = stage.calls('dialogs', 'alert').map(({ args }) => args[0]);
    expect(alerts).toEqual(Array(2).fill('Apple Pay was unable to complete your request.'));
    expect(logged).toHaveBeenCalledTimes(1);
    logged.mockRestore();
    stage.scriptNextAnswer('wallet', 'setupApplePay', true);
    await fireEvent.press(screen.getByRole('button'));
    expect(await screen.findByText('true,false')).toBeTruthy();
  });
});
