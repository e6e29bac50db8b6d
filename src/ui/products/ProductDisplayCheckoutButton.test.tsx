import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { ButtonType, ProductDisplayCheckoutButton } from '.';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a shopper who taps again, when the product is already in the bag, does not add a second piece', async () => {
  const addToCart = jest.fn();
  const button = (loading: boolean) => (
    <ProductDisplayCheckoutButton buttonType={ButtonType.AVAILABLE} loading={loading} addToCart={addToCart} />
  );
  const tapAfter = async (time: number) => {
    await act(async () => jest.advanceTimersByTime(time));
    await fireEvent.press(screen.getByRole('button'), { nativeEvent: { pageX: 195, pageY: 805 } });
  };
  await render(button(false));
  await tapAfter(2000);
  await screen.rerender(button(true));
  await tapAfter(700);
  await screen.rerender(button(false));
  await tapAfter(700);
  expect(addToCart).toHaveBeenCalledTimes(1);
  await tapAfter(700);
  expect(addToCart).toHaveBeenCalledTimes(2);
});
