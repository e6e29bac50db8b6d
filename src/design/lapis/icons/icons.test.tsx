import { render, screen, userEvent } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { StyleSheet } from '@/platform/ui';
import { ThemeProvider } from '../theme/ThemeProvider';
import { vellsTheme } from '../theme/vellsTheme';
import { Icon } from './Icon';
import { IconButton } from './IconButton';
import { getIconDimensions, getIconOffset } from './iconStyle';

const renderWithTheme = (element: ReactElement) => render(<ThemeProvider>{element}</ThemeProvider>);
const getStyleOf = (id: string) => StyleSheet.flatten(screen.getByTestId(id).props.style);

test.each([
  [{}, 44, 44],
  [{ size: 'md' }, 16, 16],
  [{ size: 'huge' }, 20, 20],
  [{ size: 30 }, 30, 30],
  [{ w: 12 }, 12, 12],
  [{ w: 12, h: 8 }, 12, 8],
] as [Parameters<typeof getIconDimensions>[0], number, number][])(
  'determines the size of an icon with %j',
  (props, width, height) => {
    expect(getIconDimensions(props, vellsTheme)).toEqual({ width, height });
  },
);

test('an inline icon is centred in its line of text', () => {
  expect(getIconOffset(20, 16)).toEqual({ top: -2 });
  expect(getIconOffset(20, 16, 'end')).toEqual({ top: -2, right: -2 });
});

test('the box around an icon has room for padding, or is centred in a line of text', async () => {
  await renderWithTheme(
    <>
      <Icon testID="square" iconSize={24} name="crest" />
      <Icon testID="inline" inline size="lg" lineHeight={16} name="close" />
    </>,
  );
  expect(getStyleOf('square')).toMatchObject({ width: 44, height: 44 });
  expect(getStyleOf('inline')).toMatchObject({ top: -2 });
  expect(screen.getByLabelText('crest').props).toMatchObject({ width: 44, height: 44, color: '#101112' });
});

test('an icon button can be pressed unless it is disabled', async () => {
  const press = jest.fn();
  const user = userEvent.setup();
  await renderWithTheme(
    <>
      <IconButton testID="grey" name="close" onPress={press} />
      <IconButton testID="red" name="play" accessibilityLabel="Play" variant="brand" disabled onPress={press} />
    </>,
  );
  await user.press(screen.getByRole('button', { name: 'Icon Button' }));
  await user.press(screen.getByRole('button', { name: 'Play' }));
  expect(press).toHaveBeenCalledTimes(1);
  const hidden = { includeHiddenElements: true };
  expect(screen.getByLabelText('close', hidden).props).toMatchObject({ width: 44, stroke: 'rgb(141, 141, 141)' });
  expect(getStyleOf('red')).toMatchObject({ opacity: 0.7, backgroundColor: expect.stringMatching(/^rgb/) });
});
