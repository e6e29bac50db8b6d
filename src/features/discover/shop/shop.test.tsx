import { act, configure, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { keyValueStore } from '@/platform/storage';
import type { NavigationLink } from '@/records/content';
import type { ProductTile } from '@/records/product';
import { actionCreators } from '@/store';
import { getScrambledImage } from './scrambledImage';

// The first test of each screen takes longer, because it also loads the screen's modules.
configure({ asyncUtilTimeout: 5000 });

const createLink = (link_text: string, more: Partial<NavigationLink>): NavigationLink => ({
  uid: link_text,
  title: link_text,
  link_text,
  _content_type_uid: 'vma_nav_expandable_link_v1',
  ...more,
});
const createCategoryLink = (name: string) =>
  createLink(name, {
    _content_type_uid: 'vma_nav_deep_link_category_v1',
    category_link: { category_id: name.toLowerCase(), link_text: name, facets: [] },
  });
const productLink = createLink('The jacket', {
  _content_type_uid: 'vma_nav_deep_link_product_v1',
  product_link: { product_id: '100000001', link_text: 'Jacket' },
});

const links = [
  createLink('Men', {
    child_links: [createCategoryLink('Shirts'), createLink('Icons', { child_links: [productLink] })],
  }),
  createLink('Women', { child_links: [createCategoryLink('Dresses')], related_category_id: 'vell_clothing_women' }),
  createLink('Drops', { _content_type_uid: 'vma_nav_editorial_link_v1' }),
  createCategoryLink('Sale'),
  { ...createCategoryLink('New type'), _content_type_uid: 'vma_nav_video_link_v1' as never },
  // Editors have not set the target of this link yet.
  createLink('Soon', { _content_type_uid: 'vma_nav_deep_link_custom_v1', custom_deep_link: {} }),
];
const fetchNavigation = async () => ({ entries: [{ uid: 'navigation', title: '', links }] });
const state = {
  appGlobal: { isAppReady: true },
  baseStore: { data: { country: { isocode: 'US', isocode3: 'USA', name: 'United States' } } },
};

const findMenuItem = (name: string) => screen.findByRole('menuitem', { name });
const openShopTab = (script: Parameters<typeof renderScreen>[2] = {}) =>
  renderScreen('HomeScreen', {}, { replies: { cms: { fetchNavigation } }, state, ...script });

beforeEach(() => keyValueStore.clear());

test('the shop opens with the department of the last visit, unless the shopper selects another one in the meantime', async () => {
  await keyValueStore.set('lastNavSelected', 'Women');
  await openShopTab();
  expect(await findMenuItem('Dresses')).toBeTruthy();

  const { get } = keyValueStore;
  let answer = () => {};
  const late = new Promise<void>((resolve) => {
    answer = resolve;
  });
  jest
    .spyOn(keyValueStore, 'get')
    .mockImplementation((key) => (key === 'lastNavSelected' ? late.then(() => get(key)) : get(key)));
  await openShopTab();
  await fireEvent.press(await findMenuItem('Men'));
  await keyValueStore.set('lastNavSelected', 'Women');
  await act(async () => answer());
  expect(await findMenuItem('Shirts')).toBeTruthy();
  jest.restoreAllMocks();
});

test('another screen can select a department, and an unknown name selects the first one', async () => {
  const { dispatch } = await openShopTab();
  await findMenuItem('Shirts');
  const ask = (name: string) =>
    act(async () => void actionCreators.cms.setL1Override(dispatch, { name, timeStamp: name }));
  await ask('Women');
  expect(await findMenuItem('Dresses')).toBeTruthy();
  await ask('Nowhere');
  expect(await findMenuItem('Shirts')).toBeTruthy();
  expect(await keyValueStore.get('lastNavSelected')).toBe('Women');
});

test('links open their targets on every level of the menu', async () => {
  await openShopTab();
  const push = jest.spyOn(navigation, 'push');
  const opened = () => push.mock.calls.map(([, { component }]) => component.name);
  await fireEvent.press(await findMenuItem('Icons'));
  const jacket = await findMenuItem('Jacket');
  push.mockResolvedValue('');
  await fireEvent.press(jacket);
  await waitFor(() => expect(opened()).toEqual(['CategoryDetailsScreen', 'ProductDisplayScreen']));
  expect(push.mock.lastCall?.[1].component.passProps).toMatchObject({ productId: '100000001', headerTitle: 'Jacket' });
  push.mockRestore();
});

test('a tap on a product list in the bar always opens the list, and the selected department stays the same', async () => {
  await openShopTab();
  const push = jest.spyOn(navigation, 'push').mockResolvedValue('');
  const now = jest.spyOn(performance, 'now');
  for (const time of [10_000, 20_000]) {
    now.mockReturnValue(time);
    await fireEvent.press(await findMenuItem('Sale'));
  }
  expect(push.mock.calls.map(([, { component }]) => component.name)).toEqual([
    'ProductListScreen',
    'ProductListScreen',
  ]);
  expect(await findMenuItem('Shirts')).toBeTruthy();
  jest.restoreAllMocks();
});

test('a link of a type that the app does not know opens its category', async () => {
  await openShopTab();
  const push = jest.spyOn(navigation, 'push').mockResolvedValue('');
  await fireEvent.press(await findMenuItem('New type'));
  expect(push.mock.lastCall?.[1].component.passProps).toMatchObject({ query: { categoryId: 'new type' } });
  push.mockRestore();
});

test.each([
  ['top', ['Styles You May Like', 'Dresses']],
  ['bottom', ['Dresses', 'Styles You May Like']],
  ['', ['Dresses']],
])('the personalisation service decides where the carousel is: %p', async (carouselLocation, order) => {
  await keyValueStore.set('lastNavSelected', 'Women');
  const products = [{ key: '1', description: 'Wrap dress', details: '$89.50', data: {} as ProductTile }];
  await openShopTab({
    platform: { target: { retrieve: JSON.stringify({ metadata: { success: true }, data: { carouselLocation } }) } },
    state: { ...state, cms: { l1Carousels: { vell_clothing_women: products } } },
  });
  await findMenuItem('Dresses');
  await waitFor(() =>
    expect(screen.getAllByText(/^(Dresses|Styles You May Like)$/).map(({ props }) => props.children)).toEqual(order),
  );
});

test('if the menu cannot be loaded, the shopper can retry', async () => {
  let fails = true;
  await openShopTab({
    replies: {
      cms: {
        fetchNavigation: () => {
          if (fails) throw new Error('offline');
          return fetchNavigation();
        },
      },
    },
  });
  const retry = await screen.findByRole('button', { name: /try again/i });
  fails = false;
  await fireEvent.press(retry);
  expect(await findMenuItem('Shirts')).toBeTruthy();
});

test('the menu of a department expands in place and sends analytics events', async () => {
  await renderScreen(
    'CategoryScreen',
    { displayName: 'Shop', relatedCategoryId: 'men' },
    {
      replies: { cart: { fetchCart: {} } },
      state: {
        ...state,
        cms: {
          data: {
            navigationDetail: {
              entries: [{ uid: '', title: '', links: [createLink('Men', { related_category_id: 'men' })] }],
            },
          },
          selectedMainCategory: links[0],
        },
      },
    },
  );
  expect(await screen.findByText('MEN')).toBeTruthy();
  await fireEvent.press(await screen.findByRole('button', { name: 'Icons' }));
  const push = jest.spyOn(navigation, 'push').mockResolvedValue('');
  await fireEvent.press(await findMenuItem('Jacket'));
  expect(push.mock.lastCall?.[1].component.passProps).toMatchObject({ productId: '100000001' });
  const events = stage.calls('analytics', 'track').map(({ args }) => (args[1] as { link_id?: string }).link_id);
  expect(events).toEqual([
    'Nav Expansion | Shop | Icons',
    'Nav Expansion | Icons',
    'Nav Expansion | Shop | Jacket',
    'Nav Expansion | 100000001',
  ]);
  push.mockRestore();
});

test('neighbouring rows without a picture of their own get different pictures', () => {
  for (const tab of [0, 1, 2, 3]) {
    const pictures = [0, 1, 2, 3, 4].map((row) => getScrambledImage(row, tab));
    expect(new Set(pictures).size).toBe(5);
    expect(getScrambledImage(5, tab + 4)).toBe(pictures[0]);
  }
  expect(getScrambledImage(-1, 0)).toBe(getScrambledImage(0, 0));
});
