import {
  changeOf,
  changeOptions,
  dismissAllModals,
  dismissModal,
  dismissOverlay,
  find,
  nothing,
  pop,
  popTo,
  popToRoot,
  push,
  type Screen,
  type ScreenStack,
  type State,
  selectTab,
  setRoot,
  setStackRoot,
  showModal,
  shownScreens,
  showOverlay,
  tabAskedFor,
} from './state';
import type { Options } from './types';

let key = 0;
const screen = (id: string, options: Options = {}): Screen => ({
  key: ++key,
  id,
  name: id,
  passProps: {},
  options,
  component: () => null,
});
const stack = (id: string, ...screens: Screen[]): ScreenStack => ({ key: ++key, id, screens, options: {} });

const popupOptions: Options = {
  modalPresentationStyle: 'overCurrentContext',
  layout: { componentBackgroundColor: '#00000080' },
};
const popup = (id: string) => stack(`${id}Stack`, screen(id, popupOptions));

// Two tabs: the first with a page over its root, the second with its root alone.
const shop = stack('ShopStack', screen('Shop'), screen('Product'));
const bag = stack('Bag', screen('Bag'));
const tabs = setRoot(nothing, { stacks: [shop, bag], tabs: { id: 'bottomTabs', selected: 0, options: {} } });
const modal = stack('Stack7', screen('Login'), screen('Help'));
const withModal = showModal(tabs, modal);
const withPopup = showModal(withModal, popup('Popup'));

const ids = (screens: readonly { id: string }[]) => screens.map(({ id }) => id).join(' ');
const outline = ({ stacks, modals, overlays }: State) =>
  [stacks, modals].map((all) => all.map(({ screens }) => ids(screens)).join(' | ')).join(' / ') +
  (overlays.length ? ` / ${ids(overlays)}` : '');

test.each<[string, () => State, string]>([
  ['push by the id of a screen under the top', () => push(tabs, 'Shop', screen('Size')), 'Shop Product Size | Bag / '],
  ['push into a tab that is not selected', () => push(tabs, 'Bag', screen('Pay')), 'Shop Product | Bag Pay / '],
  ['push inside a modal', () => push(withModal, 'Login', screen('Join')), 'Shop Product | Bag / Login Help Join'],
  [
    'push by the id of a stack',
    () => push(withModal, 'Stack7', screen('Join')),
    'Shop Product | Bag / Login Help Join',
  ],
  ['pop the top', () => pop(tabs, 'Product'), 'Shop | Bag / '],
  ['pop a covered screen', () => pop(push(tabs, 'Shop', screen('Size')), 'Product'), 'Shop Size | Bag / '],
  ['pop to a screen', () => popTo(push(tabs, 'Shop', screen('Size')), 'Product'), 'Shop Product | Bag / '],
  ['pop to the root', () => popToRoot(withModal, 'Product'), 'Shop | Bag / Login Help'],
  ['pop to the root that is in front already', () => popToRoot(tabs, 'Bag'), 'Shop Product | Bag / '],
  ['replace the screens of a stack', () => setStackRoot(tabs, 'Shop', [screen('Sale')]), 'Sale | Bag / '],
  ['dismiss a modal by a screen in it', () => dismissModal(withPopup, 'Help'), 'Shop Product | Bag / Popup'],
  ['dismiss a modal by its stack', () => dismissModal(withPopup, 'Stack7'), 'Shop Product | Bag / Popup'],
  ['dismiss all modals', () => dismissAllModals(withPopup), 'Shop Product | Bag / '],
  [
    'dismiss all but one that must stay, and its opener',
    () => dismissAllModals(showModal(changeOptions(withPopup, 'Popup', { staysOpen: true }), popup('Question'))),
    'Shop Product | Bag / Login Help | Popup',
  ],
  ['dismiss all without any', () => dismissAllModals(tabs), 'Shop Product | Bag / '],
  [
    'a new root takes the modals with it and leaves the overlays',
    () => setRoot(showOverlay(withPopup, screen('Toast')), { stacks: [stack('Stack9', screen('Intro'))] }),
    'Intro /  / Toast',
  ],
])('%s', (_, change, expected) => {
  expect(outline(change())).toBe(expected);
});

test.each<[string, () => State]>([
  ['push onto nothing', () => push(tabs, '', screen('Size'))],
  ['pop an unknown screen', () => pop(tabs, 'Size')],
  ['pop the first screen of a stack', () => pop(tabs, 'Shop')],
  ['dismiss a screen that is in no modal', () => dismissModal(withModal, 'Product')],
  ['dismiss a modal that is gone', () => dismissModal(dismissModal(withModal, 'Login'), 'Login')],
  ['dismiss an unknown overlay', () => dismissOverlay(tabs, 'Toast')],
  ['leave a stack without a screen', () => setStackRoot(tabs, 'Shop', [])],
])('refuses to %s', (_, change) => {
  expect(change).toThrow(Error);
});

test('an id that came back names the newest screen', () => {
  const twice = showModal(tabs, stack('Stack9', screen('Shop')));
  expect(find(twice, 'Shop')?.stack.id).toBe('Stack9');
});

const video: Options = { modalPresentationStyle: 'overCurrentContext', layout: { backgroundColor: 'black' } };
const over = (options: Options) => showModal(tabs, stack('Top', screen('Top', options)));

test.each<[string, State, string]>([
  ['the top of the selected tab', tabs, 'Product'],
  ['the top of a modal alone', withModal, 'Help'],
  ['what a popup dims', withPopup, 'Popup Help'],
  ['a black screen over the context alone', over(video), 'Top'],
  ['a see-through modal that is not over the context', over({ layout: { backgroundColor: 'transparent' } }), 'Top'],
  ...['transparent', '#0008', 'rgba(0, 0, 0, 0.8)', 'rgb(0 0 0 / 80%)'].map((colour): [string, State, string] => [
    `what lies below ${colour}`,
    over({ modalPresentationStyle: 'overCurrentContext', layout: { componentBackgroundColor: colour } }),
    'Top Product',
  ]),
  ...['#000', '#000000FF', 'rgb(0, 0, 0)', 'rgba(0, 0, 0, 1)'].map((colour): [string, State, string] => [
    `nothing below ${colour}`,
    over({ modalPresentationStyle: 'overCurrentContext', layout: { componentBackgroundColor: colour } }),
    'Top',
  ]),
])('shows %s', (_, state, expected) => {
  expect(ids(shownScreens(state))).toBe(expected);
});

test.each<[string, State, State, string]>([
  ['a push', tabs, push(tabs, 'Shop', screen('Size')), 'Product > Size'],
  ['a push into a hidden tab', tabs, push(tabs, 'Bag', screen('Pay')), ' > '],
  ['the removal of a covered screen', withModal, pop(withModal, 'Product'), ' > '],
  ['another tab', tabs, selectTab(tabs, 1), 'Product > Bag'],
  ['a popup', tabs, showModal(tabs, popup('Popup')), ' > Popup'],
  ['the end of a popup', withPopup, dismissModal(withPopup, 'Popup'), 'Popup > '],
  ['a modal over a popup', withPopup, showModal(withPopup, stack('S', screen('Map'))), 'Popup Help > Map'],
  ['the front screen last', showModal(withPopup, stack('S', screen('Map'))), withPopup, 'Map > Help Popup'],
  ['all modals at once', withPopup, dismissAllModals(withPopup), 'Popup Help > Product'],
  ['a root with the same ids', tabs, setRoot(tabs, { stacks: [stack('S', screen('Product'))] }), 'Product > Product'],
])('tells of %s', (_, before, after, expected) => {
  const { disappeared, appeared } = changeOf(before, after);
  expect(`${ids(disappeared)} > ${ids(appeared)}`).toBe(expected);
});

test('modals are told of from the top', () => {
  expect(ids(changeOf(withPopup, dismissAllModals(withPopup)).dismissed)).toBe('PopupStack Stack7');
});

describe('options', () => {
  test('are merged into one screen, and keep what they do not name', () => {
    const state = changeOptions(tabs, 'Product', { topBar: { visible: false, title: { text: 'Jeans' } } });
    const again = changeOptions(state, 'Product', { topBar: { title: { alignment: 'center' } } });
    expect(find(again, 'Product')?.screen.options).toEqual({
      topBar: { visible: false, title: { text: 'Jeans', alignment: 'center' } },
    });
    expect(find(again, 'Shop')?.screen.options).toEqual({});
  });

  test('of a tab outlive its first screen', () => {
    const state = setStackRoot(changeOptions(tabs, 'Bag', { bottomTab: { badge: '3' } }), 'Bag', [screen('Empty')]);
    expect(state.stacks[1]?.options.bottomTab).toEqual({ badge: '3' });
  });

  test('for an unknown screen change nothing', () => {
    expect(changeOptions(tabs, 'Nobody', { bottomTab: { badge: '3' } })).toBe(tabs);
  });

  test.each<[string, State, string, Options['bottomTabs'], number | undefined]>([
    ['by position', tabs, 'Product', { currentTabIndex: 1 }, 1],
    ['by id', tabs, 'bottomTabs', { currentTabId: 'Bag' }, 1],
    ['not beyond the last', tabs, 'Product', { currentTabIndex: 2 }, undefined],
    ['not from a modal', withModal, 'Login', { currentTabIndex: 1 }, undefined],
    ['not when asked for something else', tabs, 'Product', { visible: false }, undefined],
  ])('select a tab %s', (_, state, id, bottomTabs, expected) => {
    expect(tabAskedFor(state, id, { bottomTabs })).toBe(expected);
  });
});
