import { fireEvent, render, screen } from '@testing-library/react-native';
import { Dimensions, ScrollView } from 'react-native';
import { HorizontalPicker } from '.';
import { getItemMargin } from './itemMargin';

test.each([
  [330, 28],
  [360, 32],
  [380, 24],
  [1200, 28],
])('in a window %i points wide, the space between boxes is %i points', (width, margin) => {
  expect(getItemMargin(width, 28)).toBe(margin);
});

test.each([
  [false, [['S'], ['L']]],
  [true, [['S']]],
])('sold-out items can be selected, unless doNotSelectDisabled is set: %s', async (doNotSelectDisabled, calls) => {
  const onChange = jest.fn((_value: string) => {});
  const items = [{ label: 'S', value: 'S' }, { label: 'L', value: 'L', disabled: true }, { label: 'None' }];
  await render(
    <HorizontalPicker items={items} onChange={(value) => onChange(value)} doNotSelectDisabled={doNotSelectDisabled} />,
  );
  for (const name of ['select S', 'select L, Sold Out', 'select None'])
    await fireEvent.press(screen.getByRole('radio', { name }));
  expect(onChange.mock.calls).toEqual(calls);
});

test('the selected item is announced as selected', async () => {
  await render(
    <HorizontalPicker
      items={[
        { label: '1', value: 1 },
        { label: '2', value: 2 },
      ]}
      value={2}
    />,
  );
  expect(screen.getByRole('radio', { checked: true, name: 'select 2' })).toBeOnTheScreen();
});

test.each([
  ['28', 0],
  ['44', 1],
])('with %s selected, the row scrolls %i times, so that the selected box is visible', async (value, times) => {
  const scrollTo = jest.spyOn(ScrollView.prototype as { scrollTo: (target: { x: number }) => void }, 'scrollTo');
  const items = Array.from({ length: 20 }, (_, at) => ({ label: String(25 + at), value: String(25 + at) }));
  await render(<HorizontalPicker items={items} value={value} automationIds={{ pickerContainerId: 'row' }} />);
  await fireEvent(screen.getByTestId('row'), 'layout', { nativeEvent: { layout: { width: 390 } } });
  expect(scrollTo).toHaveBeenCalledTimes(times);
  const [{ x }] = scrollTo.mock.lastCall ?? [{ x: 0 }];
  const start = 24 + (Number(value) - 25) * (44 + getItemMargin(Dimensions.get('window').width, 28)) - x;
  expect(start).toBeGreaterThanOrEqual(0);
  expect(start).toBeLessThanOrEqual(390 - 44);
});
