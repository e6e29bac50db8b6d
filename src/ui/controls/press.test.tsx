import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { CTAButton, CTAButtonPreset } from '.';
import { debouncePress } from './press';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('several quick presses run the handler once, and each ignored press restarts the waiting time', () => {
  const handler = jest.fn();
  for (const pause of [0, 300, 400, 499]) {
    jest.advanceTimersByTime(pause);
    // Wraps the handler again for each press, as a list row does when it is redrawn.
    debouncePress(handler)();
  }
  expect(handler).toHaveBeenCalledTimes(1);
  jest.advanceTimersByTime(500);
  debouncePress(handler)();
  expect(handler).toHaveBeenCalledTimes(2);
});

function OrderButton({ place }: { place: (taps: number) => void }) {
  const [taps, setTaps] = useState(0);
  return (
    <CTAButton
      accessibilityLabel="Place Order"
      onDebouncedPress={() => {
        setTaps(taps + 1);
        place(taps);
      }}
    />
  );
}

test('two quick taps count as one, even if the button is redrawn in between', async () => {
  const place = jest.fn();
  await render(<OrderButton place={place} />);
  const button = screen.getByRole('button', { name: 'place order' });
  await fireEvent.press(button);
  await act(async () => jest.advanceTimersByTime(100));
  await fireEvent.press(button);
  expect(place.mock.calls).toEqual([[0]]);
  await act(async () => jest.advanceTimersByTime(600));
  await fireEvent.press(button);
  expect(place.mock.calls).toEqual([[0], [1]]);
});

test.each([
  ['replaces another one', 'order'],
  ['was busy before', 'card'],
])(
  'a shopper who keeps tapping on a busy button places no order by accident, even if the order button %s',
  async (_what, key) => {
    const order = jest.fn();
    const tap = () => fireEvent.press(screen.getByRole('button'), { nativeEvent: { pageX: 190, pageY: 700 } });
    const wait = (time: number) => act(async () => jest.advanceTimersByTime(time));
    await render(<CTAButton key="card" title="Continue" ignoresStrayTaps loading />);
    await tap();
    await wait(700);
    await screen.rerender(<CTAButton key={key} title="Place Order" ignoresStrayTaps onDebouncedPress={order} />);
    await wait(700);
    await tap();
    expect(order).not.toHaveBeenCalled();
    await wait(600);
    await tap();
    expect(order).toHaveBeenCalledTimes(1);
  },
);

test('repeated taps do not press a button that has just moved under the finger', async () => {
  const leave = jest.fn();
  await render(<CTAButton title="Go Back" ignoresStrayTaps onDebouncedPress={leave} />);
  const button = screen.getByRole('button');
  const tapAfter = async (time: number) => {
    await act(async () => jest.advanceTimersByTime(time));
    await fireEvent.press(button, { nativeEvent: { pageX: 190, pageY: 200 } });
  };
  await tapAfter(2000);
  await act(async () => jest.advanceTimersByTime(2000));
  await fireEvent(button, 'layout');
  await tapAfter(700);
  expect(leave).toHaveBeenCalledTimes(1);
  await tapAfter(700);
  expect(leave).toHaveBeenCalledTimes(2);
});

const onPress = jest.fn();
const onPressWhenDisabled = jest.fn();

test.each([
  { state: { loading: true }, runs: undefined },
  { state: { disabled: true, preset: CTAButtonPreset.paypal }, runs: undefined },
  { state: { disabled: true, onDebouncedPressWhenDisabled: onPressWhenDisabled }, runs: onPressWhenDisabled },
  { state: {}, runs: onPress },
])('a press on a button with $state runs only the expected handler', async ({ state, runs }) => {
  await render(<CTAButton accessibilityLabel="pay" onDebouncedPress={onPress} {...state} />);
  await fireEvent.press(screen.getByRole('button'));
  for (const handler of [onPress, onPressWhenDisabled]) expect(handler).toHaveBeenCalledTimes(handler === runs ? 1 : 0);
  jest.clearAllMocks();
});
