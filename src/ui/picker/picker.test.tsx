import { fireEvent, render, screen } from '@testing-library/react-native';
import { HorizontalPicker } from '.';
import { itemMargin } from './itemMargin';

test.each([
  [330, 28],
  [360, 32],
  [380, 24],
  [1200, 28],
])('on a window %i wide the boxes stand %i apart', (width, margin) => {
  expect(itemMargin(width, 28)).toBe(margin);
});

test.each([
  [false, [['S'], ['L']]],
  [true, [['S']]],
])('what is sold out can be chosen, unless it must not be: %s', async (doNotSelectDisabled, chosen) => {
  const onChange = jest.fn((_value: string) => {});
  const items = [{ label: 'S', value: 'S' }, { label: 'L', value: 'L', disabled: true }, { label: 'None' }];
  await render(
    <HorizontalPicker items={items} onChange={(value) => onChange(value)} doNotSelectDisabled={doNotSelectDisabled} />,
  );
  for (const label of ['select S', 'select L', 'select undefined']) await fireEvent.press(screen.getByLabelText(label));
  expect(onChange.mock.calls).toEqual(chosen);
});
