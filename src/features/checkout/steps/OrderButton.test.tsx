import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { CTAButton } from '@/ui/controls';
import { OrderButton } from './OrderButton';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a shopper who taps again, after choosing how to pay, places no order by accident', async () => {
  const order = jest.fn();
  const page = { canOrder: true, isBusy: false, checkout: {}, order } as never;
  const tapAfter = async (time: number) => {
    await act(async () => jest.advanceTimersByTime(time));
    await fireEvent.press(screen.getByRole('button'), { nativeEvent: { pageX: 195, pageY: 805 } });
  };
  await render(<CTAButton key="payment" title="Use this payment option" loading />);
  await tapAfter(0);
  await act(async () => jest.advanceTimersByTime(400));
  const ids = { apple: 'apple', googlePay: 'google', other: 'other' };
  await screen.rerender(<OrderButton key="overview" page={page} ids={ids} />);
  await tapAfter(700);
  expect(order).not.toHaveBeenCalled();
  await tapAfter(700);
  expect(order).toHaveBeenCalledTimes(1);
});
