import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import type { ProductList } from '@/records/search';

const colours = ['Blue', 'Red', 'Green'];

/**
 * Returns a product list that is filtered by the `chosen` colours. Each colour comes with the search text that selects
 * or deselects it.
 */
const createFilteredList = (chosen: string[]) => {
  const keywordOf = (names: string[]) => `:relevance${names.map((name) => `:color:${name}`).join('')}`;
  return {
    products: [{ code: '1', name: 'Jeans' }],
    pagination: { currentPage: 0, totalPages: 1, totalResults: 1 },
    categoryCode: 'jeans',
    currentQuery: { query: { value: keywordOf(chosen) }, url: '' },
    sorts: [],
    facets: [
      {
        code: 'color',
        name: 'Color',
        values: colours.map((name) => {
          const selected = chosen.includes(name);
          const value = keywordOf(selected ? chosen.filter((one) => one !== name) : [...chosen, name]);
          return { code: name, name, selected, query: { query: { value }, url: '' } };
        }),
      },
    ],
  } as unknown as ProductList;
};

async function openFilter() {
  const asked: string[] = [];
  const answers: (() => void)[] = [];
  const fetchProductList = ({ keyword = '' }: { keyword?: string }) => {
    asked.push(keyword);
    const chosen = colours.filter((name) => keyword.includes(name));
    return new Promise((done) => answers.push(() => done(createFilteredList(chosen))));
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
  return { asked, answers, box: (name: string) => screen.getByRole('checkbox', { name }) };
}

test('quick taps tick the checkboxes immediately, and the requests are sent one after the other', async () => {
  const { asked, answers, box } = await openFilter();
  await fireEvent.press(box('Blue'));
  await fireEvent.press(box('Red'));
  expect(
    [box('Blue'), box('Red')].map((one) => one.props.accessibilityState?.checked ?? one.props['aria-checked']),
  ).toEqual([true, true]);

  await waitFor(() => expect(asked).toEqual([':relevance:color:Blue']));
  await act(async () => answers[0]?.());
  await waitFor(() => expect(asked[1]).toBe(':relevance:color:Blue:color:Red'));
  await act(async () => answers[1]?.());
  expect(box('Red')).toBeChecked();
  expect(box('Green')).not.toBeChecked();
});

test('"Clear all" also clears a filter that was tapped just before', async () => {
  const { asked, answers, box } = await openFilter();
  const clear = screen.getByRole('button', { name: /clear all/i });
  // Presses the checkbox and "Clear all" before React renders the result of the first press.
  await act(async () => {
    for (const button of [box('Blue'), clear]) button.props.onClick({ stopPropagation() {} });
  });
  for (const at of [0, 1]) {
    await waitFor(() => expect(answers[at]).toBeDefined());
    await act(async () => answers[at]?.());
  }
  expect(asked).toEqual([':relevance:color:Blue', '']);
  expect(box('Blue')).not.toBeChecked();
});
