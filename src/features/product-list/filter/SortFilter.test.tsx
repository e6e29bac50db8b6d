import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import type { ProductList } from '@/records/search';

const colours = ['Blue', 'Red', 'Green'];

/**
 * Returns a product list that is filtered by `selectedColours`. Each colour comes with the search text that selects or
 * deselects it.
 */
const createFilteredList = (selectedColours: string[]) => {
  const keywordOf = (names: string[]) => `:relevance${names.map((name) => `:color:${name}`).join('')}`;
  return {
    products: [{ code: '1', name: 'Jeans' }],
    pagination: { currentPage: 0, totalPages: 1, totalResults: 1 },
    categoryCode: 'jeans',
    currentQuery: { query: { value: keywordOf(selectedColours) }, url: '' },
    sorts: [],
    facets: [
      {
        code: 'color',
        name: 'Color',
        values: colours.map((name) => {
          const selected = selectedColours.includes(name);
          const value = keywordOf(
            selected ? selectedColours.filter((colour) => colour !== name) : [...selectedColours, name],
          );
          return { code: name, name, selected, query: { query: { value }, url: '' } };
        }),
      },
    ],
  } as unknown as ProductList;
};

async function openFilter() {
  const keywords: string[] = [];
  const answers: (() => void)[] = [];
  const fetchProductList = ({ keyword = '' }: { keyword?: string }) => {
    keywords.push(keyword);
    const selectedColours = colours.filter((name) => keyword.includes(name));
    return new Promise((resolve) => answers.push(() => resolve(createFilteredList(selectedColours))));
  };
  await renderScreen(
    'SortFilterModalScreen',
    { productListComponentId: 'list' },
    {
      state: { productListHash: { list: { data: createFilteredList([]) } } } as never,
      replies: { product: { fetchProductList } } as never,
    },
  );
  await fireEvent.press(await screen.findByText('Color'));
  return { keywords, answers, box: (name: string) => screen.getByRole('checkbox', { name }) };
}

test('quick taps tick the checkboxes immediately, and the requests are sent one after the other', async () => {
  const { keywords, answers, box } = await openFilter();
  await fireEvent.press(box('Blue'));
  await fireEvent.press(box('Red'));
  expect(
    [box('Blue'), box('Red')].map(
      (checkbox) => checkbox.props.accessibilityState?.checked ?? checkbox.props['aria-checked'],
    ),
  ).toEqual([true, true]);

  await waitFor(() => expect(keywords).toEqual([':relevance:color:Blue']));
  await act(async () => answers[0]?.());
  await waitFor(() => expect(keywords[1]).toBe(':relevance:color:Blue:color:Red'));
  await act(async () => answers[1]?.());
  expect(box('Red')).toBeChecked();
  expect(box('Green')).not.toBeChecked();
});

test('"Clear all" also clears a filter that was tapped just before', async () => {
  const { keywords, answers, box } = await openFilter();
  const clear = screen.getByRole('button', { name: /clear all/i });
  // Presses the checkbox and "Clear all" before React renders the result of the first press.
  await act(async () => {
    for (const button of [box('Blue'), clear]) button.props.onClick({ stopPropagation() {} });
  });
  for (const at of [0, 1]) {
    await waitFor(() => expect(answers[at]).toBeDefined());
    await act(async () => answers[at]?.());
  }
  expect(keywords).toEqual([':relevance:color:Blue', '']);
  expect(box('Blue')).not.toBeChecked();
});
