import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { stage } from '@/platform/stage';
import { keyValueStore } from '@/platform/storage';
import { Text } from '@/platform/ui';
import {
  ModalHalfScreen,
  MoreText,
  NestingButtons,
  SearchBar,
  SearchScreen,
  SelectableList,
  Selector,
  ShareButton,
  ToggleButton,
  Totals,
} from '.';
import { getRowToScrollTo } from './SelectorList';
import { addToHistory, getHistory, highlightStr } from './searchHistory';

// With real timers, animations would continue after the end of a test.
beforeEach(() => jest.useFakeTimers());
afterEach(async () => {
  jest.useRealTimers();
  jest.restoreAllMocks();
  stage.reset();
  await keyValueStore.clear();
});
const getButton = (name: string) => screen.getByRole('button', { name });

test('a long text is shortened and can be expanded', async () => {
  const { rerender } = await render(<MoreText text="abc👖def" numberOfCharacters={4} />);
  expect(screen.getByText('abc👖')).toBeTruthy();
  await fireEvent.press(getButton('Read More'));
  expect(screen.getByText('abc👖def')).toBeTruthy();
  await fireEvent.press(getButton('Read Less'));
  await rerender(<MoreText text="abc👖def" numberOfCharacters={4} format="inward" />);
  expect(screen.getByRole('button')).toHaveTextContent('abc👖 Read More');
  await rerender(<MoreText text="abcd" numberOfCharacters={4} />);
  expect(screen.queryByRole('button')).toBeNull();
});

describe('search', () => {
  test.each([
    ['Blue Jeans', 'JEAN', 'Blue |[Jean]|s'],
    ['No. 5.', '.', 'No|[.]| 5|[.]'],
    ['(Slim) fit', '(slim)', '[(Slim)]| fit'],
    ['Jeans', 'coat', 'Jeans'],
    ['Jeans', '', 'Jeans'],
  ])('in the title "%s", the part that matches "%s" is highlighted', (title, typed, expected) => {
    const pieces = highlightStr(title, typed).map(({ text, isHighlighted }) => (isHighlighted ? `[${text}]` : text));
    expect(pieces.join('|')).toBe(expected);
  });

  test('stores the last five searches without duplicates', async () => {
    await keyValueStore.set('SEARCH_MODAL_HISTORY_KEY', 'no list');
    expect(await getHistory()).toEqual([]);
    for (const title of ['a', 'b', 'c', 'd', 'e', 'f', 'c', 'C']) await addToHistory({ title });
    expect((await getHistory()).map(({ title }) => title)).toEqual(['C', 'c', 'f', 'e', 'd']);
  });

  test('the screen shows earlier searches until it has results', async () => {
    const handlePress = jest.fn();
    await addToHistory({ title: 'Jacket' });
    const { rerender } = await render(<SearchScreen onResultPress={handlePress} />);
    const input = screen.getByLabelText('search bar');
    await fireEvent.changeText(input, 'Jeans');
    await fireEvent(input, 'submitEditing');
    expect(screen.getAllByRole('button', { name: /^Search / }).map((row) => row.props.accessibilityLabel)).toEqual([
      'Search Jeans',
      'Search Jacket',
    ]);
    await rerender(<SearchScreen results={[{ title: 'Shirt', code: 7 }]} onResultPress={handlePress} />);
    expect(screen.queryByText('RECENT SEARCHES:')).toBeNull();
    await fireEvent.press(getButton('Search Shirt'));
    expect(handlePress).toHaveBeenCalledWith({ title: 'Shirt', code: 7 });
    await rerender(<SearchScreen />);
    await fireEvent.press(getButton('Clear Recent Search'));
    expect(screen.queryByRole('button', { name: /^Search / })).toBeNull();
    expect(await getHistory()).toEqual([]);
  });

  test('a search is submitted even if the history cannot be stored', async () => {
    jest.spyOn(console, 'warn').mockImplementation();
    await addToHistory({ title: 'Jacket' });
    const submitted = jest.fn();
    await render(<SearchScreen onInputSubmit={submitted} />);
    jest.spyOn(keyValueStore, 'set').mockRejectedValue(new Error('full'));
    await fireEvent(screen.getByLabelText('search bar'), 'submitEditing');
    expect(submitted).toHaveBeenCalledWith('');
    expect(getButton('Search Jacket')).toBeTruthy();
  });

  test('on Android, the clear button empties the search bar', async () => {
    stage.emit('device', 'change', { os: 'android' });
    const changed = jest.fn();
    await render(<SearchBar initialValue="Jeans" clearButtonMode="always" onChange={changed} />);
    await fireEvent.press(getButton('Clear'));
    expect(changed.mock.calls).toEqual([['']]);
    expect(screen.getByLabelText('search bar')).toHaveDisplayValue('');
    expect(screen.queryByRole('button')).toBeNull();
  });
});

describe('selection', () => {
  const items = ['S', 'M', 'L'].map((id) => ({ id, title: id }));
  const marked = () => screen.queryAllByRole('button', { selected: true }).map((row) => row.props.accessibilityLabel);

  test('is passed to `onChange` at once, but shown only after `selectedId` has changed', async () => {
    const changed = jest.fn();
    const { rerender } = await render(<SelectableList items={items} selectedId="S" onChange={changed} />);
    await fireEvent.press(getButton('M'));
    expect([changed.mock.calls, marked()]).toEqual([[[items[1]]], ['S']]);
    await rerender(<SelectableList items={items} selectedId="M" onChange={changed} />);
    expect(marked()).toEqual(['M']);
  });

  test('is passed to `onChange` only after the apply button was pressed', async () => {
    const changed = jest.fn();
    await render(<SelectableList items={items} onChange={changed} applyButton />);
    await fireEvent.press(getButton('Apply'));
    await fireEvent.press(getButton('M'));
    await fireEvent.press(getButton('L'));
    expect([changed.mock.calls, marked()]).toEqual([[], ['L']]);
    await fireEvent.press(getButton('Apply'));
    expect(changed.mock.calls).toEqual([[items[2]]]);
  });

  test('marks a single row, even if rows have no ids', async () => {
    await render(<SelectableList items={items.map(({ title }) => ({ title }))} applyButton />);
    expect(marked()).toEqual([]);
    await fireEvent.press(getButton('M'));
    expect(marked()).toEqual(['M']);
  });

  test('a selector shows a new choice only after `selectedValue` has changed', async () => {
    const changed = jest.fn();
    const options = ['Red', 'Blue', 'Green'].map((label) => ({ label, value: label, disabled: label === 'Green' }));
    await render(<Selector items={options} selectedValue="Red" onValueChange={changed} />);
    await fireEvent.press(getButton('Red'));
    await fireEvent.press(screen.getByRole('radio', { name: 'Green' }));
    expect(changed).not.toHaveBeenCalled();
    await fireEvent.press(screen.getByRole('radio', { name: 'Blue' }));
    expect(changed.mock.calls).toEqual([['Blue']]);
    expect([getButton('Red'), screen.queryByRole('radio')]).toEqual([expect.anything(), null]);
  });

  test.each([
    [10, 9, 7],
    [10, 2, 2],
    [2, 1, -1],
    [10, -1, -1],
  ])(
    'a list of %i rows, of which row %i is selected, scrolls to row %i when it opens (-1: does not scroll)',
    (count, selected, first) => expect(getRowToScrollTo(count, selected)).toBe(first),
  );
});

test('a sheet that is reopened while it closes stays open', async () => {
  const sheet = (visible: boolean) => (
    <ModalHalfScreen visible={visible}>
      <Text>Content</Text>
    </ModalHalfScreen>
  );
  const { rerender } = await render(sheet(true));
  await rerender(sheet(false));
  await act(async () => jest.advanceTimersByTime(50));
  await rerender(sheet(true));
  await act(async () => jest.advanceTimersByTime(500));
  expect(screen.getByText('Content')).toBeTruthy();
  await rerender(sheet(false));
  await act(async () => jest.advanceTimersByTime(100));
  expect(screen.queryByText('Content')).toBeNull();
});

test('if there are more than three buttons, all of them move into a sheet', async () => {
  const titles = ['One', 'Two', 'Three', 'Four'].map((title) => ({ title }));
  const { rerender } = await render(<NestingButtons buttonsProps={titles.slice(1)} showMoreTitle="More" />);
  expect(screen.getAllByRole('button')).toHaveLength(3);
  await rerender(<NestingButtons buttonsProps={titles} showMoreTitle="More" />);
  expect(screen.getAllByRole('button')).toHaveLength(1);
  await fireEvent.press(getButton('More'));
  for (const { title } of titles) expect(getButton(title)).toBeTruthy();
  // The second tap happens while the sheet closes.
  for (let tap = 0; tap < 2; tap += 1) await fireEvent.press(getButton('Close the modal!'));
  await act(async () => jest.advanceTimersByTime(500));
  expect(screen.getAllByRole('button')).toHaveLength(1);
});

describe('sharing that fails', () => {
  const unsupported = new Error('Share is not supported in this browser');
  const url = 'https://example.com/jeans';
  test.each([
    [{ url }, unsupported, true, [`URL copied to clipboard: ${url}`]],
    [{ url }, unsupported, false, ['Unable to copy the URL to the clipboard']],
    [{ message: 'Jeans' }, unsupported, true, ['Message sharing is not supported by your browser.']],
    [{ url }, new Error('Closed'), true, []],
  ])(
    '%j: copies the link if the browser cannot share it, and shows a message unless the shopper has closed the dialog',
    async (content, failure, isCopied, messages) => {
      const alerts: unknown[] = [];
      stage.scriptAnswer('dialogs', 'share', failure);
      stage.scriptAnswer('dialogs', 'clipboard', isCopied);
      stage.scriptAnswer('dialogs', 'alert', (title: string) => {
        alerts.push(title);
        return 'OK';
      });
      await render(<ShareButton content={content} />);
      await fireEvent.press(getButton('Click To Share'));
      await act(async () => {});
      expect(alerts).toEqual(messages);
    },
  );
});

test('a press switches the toggle button, and passes the new state to `onPress`', async () => {
  const pressed = jest.fn();
  await render(<ToggleButton state disableAnimation accessibilityLabel="News" onPress={pressed} />);
  await fireEvent.press(screen.getByRole('switch', { name: 'News' }));
  expect(pressed.mock.calls).toEqual([[false]]);
  expect(screen.getByRole('switch')).not.toBeChecked();
});

test('totals show formatted amounts, and leave out those that cannot be formatted', async () => {
  const log = jest.spyOn(console, 'error').mockImplementation();
  const total = (value: number, currencyCode: string) => ({ keyName: 'Tax', value: { value, currencyCode } });
  await render(
    <Totals totals={[total(12.5, 'USD'), total(0, 'USD'), total(1, 'no currency'), { keyName: 'Items', value: 3 }]} />,
  );
  expect(screen.getAllByText('Tax')).toHaveLength(3);
  expect([screen.getByText('$12.50'), screen.getByText('$0.00'), screen.getByText('3')]).toBeTruthy();
  expect(log).toHaveBeenCalledTimes(1);
});
