import { act, render, screen, userEvent } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import {
  Box,
  Button,
  Card,
  Carousel,
  Heading,
  Image,
  Label,
  Rule,
  Skein,
  type StyleProps,
  ThemeProvider,
  useTheme,
} from '@/design/lapis';
import { StyleSheet, Text, View } from '@/platform/ui';

const renderWithTheme = (element: ReactElement, mode: 'light' | 'dark' = 'light') =>
  render(<ThemeProvider mode={mode}>{element}</ThemeProvider>);
const getStyleOf = (id: string) =>
  StyleSheet.flatten(screen.getByTestId(id, { includeHiddenElements: true }).props.style);

test('a box uses the spacing of the theme, and lies over its parent with `fill`', async () => {
  await renderWithTheme(
    <>
      <Box testID="box" px="md" style={{ zIndex: 3 }} />
      <Box testID="over" fill style={{ top: 50, width: 10 }} />
    </>,
  );
  expect(getStyleOf('box')).toMatchObject({
    flexDirection: 'column',
    position: 'relative',
    paddingHorizontal: 20,
    zIndex: 3,
  });
  expect(getStyleOf('over')).toMatchObject({ position: 'absolute', top: 0, left: 0 });
  expect(getStyleOf('over').width).not.toBe(10);
});

test('texts get their colour and their number of lines from props', async () => {
  await renderWithTheme(
    <>
      <Label testID="label" accent color="blue" truncate />
      <Heading testID="heading" truncate />
      <Heading testID="clamped" lineClamp={3} fontSize="h2" />
    </>,
  );
  expect(getStyleOf('label').color).toBe('rgb(220, 53, 69)');
  expect(screen.getByTestId('label').props).not.toHaveProperty('numberOfLines');
  expect(screen.getByTestId('heading').props).toMatchObject({ ellipsizeMode: 'tail', numberOfLines: 1 });
  expect(getStyleOf('heading')).toMatchObject({ fontFamily: 'Interstate-Bold', fontSize: 32, color: '#101112' });
  expect(screen.getByTestId('clamped').props.numberOfLines).toBe(3);
});

test('overlays and separator lines get their colours from the theme', async () => {
  await renderWithTheme(
    <>
      <Skein testID="opaque" overlayOpacity={1} />
      <Skein testID="skein" />
      <Rule testID="rule" />
      <Rule testID="grey" muted={false} />
    </>,
  );
  expect(getStyleOf('opaque').backgroundColor).toBe('rgb(16, 17, 18)');
  expect(getStyleOf('skein')).toMatchObject({ backgroundColor: 'rgba(16, 17, 18, 0.25)', position: 'absolute' });
  expect(getStyleOf('rule')).toMatchObject({ backgroundColor: 'rgb(91, 91, 92)', height: 1 });
  expect(getStyleOf('grey').backgroundColor).toBe('rgb(141, 141, 141)');
});

test('a picture shows its new source when its props change', async () => {
  const source = { uri: 'https://a/1.png', width: 5 };
  const { rerender } = await renderWithTheme(<Image testID="image" source={source} />);
  const getSource = () => screen.getByTestId('image').props.source;
  await rerender(
    <ThemeProvider>
      <Image testID="image" source={{ uri: 'https://a/2.png' }} />
    </ThemeProvider>,
  );
  expect(getSource()).toEqual({ uri: 'https://a/2.png' });
  await rerender(
    <ThemeProvider>
      <Image testID="image" source={source} bgImg="https://a/3.png" />
    </ThemeProvider>,
  );
  expect(getSource()).toEqual({ uri: 'https://a/3.png', width: 5 });
});

const CardBackground = () => <Text testID="inside">{useTheme().theme.color.card.active.bg}</Text>;

test('a card and its contents are light, even in dark mode', async () => {
  await renderWithTheme(
    <Card testID="card">
      <CardBackground />
    </Card>,
    'dark',
  );
  expect(getStyleOf('card').backgroundColor).toBe('#fff');
  expect(screen.getByTestId('inside')).toHaveTextContent('#fff');
});

test.each([
  [{ disabled: true, pressed: true }, '#F4F4F4'],
  [{ bg: '#D3D3D3', style: { backgroundColor: 'red' } }, 'red'],
  [{ bg: '#D3D3D3', style: { backgroundColor: 'red' }, fill: true }, '#D3D3D3'],
])('determines the background colour of a card with %j', async (props, expected) => {
  await renderWithTheme(<Card testID="card" {...(props as StyleProps)} />);
  const fill = getStyleOf('card').backgroundColor;
  expect(fill === 'rgb(244, 244, 244)' ? '#F4F4F4' : fill).toBe(expected);
});

test('a card with a picture ignores the props for videos', async () => {
  await renderWithTheme(
    <Card testID="card" bgImg="https://a/b.png" mediaProps={{ paused: true, resizeMode: 'contain' }}>
      <View testID="over" />
    </Card>,
  );
  const picture = screen.getByTestId('card');
  expect(JSON.stringify(screen.toJSON())).toContain('"uri":"https://a/b.png"');
  expect(JSON.stringify(screen.toJSON())).not.toContain('paused');
  expect(picture).toContainElement(screen.getByTestId('over'));
});

test('a card with a video uses its picture as the poster', async () => {
  await renderWithTheme(
    <Card bgImg="https://a/poster.png" videoUrl="https://a/film.mp4">
      <View testID="over" />
    </Card>,
  );
  expect(JSON.stringify(screen.toJSON())).toContain('https://a/poster.png');
  expect(screen.getByTestId('over')).toBeTruthy();
});

test('a button runs its action unless it is disabled or loading', async () => {
  const press = jest.fn();
  const user = userEvent.setup();
  const { rerender } = await renderWithTheme(<Button label="Buy" onPress={press} />);
  await user.press(screen.getByRole('button', { name: 'Buy' }));
  expect(press).toHaveBeenCalledTimes(1);
  await rerender(
    <ThemeProvider>
      <Button label="Buy" onPress={press} disabled opacity={1} />
    </ThemeProvider>,
  );
  expect(screen.getByRole('button')).toBeDisabled();
  expect(screen.getByRole('button')).toHaveStyle({ opacity: 0.5 });
  await user.press(screen.getByRole('button'));
  await rerender(
    <ThemeProvider>
      <Button label="Buy" onPress={press} loading />
    </ThemeProvider>,
  );
  expect(screen.queryByText('Buy')).toBeNull();
  await user.press(screen.getByRole('button', { name: 'Buy', busy: true }));
  expect(press).toHaveBeenCalledTimes(1);
});

test('the mode, the variant and the style props determine the look of a button', async () => {
  await renderWithTheme(
    <>
      <Button testID="outline" mode="outline" borderWidth={0.5} variant="primary" label="A" />
      <Button testID="thick" mode="outline" borderWidth={3} block />
      <Button testID="plain" variant="inverted" bg="red" label="B" />
    </>,
  );
  expect(getStyleOf('outline')).toMatchObject({
    backgroundColor: 'transparent',
    borderWidth: 1,
    borderColor: 'rgb(20, 44, 87)',
  });
  expect(getStyleOf('thick')).toMatchObject({ borderWidth: 3, alignSelf: 'stretch' });
  expect(getStyleOf('plain')).toMatchObject({ backgroundColor: '#101112', paddingHorizontal: 20 });
  expect(screen.getByText('B')).toHaveStyle({ color: '#fff', fontFamily: 'Arial-BoldMT', fontSize: 18 });
});

test('the dot of the visible slide is highlighted', async () => {
  const { rerender } = await renderWithTheme(
    <Carousel fullScreen separatorWidth={8}>
      <View testID="slide" />
      <View />
      <View />
    </Carousel>,
  );
  const dots = () =>
    screen.getAllByTestId('carousel-dot').map((dot) => StyleSheet.flatten(dot.props.style).backgroundColor);
  expect(dots()).toEqual(['#fff', '#101112', '#101112']);
  const list = screen.getByTestId('carousel-slides');
  await act(async () =>
    list.props.onViewableItemsChanged({
      changed: [
        { index: 2, isViewable: true },
        { index: 0, isViewable: false },
      ],
    }),
  );
  expect(dots()).toEqual(['#101112', '#101112', '#fff']);
  await rerender(
    <ThemeProvider>
      <Carousel>
        <View />
      </Carousel>
    </ThemeProvider>,
  );
  expect(screen.queryAllByTestId('carousel-dot')).toEqual([]);
});
