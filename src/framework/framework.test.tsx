import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { StyleSheet, Text } from '@/platform/ui';
import { Accordion, ActionBar, Breadcrumbs, Button, FilterList, FilterListDrilldown, Grid } from '.';
import { selectValue } from './selection';
import { darken, lighten } from './shades';

test.each([
  [darken('#227d74', 15), '#1d6a63'],
  [lighten('#227d74', 15), '#439189'],
  [darken('#dab10e', 15), '#b9960c'],
  [darken('#d0021b', 15), '#b10217'],
  [darken('rgb(100,50,20)', 10), 'rgb(90,45,18)'],
  [lighten('rgb(100, 50, 20)', 10), 'rgb(116,71,44)'],
  [darken('#0a0a0a', 15), '#090909'],
  [darken('transparent', 15), 'transparent'],
  [lighten('#ffffff', 15), '#ffffff'],
])('calculates the shade %s', (shade, expected) => expect(shade).toBe(expected));

test('a button shows the title for its state, or else its standard title', async () => {
  const titles = { title: 'Add', dynamicTitleStates: ['A', 'B', 'C'] };
  const { rerender } = await render(<Button {...titles} selectedTitleState={2} light />);
  expect(screen.getByText('C')).toHaveStyle({ color: '#227d74' });
  expect(screen.getByRole('button', { name: 'Add' })).toHaveStyle({ minHeight: 38, backgroundColor: 'transparent' });
  await rerender(<Button {...titles} selectedTitleState={3} color="error" />);
  expect(screen.getByText('Add')).toHaveStyle({ color: '#ffffff' });
});

test('a button can be lower than its size', async () => {
  await render(<Button title="Edit" style={[{ height: 25 }]} />);
  expect(screen.getByRole('button')).not.toHaveStyle({ minHeight: 38 });
});

describe('Accordion', () => {
  const body = () => screen.getByText('Body', { includeHiddenElements: true });
  const header = () => screen.getByRole('button', { name: 'Fit' });
  const hidden = () => screen.queryByText('Body') === null;

  test('opens and closes on a press, and calls `analyticsFunctionOnToggle`', async () => {
    const toggled = jest.fn();
    await render(
      <Accordion title="Fit" accessibilityLabel="Fit" analyticsFunctionOnToggle={toggled}>
        <Text>Body</Text>
      </Accordion>,
    );
    expect(hidden()).toBe(true);
    await fireEvent.press(header());
    expect([hidden(), toggled.mock.calls.length]).toEqual([false, 1]);
    expect(header()).toBeExpanded();
    expect(screen.getByText('–')).toBeTruthy();
    await fireEvent.press(header());
    expect(hidden()).toBe(true);
  });

  test('grows to the height of its body if it is opened through `isAccordionOpen`', async () => {
    jest.useFakeTimers();
    const section = (isOpen?: boolean) => (
      <Accordion title="Fit" accessibilityLabel="Fit" isAccordionOpen={isOpen} padding={10}>
        <Text>Body</Text>
      </Accordion>
    );
    const { rerender } = await render(section(false));
    await fireEvent(body().parent as never, 'layout', { nativeEvent: { layout: { height: 90 } } });
    await rerender(section(true));
    await act(async () => jest.advanceTimersByTime(3000));
    const outer = body().parent?.parent;
    expect(StyleSheet.flatten(outer?.props.style).height).toBe(100);
    await rerender(section(false));
    await act(async () => jest.advanceTimersByTime(3000));
    expect(StyleSheet.flatten(outer?.props.style).height).toBe(0);
    jest.useRealTimers();
  });

  test('a section that starts open shows its body before it is measured', async () => {
    const more = jest.fn(() => <Text>More</Text>);
    await render(
      <>
        <Accordion title="A" state="open" content={<Text>Body</Text>} />
        <Accordion title="B" renderContent={more} />
      </>,
    );
    expect(hidden()).toBe(false);
    expect(more).not.toHaveBeenCalled();
  });
});

test('action bars and breadcrumbs have spaces and separators only between their items', async () => {
  await render(
    <>
      <ActionBar separatorWidth={0}>
        <Text>one</Text>
        <Text>two</Text>
      </ActionBar>
      <Breadcrumbs items={[{ title: 'Men', onPress: jest.fn() }, { title: 'Jeans' }, { title: 'Slim' }]} />
    </>,
  );
  expect(JSON.stringify(screen.toJSON()).match(/"width":15/g)).toHaveLength(1);
  expect(screen.getAllByText('>')).toHaveLength(2);
  expect(screen.getAllByRole('link')).toHaveLength(1);
});

test('selecting a value again deselects it, except in filters that allow only one value', () => {
  const first = selectValue({}, 'size', 'S');
  const both = selectValue(first, 'size', 'M');
  expect(both).toEqual({ size: ['S', 'M'] });
  expect(selectValue(selectValue(both, 'size', 'S'), 'size', 'M')).toEqual({ size: [] });
  expect(first).toEqual({ size: ['S'] });
  expect(selectValue({ cgid: ['men'] }, 'cgid', 'women')).toEqual({ cgid: ['women'] });
  expect(selectValue({ cgid: ['men'] }, 'cgid', 'men')).toEqual({ cgid: ['men'] });
});

const items = [
  {
    id: 'size',
    title: 'Size',
    values: [
      { title: 'Small', value: 'S' },
      { title: 'Medium', value: 'M' },
    ],
  },
  { id: 'color', title: 'Color' },
];

test('a filter panel keeps its selection until `selectedItems` changes', async () => {
  const [apply, reset] = [jest.fn(), jest.fn()];
  const selection = { size: ['S'] };
  const panel = (selected: Record<string, string[]>) => (
    <FilterList
      items={items}
      selectedItems={selected}
      onApply={apply}
      onReset={reset}
      accordionProps={{ state: 'open' }}
    />
  );
  const { rerender } = await render(panel(selection));
  await fireEvent.press(screen.getByRole('button', { name: 'Medium' }));
  await rerender(panel(selection));
  await fireEvent.press(screen.getByRole('button', { name: 'APPLY' }));
  expect(apply).toHaveBeenLastCalledWith({ size: ['S', 'M'] });
  await rerender(panel({}));
  await fireEvent.press(screen.getByRole('button', { name: 'APPLY' }));
  expect(apply).toHaveBeenLastCalledWith({});
  await fireEvent.press(screen.getByRole('button', { name: 'RESET' }));
  expect(reset).toHaveBeenCalledWith();
});

test('a filter opens on a second level, which closes if the filter disappears', async () => {
  const [apply, reset] = [jest.fn(), jest.fn()];
  const panel = (filters: typeof items) => (
    <FilterListDrilldown items={filters} applyOnSelect onApply={apply} onReset={reset} />
  );
  const { rerender } = await render(panel(items));
  expect(screen.queryByRole('button', { name: 'Clear All' })).toBeNull();
  await fireEvent.press(screen.getByRole('button', { name: 'Size' }));
  await fireEvent.press(screen.getByRole('button', { name: 'Medium' }));
  expect(apply.mock.calls).toEqual([[{ size: ['M'] }]]);
  await rerender(panel(items.slice(1)));
  expect(screen.queryByRole('button', { name: 'Medium' })).toBeNull();
  await rerender(panel(items));
  expect(screen.getByText('Size (1)')).toBeTruthy();
  await fireEvent.press(screen.getByRole('button', { name: 'Done' }));
  expect(apply).toHaveBeenLastCalledWith({ size: ['M'] }, { isButtonPress: true });
  await fireEvent.press(screen.getByRole('button', { name: 'Clear All' }));
  expect(reset).toHaveBeenCalledWith({ isButtonPress: true });
});

test('a grid shows its items in rows, and the button "Top" only after scrolling down', async () => {
  await render(
    <Grid
      data={['a', 'b', 'c', 'd', 'e'].map((id) => ({ id }))}
      renderItem={({ item, index }) => <Text>{`${item.id}${index}`}</Text>}
      showRowSeparators
      showColumnSeparators
      showBackToTop
      listViewProps={{ testID: 'list' }}
    />,
  );
  expect(screen.getAllByText(/^[a-e]/).map((cell) => cell.props.children)).toEqual(['a0', 'b1', 'c0', 'd1', 'e0']);
  expect([screen.getAllByTestId('row-line').length, screen.getAllByTestId('column-line').length]).toEqual([4, 3]);
  const scrollTo = (y: number) =>
    fireEvent.scroll(screen.getByTestId('list'), { nativeEvent: { contentOffset: { y } } });
  await scrollTo(100);
  expect(screen.queryByText('Top')).toBeNull();
  await scrollTo(101);
  await scrollTo(100);
  expect(screen.getByText('Top')).toBeTruthy();
  await scrollTo(99);
  expect(screen.queryByText('Top')).toBeNull();
});
