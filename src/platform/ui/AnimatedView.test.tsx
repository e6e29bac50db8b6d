import { render, screen } from '@testing-library/react-native';
import { Animated, StyleSheet } from 'react-native';
import { AnimatedView, animations } from './AnimatedView';

test('a sheet slides out from its current position', async () => {
  const starts: unknown[] = [];
  const run = (value: unknown) => ({
    start() {
      starts.push(StyleSheet.flatten(screen.getByTestId('sheet').props.style).transform);
      (value as Animated.Value).setValue(1);
    },
    stop() {},
    reset() {},
  });
  await render(<AnimatedView testID="sheet" />);
  const timing = jest.spyOn(Animated, 'timing').mockImplementation(run);
  await screen.rerender(<AnimatedView testID="sheet" {...animations.slideInUp} />);
  await screen.rerender(<AnimatedView testID="sheet" {...animations.slideOutDown} />);
  expect(starts).toEqual([[{ translateY: expect.any(Number) }], [{ translateY: 0 }]]);
  timing.mockRestore();
});
