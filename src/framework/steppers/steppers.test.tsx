import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from '@/platform/ui';
import { StatelessStepper, StepIndicator } from '.';

test.each([
  [{ count: 2 }, 'Increase', [3]],
  [{ count: 2 }, 'Decrease', [1]],
  [{ count: 1 }, 'Decrease', []],
  [{ count: 0 }, 'Increase', []],
  [{ count: 5, countUpperLimit: 5 }, 'Increase', []],
])('with %j, a press on "%s" passes the counts %j to the handlers', async (props, name, expected) => {
  const [onChange, onPress] = [jest.fn(), jest.fn()];
  const onPresses = { onDecreaseButtonPress: onPress, onIncreaseButtonPress: onPress };
  await render(<StatelessStepper {...props} {...onPresses} onChange={onChange} />);
  await fireEvent.press(screen.getByRole('button', { name }));
  expect([onPress.mock.calls.flat(), onChange.mock.calls.flat()]).toEqual([expected, expected]);
});

test('a typed count is limited, and an empty field does not call `onChange`', async () => {
  const onChange = jest.fn();
  await render(<StatelessStepper count={5} countUpperLimit={10} editable onChange={onChange} />);
  for (const text of ['42', '', '7', '0']) await fireEvent.changeText(screen.getByLabelText('Quantity'), text);
  expect(onChange.mock.calls.flat()).toEqual([10, 7, 0]);
});

test('if the count is 0, the caller’s render functions are not used', async () => {
  const renderFunctions = {
    renderIncreaseButton: () => <Text>More</Text>,
    renderText: (text: string) => <Text>{`(${text})`}</Text>,
  };
  const { rerender } = await render(<StatelessStepper {...renderFunctions} count={3} prefix="Qty" />);
  expect([screen.getByText('More'), screen.getByText('(Qty 3)')]).toHaveLength(2);
  await rerender(<StatelessStepper {...renderFunctions} count={0} />);
  expect([screen.getByRole('button', { name: 'Increase' }), screen.getByText('0')]).toHaveLength(2);
});

const stepTitles = ['Shipping', 'Payment', 'Review'].map((name, at) => ({ id: at + 1, name }));

test('only completed steps can be pressed', async () => {
  const onStepPressed = jest.fn();
  const steps = (currentStep: number) => (
    <StepIndicator stepTitles={stepTitles} currentStep={currentStep} onStepPressed={onStepPressed} />
  );
  const { rerender } = await render(steps(1));
  expect(screen.getByText('3. Review')).toBeTruthy();
  await fireEvent.press(screen.getByRole('button', { name: '1. Shipping, Step Completed.' }));
  expect(onStepPressed.mock.calls).toEqual([[0, '1. Shipping']]);
  expect(screen.getAllByRole('button')).toHaveLength(1);
  await rerender(steps(3));
  expect(screen.getAllByRole('button')).toHaveLength(3);
});

test('a line of steps marks completed, current and later steps', async () => {
  await render(
    <StepIndicator line stepTitles={stepTitles} currentStep={1} renderIncomplete={() => <Text>later</Text>} />,
  );
  expect(screen.getAllByLabelText('Step Completed.')).toHaveLength(1);
  expect([screen.getByText('2'), screen.getByText('Payment'), screen.getByText('later')]).toHaveLength(3);
  expect([screen.queryByText('1'), screen.queryByText('3')]).toEqual([null, null]);
});
