import {
  changeOptions,
  compareStates,
  dismissAllModals,
  dismissModal,
  dismissOverlay,
  emptyState,
  findScreen,
  getRequestedTabIndex,
  getVisibleScreens,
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
  showOverlay,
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

// Two tabs: the first has a page above its root, the second only its root.
const shop = stack('ShopStack', screen('Shop'), screen('Product'));
const bag = stack('Bag', screen('Bag'));
const tabs = setRoot(emptyState, { stacks: [shop, bag], tabs: { id: 'bottomTabs', selected: 0, options: {} } });
const modal = stack('Stack7', screen('Login'), screen('Help'));
const withModal = showModal(tabs, modal);
const withPopup = showModal(withModal, popup('Popup'));

const ids = (screens: readonly { id: string }[]) => screens.map(({ id }) => id).join(' ');
const describeState = ({ stacks, modals, overlays }: State) =>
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
  ['pop to the root, which is already in front', () => popToRoot(tabs, 'Bag'), 'Shop Product | Bag / '],
  ['replace the screens of a stack', () => setStackRoot(tabs, 'Shop', [screen('Sale')]), 'Sale | Bag / '],
  ['dismiss a modal by a screen in it', () => dismissModal(withPopup, 'Help'), 'Shop Product | Bag / Popup'],
  ['dismiss a modal by its stack', () => dismissModal(withPopup, 'Stack7'), 'Shop Product | Bag / Popup'],
  ['dismiss all modals', () => dismissAllModals(withPopup), 'Shop Product | Bag / '],
  [
    'dismiss all modals except one that must stay open and those below it',
    () => dismissAllModals(showModal(changeOptions(withPopup, 'Popup', { staysOpen: true }), popup('Question'))),
    'Shop Product | Bag / Login Help | Popup',
  ],
  ['dismiss all modals if there are none', () => dismissAllModals(tabs), 'Shop Product | Bag / '],
  [
    'a new root removes the modals and keeps the overlays',
    () => setRoot(showOverlay(withPopup, screen('Toast')), { stacks: [stack('Stack9', screen('Intro'))] }),
    'Intro /  / Toast',
  ],
])('%s', (_, change, expected) => {
  expect(describeState(change())).toBe(expected);
});

test.each<[string, () => State]>([
  ['push without an id', () => push(tabs, '', screen('Size'))],
  ['pop an unknown screen', () => pop(tabs, 'Size')],
  ['pop the first screen of a stack', () => pop(tabs, 'Shop')],
  ['dismiss a screen that is in no modal', () => dismissModal(withModal, 'Product')],
  ['dismiss a modal twice', () => dismissModal(dismissModal(withModal, 'Login'), 'Login')],
  ['dismiss an unknown overlay', () => dismissOverlay(tabs, 'Toast')],
  ['leave a stack without a screen', () => setStackRoot(tabs, 'Shop', [])],
])('refuses to %s', (_, change) => {
  expect(change).toThrow(Error);
});

test('if several screens have the same id, findScreen returns the newest one', () => {
  const twice = showModal(tabs, stack('Stack9', screen('Shop')));
  expect(findScreen(twice, 'Shop')?.stack.id).toBe('Stack9');
});

const opaqueOptions: Options = { modalPresentationStyle: 'overCurrentContext', layout: { backgroundColor: 'black' } };
const withTopModal = (options: Options) => showModal(tabs, stack('Top', screen('Top', options)));

test.each<[string, State, string]>([
  ['the top of the selected tab', tabs, 'Product'],
  ['only the top of a modal', withModal, 'Help'],
  ['the screen below a popup as well', withPopup, 'Popup Help'],
  ['only an opaque screen over the context', withTopModal(opaqueOptions), 'Top'],
  [
    'only a translucent modal that is not over the context',
    withTopModal({ layout: { backgroundColor: 'transparent' } }),
    'Top',
  ],
  ...['transparent', '#0008', 'rgba(0, 0, 0, 0.8)', 'rgb(0 0 0 / 80%)'].map((colour): [string, State, string] => [
    `the screen below ${colour}`,
    withTopModal({ modalPresentationStyle: 'overCurrentContext', layout: { componentBackgroundColor: colour } }),
    'Top Product',
  ]),
  ...['#000', '#000000FF', 'rgb(0, 0, 0)', 'rgba(0, 0, 0, 1)'].map((colour): [string, State, string] => [
    `no screen below ${colour}`,
    withTopModal({ modalPresentationStyle: 'overCurrentContext', layout: { componentBackgroundColor: colour } }),
    'Top',
  ]),
])('the shopper sees %s', (_, state, expected) => {
  expect(ids(getVisibleScreens(state))).toBe(expected);
});

test.each<[string, State, State, string]>([
  ['a push', tabs, push(tabs, 'Shop', screen('Size')), 'Product > Size'],
  ['nothing for a push into a hidden tab', tabs, push(tabs, 'Bag', screen('Pay')), ' > '],
  ['nothing if a covered screen is removed', withModal, pop(withModal, 'Product'), ' > '],
  ['a change of tab', tabs, selectTab(tabs, 1), 'Product > Bag'],
  ['a popup', tabs, showModal(tabs, popup('Popup')), ' > Popup'],
  ['a dismissed popup', withPopup, dismissModal(withPopup, 'Popup'), 'Popup > '],
  ['a modal over a popup', withPopup, showModal(withPopup, stack('S', screen('Map'))), 'Popup Help > Map'],
  ['the front screen last', showModal(withPopup, stack('S', screen('Map'))), withPopup, 'Map > Help Popup'],
  ['all modals at once', withPopup, dismissAllModals(withPopup), 'Popup Help > Product'],
  ['a root with the same ids', tabs, setRoot(tabs, { stacks: [stack('S', screen('Product'))] }), 'Product > Product'],
])('compareStates reports %s', (_, before, after, expected) => {
  const { disappeared, appeared } = compareStates(before, after);
  expect(`${ids(disappeared)} > ${ids(appeared)}`).toBe(expected);
});

test('dismissed modals are reported from top to bottom', () => {
  expect(ids(compareStates(withPopup, dismissAllModals(withPopup)).dismissed)).toBe('PopupStack Stack7');
});

describe('options of screens and tabs', () => {
  test('new options are merged into those of one screen, and the other screens keep theirs', () => {
    const state = changeOptions(tabs, 'Product', { topBar: { visible: false, title: { text: 'Jeans' } } });
    const again = changeOptions(state, 'Product', { topBar: { title: { alignment: 'center' } } });
    expect(findScreen(again, 'Product')?.screen.options).toEqual({
      topBar: { visible: false, title: { text: 'Jeans', alignment: 'center' } },
    });
    expect(findScreen(again, 'Shop')?.screen.options).toEqual({});
  });

  test('the options of a tab stay when its first screen is replaced', () => {
    const state = setStackRoot(changeOptions(tabs, 'Bag', { bottomTab: { badge: '3' } }), 'Bag', [screen('Empty')]);
    expect(state.stacks[1]?.options.bottomTab).toEqual({ badge: '3' });
  });

  test('options for an unknown screen change nothing', () => {
    expect(changeOptions(tabs, 'Nobody', { bottomTab: { badge: '3' } })).toBe(tabs);
  });

  test.each<[string, State, string, Options['bottomTabs'], number | undefined]>([
    ['by position', tabs, 'Product', { currentTabIndex: 1 }, 1],
    ['by id', tabs, 'bottomTabs', { currentTabId: 'Bag' }, 1],
    ['but not beyond the last one', tabs, 'Product', { currentTabIndex: 2 }, undefined],
    ['but not from a modal', withModal, 'Login', { currentTabIndex: 1 }, undefined],
    ['but not with other options', tabs, 'Product', { visible: false }, undefined],
  ])('options select a tab %s', (_, state, id, bottomTabs, expected) => {
    expect(getRequestedTabIndex(state, id, { bottomTabs })).toBe(expected);
  });
});
