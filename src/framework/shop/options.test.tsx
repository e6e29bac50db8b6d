import { fireEvent, render, screen } from '@testing-library/react-native';
import { AddToCart, Stepper, Swatches } from '.';
import type { SwatchesProps } from './options/Swatches';

const sizes = ['S', 'M', 'L', 'XL'].map((value) => ({ value, name: `Size ${value}` }));
const getSelectedLabels = () =>
  screen.queryAllByRole('button', { selected: true }).map((each) => each.props.accessibilityLabel);

describe('Swatches', () => {
  const swatches = (props: Partial<SwatchesProps> = {}) => <Swatches items={[...sizes]} label {...props} />;

  test('an equal list of items keeps the selection, but a new default value replaces it', async () => {
    const changed = jest.fn(() => {
      throw new Error('The owner cannot take it.');
    });
    const logged = jest.spyOn(console, 'error').mockImplementation();
    const { rerender } = await render(swatches({ defaultValue: 'S', onChangeSwatch: changed }));
    await fireEvent.press(screen.getByRole('button', { name: 'Size L' }));
    expect([changed.mock.calls, logged.mock.calls.length]).toEqual([[['L']], 1]);
    logged.mockRestore();
    await rerender(swatches({ defaultValue: 'S' }));
    expect(getSelectedLabels()).toEqual(['Size L']);
    await rerender(swatches({ defaultValue: 'XXL' }));
    expect(getSelectedLabels()).toEqual(['Size L']);
    await rerender(swatches({ defaultValue: 'M' }));
    expect(getSelectedLabels()).toEqual(['Size M']);
  });

  test('if two swatches have the same value, only the pressed one is selected', async () => {
    const items = [
      { value: 'S', name: 'first' },
      { value: 'S', name: 'second' },
    ];
    await render(swatches({ items, defaultValue: 'S' }));
    expect(getSelectedLabels()).toEqual(['first']);
    await fireEvent.press(screen.getByRole('button', { name: 'second' }));
    expect(getSelectedLabels()).toEqual(['second']);
  });

  test.each([
    [2, 2, true],
    [4, 4, false],
    [0, 4, false],
    [-1, 4, true],
  ])('with `maxSwatches` %d, %d swatches are visible', async (maxSwatches, visibleCount, hasToggle) => {
    await render(swatches({ maxSwatches }));
    const count = () => screen.getAllByRole('button', { name: /^Size/ }).length;
    expect(count()).toBe(visibleCount);
    const toggle = screen.queryByRole('button', { name: 'Toggle More/Less Swatches' });
    expect(toggle !== null).toBe(hasToggle);
    if (!toggle) return;
    await fireEvent.press(toggle);
    expect([count(), screen.queryByText('-') !== null]).toEqual([4, true]);
  });

  test('disabled and unavailable swatches ignore presses, unless the item sets `disabled` to false', async () => {
    const changed = jest.fn();
    const items = [{ value: 'S', available: false }, { value: 'M' }, { value: 'L', disabled: false }];
    await render(swatches({ items, disabled: true, onChangeSwatch: changed }));
    for (const name of ['S', 'M', 'L']) await fireEvent.press(screen.getByRole('button', { name }));
    expect(changed.mock.calls).toEqual([['L']]);
  });
});

test('a part of a component is hidden if its render function returns null', async () => {
  const nothing = () => null;
  await render(
    <>
      <Stepper renderDecreaseButton={nothing} />
      <AddToCart product={{ id: 'belt' }} renderStepper={nothing} renderButton={nothing} />
    </>,
  );
  expect(screen.getAllByRole('button').map((button) => button.props.accessibilityLabel)).toEqual(['Increase']);
});

describe('Stepper', () => {
  const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

  test('stays within its limits, and passes every new count to `onChange`', async () => {
    const [changed, decreased] = [jest.fn(), jest.fn()];
    await render(<Stepper count={1} countUpperLimit={2} onChange={changed} onDecreaseButtonPress={decreased} />);
    for (const name of ['Increase', 'Increase', 'Decrease', 'Decrease', 'Decrease']) await press(name);
    expect(changed.mock.calls).toEqual([[2], [1], [0]]);
    expect(decreased.mock.calls).toEqual([[1], [0]]);
  });

  test('without an upper limit, the count can only be increased by typing', async () => {
    const changed = jest.fn();
    const { rerender } = await render(<Stepper count={1} editable onChange={changed} />);
    await press('Increase');
    const field = screen.getByLabelText('Quantity');
    for (const text of ['', '42', 'x']) await fireEvent.changeText(field, text);
    await rerender(<Stepper count={1} editable onChange={changed} countUpperLimit={10} />);
    await fireEvent.changeText(field, '42');
    expect(changed.mock.calls).toEqual([[42], [10]]);
    expect(field.props.value).toBe('10');
  });
});
