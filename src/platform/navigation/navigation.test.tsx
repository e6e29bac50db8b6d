import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { useEffect } from 'react';
import { Keyboard, Text } from 'react-native';
import { backKey } from '@/platform/events';
import { stage } from '@/platform/stage';
import { setErrorRecovery } from './ErrorBoundary';
import { NavigationHost, navigation, type Options } from './index';

const errorTexts = () => ({ message: 'Unexpected error', retry: 'Retry', goBack: 'Back' });
setErrorRecovery({ reloadData: async () => {}, texts: errorTexts });

let recordedEvents: string[] = [];
const popupOptions: Options = {
  modalPresentationStyle: 'overCurrentContext',
  layout: { componentBackgroundColor: '#00000080' },
};

function Page({ componentId, text = componentId }: { componentId: string; text?: string }) {
  useEffect(() => {
    recordedEvents.push(`mount ${componentId}`);
    return () => {
      recordedEvents.push(`unmount ${componentId}`);
    };
  }, [componentId]);
  return <Text>{text}</Text>;
}

function BrokenPage(): never {
  throw new Error('Cannot draw');
}

const page = (id: string, passProps = {}) => ({ component: { id, name: 'Page', passProps } });
const stack = (...ids: string[]) => ({ stack: { children: ids.map((id) => page(id)) } });

/** Runs navigation commands. Returns all events, mounts and unmounts until the promises have settled. */
async function runAndRecord(run: () => Promise<unknown>): Promise<string[]> {
  recordedEvents = [];
  await act(async () => {
    await run();
    recordedEvents.push('done');
  });
  return recordedEvents;
}

beforeAll(() => {
  navigation.register('Page', () => ({ component: Page }));
  navigation.register('Popup', () => ({ component: Page, options: popupOptions }));
  navigation.register('Broken', () => ({ component: BrokenPage }));
  navigation.on('command', (name) => recordedEvents.push(name));
  navigation.on('didDisappear', ({ componentId }) => recordedEvents.push(`- ${componentId}`));
  navigation.on('didAppear', ({ componentId }) => recordedEvents.push(`+ ${componentId}`));
  navigation.on('modalDismissed', ({ componentId, uncoveredId }) =>
    recordedEvents.push(`dismissed ${componentId}, ${uncoveredId}`),
  );
  navigation.on('commandCompleted', ({ commandName }) => recordedEvents.push(`${commandName} completed`));
});

beforeEach(async () => {
  await render(<NavigationHost />);
  await runAndRecord(() => navigation.setRoot(stack('Home')));
});

test('every command sends its events in a fixed sequence', async () => {
  expect(await runAndRecord(() => navigation.push('Home', page('Product')))).toEqual([
    'push',
    'mount Product',
    '- Home',
    '+ Product',
    'push completed',
    'done',
  ]);
  expect(await runAndRecord(() => navigation.showModal(stack('Login', 'Join')))).toEqual([
    'showModal',
    'mount Login',
    'mount Join',
    '- Product',
    '+ Join',
    'showModal completed',
    'done',
  ]);
  expect(await runAndRecord(() => navigation.pop('Product'))).toEqual([
    'pop',
    'unmount Product',
    'pop completed',
    'done',
  ]);
  expect(await runAndRecord(() => navigation.dismissModal('Join'))).toEqual([
    'dismissModal',
    '- Join',
    'dismissed Login, Home',
    '+ Home',
    'unmount Login',
    'unmount Join',
    'dismissModal completed',
    'done',
  ]);
});

test('a popup leaves the screen below it in view', async () => {
  await runAndRecord(() => navigation.showModal({ component: { id: 'Popup', name: 'Popup' } }));
  expect(recordedEvents).toContain('+ Popup');
  expect(recordedEvents).not.toContain('- Home');
  expect(await runAndRecord(() => navigation.dismissModal('Popup'))).toEqual([
    'dismissModal',
    '- Popup',
    'dismissed Popup, Home',
    'unmount Popup',
    'dismissModal completed',
    'done',
  ]);
});

test('a new root is mounted after the old root and its modals are removed, and overlays stay', async () => {
  await runAndRecord(() => navigation.showOverlay(page('Toast')));
  await runAndRecord(() => navigation.showModal(stack('Login')));
  expect(await runAndRecord(() => navigation.setRoot(stack('Home')))).toEqual([
    'setRoot',
    '- Login',
    'dismissed Login, Home',
    'unmount Home',
    'unmount Login',
    'mount Home',
    '+ Home',
    'setRoot completed',
    'done',
  ]);
  expect(screen.getByText('Toast')).toBeTruthy();
  await runAndRecord(() => navigation.dismissOverlay('Toast'));
});

test('commands in the same tick cause one set of events, and their promises resolve one after the other', async () => {
  const commands = () => [
    navigation.push('Home', page('Product')).then(() => recordedEvents.push('first')),
    navigation.push('Home', page('Size')).then(() => recordedEvents.push('second')),
  ];
  await runAndRecord(() => Promise.all(commands()));
  expect(recordedEvents.filter((entry) => /^([+-]|first|second)/.test(entry))).toEqual([
    '- Home',
    '+ Size',
    'first',
    'second',
  ]);
});

test('a popup that is dismissed in the tick in which it opens is still mounted and unmounted', async () => {
  await runAndRecord(() =>
    Promise.all([navigation.showModal({ component: { id: 'Popup', name: 'Popup' } }), navigation.dismissAllModals()]),
  );
  expect(recordedEvents.filter((entry) => entry.endsWith('mount Popup'))).toEqual(['mount Popup', 'unmount Popup']);
});

test('an impossible command rejects and changes nothing', async () => {
  const before = navigation.tree();
  await runAndRecord(async () => {
    const refused = [
      navigation.push('', page('Product')),
      navigation.push('Home', { component: { name: 'Nowhere' } }),
      navigation.pop('Home'),
      navigation.dismissModal('Home'),
      navigation.dismissOverlay('Toast'),
      navigation.setRoot({ bottomTabs: { children: [] } }),
      navigation.updateProps('Nobody', {}),
    ];
    for (const refusal of refused) await expect(refusal).rejects.toThrow(Error);
  });
  expect(navigation.tree()).toEqual(before);
});

test('a failing listener or screen does not affect the others', async () => {
  const report = jest.spyOn(console, 'error').mockImplementation(() => {});
  const failing = navigation.on('didAppear', () => {
    throw new Error('Listener');
  });
  const secondListener = jest.fn();
  const listening = navigation.on('didAppear', secondListener);
  await runAndRecord(() => navigation.push('Home', { component: { id: 'Broken', name: 'Broken' } }));
  expect(secondListener).toHaveBeenCalledTimes(1);
  expect(screen.getByText('Unexpected error')).toBeTruthy();
  expect(report).toHaveBeenCalled();
  expect(stage.calls('crash', 'record')).toHaveLength(1);
  await fireEvent.press(screen.getByText('Back'));
  await waitFor(() => expect(screen.getByText('Home')).toBeTruthy());
  failing.remove();
  listening.remove();
  report.mockRestore();
});

test('a modal that cannot be drawn can be closed, or drawn again after its data was reloaded', async () => {
  const report = jest.spyOn(console, 'error').mockImplementation(() => {});
  let size: { name: string } | undefined;
  const reloadData = async () => {
    size = { name: 'Medium' };
  };
  setErrorRecovery({ reloadData, texts: errorTexts });
  navigation.register('Size', () => ({ component: () => <Text>{(size as { name: string }).name}</Text> }));
  const open = () => navigation.showModal({ component: { name: 'Size' } });
  await runAndRecord(open);
  await fireEvent.press(screen.getByText('Back'));
  await waitFor(() => expect(navigation.tree().modals).toEqual([]));
  await runAndRecord(open);
  await fireEvent.press(screen.getByText('Retry'));
  expect(await screen.findByText('Medium')).toBeTruthy();
  await runAndRecord(() => navigation.dismissAllModals());
  report.mockRestore();
});

test('the keyboard closes when another screen covers its field, but not for a toast', async () => {
  const dismiss = jest.spyOn(Keyboard, 'dismiss');
  await runAndRecord(() => navigation.showOverlay(page('Toast')));
  expect(dismiss).not.toHaveBeenCalled();
  await runAndRecord(() => navigation.push('Home', page('Product')));
  expect(dismiss).toHaveBeenCalledTimes(1);
  await runAndRecord(() => navigation.showModal(page('Popup')));
  expect(dismiss).toHaveBeenCalledTimes(2);
  await runAndRecord(() => navigation.dismissOverlay('Toast'));
  dismiss.mockRestore();
});

test('a bound view gets each event of its screen once, even if the screen appeared before the view was bound', async () => {
  const view = { props: { componentId: 'Home' }, didAppear: jest.fn(), didDisappear: jest.fn() };
  const binding = navigation.bind(view);
  expect(view.didAppear).toHaveBeenCalledTimes(1);
  await runAndRecord(() => navigation.push('Home', page('Product')));
  expect(view.didDisappear).toHaveBeenCalledTimes(1);
  const covered = { didAppear: jest.fn() };
  navigation.bind(covered, 'Home');
  expect(covered.didAppear).not.toHaveBeenCalled();
  await runAndRecord(() => navigation.pop('Product'));
  expect(view.didAppear).toHaveBeenCalledTimes(2);
  expect(covered.didAppear).toHaveBeenCalledTimes(1);
  binding.remove();
  await runAndRecord(() => navigation.push('Home', page('Product')));
  expect(view.didDisappear).toHaveBeenCalledTimes(1);
});

test('a listener for "appLaunched" is called once, even if it is added after the launch', async () => {
  const late = jest.fn();
  navigation.on('appLaunched', late);
  expect(late).not.toHaveBeenCalled();
  await act(async () => {});
  expect(late).toHaveBeenCalledTimes(1);
});

test('updateProps merges the new props into the old ones', async () => {
  await runAndRecord(() => navigation.push('Home', page('Product', { text: 'Jeans', kept: true })));
  await runAndRecord(() => navigation.updateProps('Product', { text: 'Shirt' }));
  expect(screen.getByText('Shirt')).toBeTruthy();
});

test('a tab is mounted when it is visited or the app is idle, and "tabSelected" is sent before the tab is mounted', async () => {
  const selected = jest.fn(() => recordedEvents.push('tab'));
  const listening = navigation.on('tabSelected', selected);
  await act(async () => {
    await navigation.setRoot({ bottomTabs: { children: [stack('Shop'), stack('Bag'), stack('Account')] } });
    expect(recordedEvents).not.toContain('mount Bag');
    recordedEvents = [];
    navigation.mergeOptions('Shop', { bottomTabs: { currentTabIndex: 1 } });
    await new Promise((resolve) => setTimeout(resolve, 1000));
  });
  expect(recordedEvents).toEqual(['tab', 'mount Bag', '- Shop', '+ Bag', 'mount Account']);
  expect(selected).toHaveBeenCalledWith({ selectedTabIndex: 1, unselectedTabIndex: 0, byUser: false });
  listening.remove();
});

/** Returns whether the navigation takes over the movement of a finger from another view. If so, lifts the finger. */
async function swipe(startX: number, right: number, down = 0) {
  const touch = {
    touchActive: true,
    previousPageX: startX,
    previousPageY: 300,
    previousTimeStamp: 0,
    currentPageX: startX + right,
    currentPageY: 300 + down,
    currentTimeStamp: 90,
  };
  const touchHistory = {
    touchBank: [touch],
    numberActiveTouches: 1,
    indexOfSingleActiveTouch: 0,
    mostRecentTimeStamp: 90,
  };
  const event = { touchHistory, nativeEvent: { touches: [touch] } };
  let host = screen.getByText(navigation.tree().front ?? '') as ReturnType<typeof screen.getByText> | null;
  while (host && !host.props.onAccessibilityEscape) host = host.parent;
  const { onStartShouldSetResponderCapture, onMoveShouldSetResponderCapture, onResponderRelease } = host?.props ?? {};
  onStartShouldSetResponderCapture(event);
  const isTaken = onMoveShouldSetResponderCapture(event);
  if (isTaken) await act(async () => onResponderRelease(event));
  return isTaken;
}

test('a swipe from the left edge of an iPhone works like the back key', async () => {
  expect(await swipe(5, 200)).toBe(false);
  await runAndRecord(() => navigation.push('Home', page('Product')));
  await runAndRecord(() => navigation.showModal(page('Login')));
  expect([await swipe(5, 8), await swipe(5, 90, 200), await swipe(60, 200)]).toEqual([false, false, false]);
  // After 10 points, a row of pictures begins to scroll and keeps the touch.
  expect(await swipe(5, 9)).toBe(true);
  await runAndRecord(() => navigation.showModal({ component: { id: 'Question', name: 'Popup' } }));
  expect(await swipe(5, 200)).toBe(false);
  await runAndRecord(() => navigation.dismissModal('Question'));
  const handler = backKey.on(() => true);
  await swipe(5, 200);
  handler.remove();
  await swipe(5, 30);
  expect(navigation.tree().front).toBe('Login');
  for (const next of ['Product', 'Home']) {
    await swipe(5, 200);
    await waitFor(() => expect(navigation.tree().front).toBe(next));
  }
});
