import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { AccessibilityInfo, DeviceEventEmitter, Dimensions } from 'react-native';
import { backKey } from '@/platform/events';
import { NavigationHost, navigation } from '@/platform/navigation';
import { Text } from '@/platform/ui';
import { useForm } from '@/ui/forms';
import {
  type Dismiss,
  PopupStep,
  registerPopups,
  showConfirmPopup,
  showErrorPopup,
  showPopup,
  showQtySelectPopup,
  USER_CANCELLED_POPUP,
  useKeepPopupOpen,
} from '.';
import type { PopupContent } from './contents';
import { sharedPopups } from './loaders';
import { PopupScreen, popupScreenOptions } from './PopupScreen';

declare module './contents' {
  interface Popups {
    OrderPopup: PopupContent<object, string>;
    StepsPopup: PopupContent<object>;
    FormPopup: PopupContent<object>;
    PagePopup: PopupContent<object>;
  }
}

/** A simple checkout, which cannot be closed while it places the order. */
function OrderPopup({ dismiss }: { dismiss: Dismiss<string> }) {
  const [isPlacing, setIsPlacing] = useState(false);
  useKeepPopupOpen(isPlacing);
  const ends = {
    Placed: () => dismiss({ completed: true, value: 'order 1' }),
    Refused: () => dismiss({ completed: false, error: new Error('Card refused') }),
    'Gave up': () => dismiss({ completed: false }),
    'Hold on': () => setIsPlacing(true),
    'Go on': () => setIsPlacing(false),
  };
  return Object.entries(ends).map(([name, end]) => (
    <Text key={name} onPress={end}>
      {name}
    </Text>
  ));
}

function StepsPopup() {
  const [step, setStep] = useState('Payment');
  return (
    <PopupStep title={step} onBack={step === 'Payment' ? () => setStep('Overview') : undefined}>
      <Text>{step}</Text>
    </PopupStep>
  );
}

function FormPopup() {
  const formik = useForm({ initialValues: { street: '' }, onSubmit() {} });
  return <Text onPress={() => formik.setFieldValue('street', '1200 Congress Avenue')}>Write</Text>;
}

/** A simple bank page, which loses typed text if it is mounted again. */
function BankPage() {
  const [typed, setTyped] = useState('Password');
  return <Text onPress={() => setTyped('Cotton-2026')}>{typed}</Text>;
}

const PagePopup = () => <PopupStep title="Your bank" footer={<BankPage />} />;

registerPopups({
  ...sharedPopups,
  OrderPopup: () => OrderPopup,
  StepsPopup: () => StepsPopup,
  FormPopup: () => FormPopup,
  PagePopup: () => PagePopup,
});
navigation.register('PopupScreen', () => ({ component: PopupScreen, options: popupScreenOptions }));
navigation.register('BagScreen', () => ({ component: () => <Text>Bag</Text> }));

const waitForAnimations = (time = 1000) => act(() => jest.advanceTimersByTimeAsync(time));
const pressButton = async (name: string) => {
  await fireEvent.press(screen.getByRole('button', { name }));
};

const tapText = async (text: string) => {
  await fireEvent.press(screen.getByText(text));
};
const pressBack = () => act(async () => void backKey.press());

/** Collects every outcome of the popup, to show that there is only one. */
function collectOutcomes(popup: Promise<unknown>) {
  const outcomes: unknown[] = [];
  popup.then(
    (value) => outcomes.push(value),
    (error: Error) => outcomes.push(error.message),
  );
  return outcomes;
}

beforeEach(async () => {
  jest.useFakeTimers();
  await render(<NavigationHost />);
  void navigation.setRoot({ stack: { children: [{ component: { name: 'BagScreen' } }] } });
  await waitForAnimations();
});
afterEach(() => jest.useRealTimers());

test('the promise of a popup resolves after the popup has closed', async () => {
  const outcomes = collectOutcomes(showConfirmPopup({ message: 'Remove it?' }));
  await waitForAnimations();
  await pressButton('confirm');
  expect(outcomes).toEqual([]);
  await waitForAnimations();
  expect(outcomes).toEqual([true]);
  expect(navigation.tree().modals).toEqual([]);
});

test.each([
  ['the back key', () => void backKey.press()],
  ['code that closes all modals', () => void navigation.dismissAllModals()],
])('%s cancels the popup', async (_who, cancel) => {
  const [error, confirm] = [collectOutcomes(showErrorPopup()), collectOutcomes(showConfirmPopup())];
  await waitForAnimations();
  await act(async () => cancel());
  await waitForAnimations();
  await act(async () => cancel());
  await waitForAnimations();
  expect([error, confirm]).toEqual([[false], [false]]);
});

test('a late cancel does not replace a placed order', async () => {
  const outcomes = collectOutcomes(showPopup('OrderPopup', {}, { cancelOnBackPressed: true }));
  await waitForAnimations();
  await tapText('Placed');
  await tapText('Gave up');
  await pressBack();
  await waitForAnimations();
  expect(outcomes).toEqual(['order 1']);
});

test('no order can be placed in a popup that is closing', async () => {
  const outcomes = collectOutcomes(showPopup('OrderPopup', {}));
  await waitForAnimations();
  await pressBack();
  await tapText('Placed');
  await waitForAnimations();
  expect(outcomes).toEqual([USER_CANCELLED_POPUP]);
});

test('the content’s own error reaches the caller, even if the shopper cancels right after it', async () => {
  const outcomes = collectOutcomes(showPopup('OrderPopup', {}));
  await waitForAnimations();
  await tapText('Refused');
  await pressBack();
  await waitForAnimations();
  expect(outcomes).toEqual(['Card refused']);
});

test('nothing closes the popup while an order is in progress', async () => {
  const outcomes = collectOutcomes(showPopup('OrderPopup', {}, { showCancelButton: true }));
  await waitForAnimations();
  await tapText('Hold on');
  await pressButton('Close current screen');
  await pressBack();
  // Closes all modals, as a deep link does before it opens another page.
  await act(async () => void navigation.dismissAllModals());
  await waitForAnimations();
  expect(outcomes).toEqual([]);
  await tapText('Go on');
  await pressBack();
  await waitForAnimations();
  expect(outcomes).toEqual([USER_CANCELLED_POPUP]);
});

test('a tap beside the popup closes it, unless something was typed', async () => {
  const options = { cancelOnBackPressed: true, showCancelButton: true };
  const untouched = collectOutcomes(showPopup('FormPopup', {}, options));
  await waitForAnimations();
  await pressButton('Go Back');
  await waitForAnimations();
  expect(untouched).toEqual([USER_CANCELLED_POPUP]);

  const written = collectOutcomes(showPopup('FormPopup', {}, options));
  await waitForAnimations();
  await tapText('Write');
  await pressButton('Go Back');
  await waitForAnimations();
  expect(written).toEqual([]);
  await pressButton('Close current screen');
  await waitForAnimations();
  expect(written).toEqual([USER_CANCELLED_POPUP]);
});

test('text that was typed on a payment page in a popup stays when the keyboard opens', async () => {
  collectOutcomes(showPopup('PagePopup', {}));
  await waitForAnimations();
  await tapText('Password');
  const { height } = Dimensions.get('window');
  const endCoordinates = { screenX: 0, screenY: height * 0.4, width: 750, height: height * 0.6 };
  await act(async () => void DeviceEventEmitter.emit('keyboardWillShow', { endCoordinates }));
  await waitForAnimations();
  expect(screen.getByText('Cotton-2026')).toBeVisible();
});

test('the promise of a popup still resolves to the order after a new root screen has removed the popup', async () => {
  const outcomes = collectOutcomes(showPopup('OrderPopup', {}));
  await waitForAnimations();
  await tapText('Hold on');
  const placed = screen.getByText('Placed').props.onPress;
  await act(async () => void navigation.setRoot({ stack: { children: [{ component: { name: 'BagScreen' } }] } }));
  await waitForAnimations();
  expect(outcomes).toEqual([]);
  await act(async () => placed());
  expect(outcomes).toEqual(['order 1']);
});

test('the dialog is named after its current step, and a new step is announced', async () => {
  const focus = jest.spyOn(AccessibilityInfo, 'sendAccessibilityEvent');
  collectOutcomes(showPopup('StepsPopup'));
  await waitForAnimations();
  expect(screen.getByLabelText('Payment')).toBeOnTheScreen();
  expect(focus).not.toHaveBeenCalled();
  await pressButton('Minus');
  expect(screen.getByLabelText('Overview')).toBeOnTheScreen();
  expect(focus).toHaveBeenCalledTimes(1);
});

test('the back key leads to the previous step, and closes the popup only in the first step', async () => {
  const outcomes = collectOutcomes(showPopup('StepsPopup'));
  await waitForAnimations();
  await pressBack();
  // A quick second press must not lose what was typed in the previous step.
  await pressBack();
  await waitForAnimations();
  expect(screen.getByLabelText('Overview')).toBeOnTheScreen();
  expect(outcomes).toEqual([]);
  await pressBack();
  await waitForAnimations();
  expect(outcomes).toEqual([USER_CANCELLED_POPUP]);
});

test('repeated taps on the back button do not close a popup that has become smaller', async () => {
  const outcomes = collectOutcomes(showPopup('StepsPopup', {}, { cancelOnBackPressed: true }));
  await waitForAnimations();
  const tap = (name: string) =>
    fireEvent.press(screen.getByRole('button', { name }), { nativeEvent: { pageX: 350, pageY: 300 } });
  await tap('Minus');
  // The area beside the popup grows, and is now under the finger.
  await fireEvent(screen.getByRole('button', { name: 'Go Back' }), 'layout');
  await waitForAnimations(700);
  await tap('Go Back');
  await waitForAnimations();
  expect(outcomes).toEqual([]);
  await tap('Go Back');
  await waitForAnimations();
  expect(outcomes).toEqual([USER_CANCELLED_POPUP]);
});

test('a cancel that needs a confirmation closes the popup only after the confirmation', async () => {
  const outcomes = collectOutcomes(showPopup('OrderPopup', {}, { showCancelButton: true, cancelNeedConfirm: true }));
  for (const answer of ['cancel', 'confirm']) {
    await waitForAnimations();
    expect(outcomes).toEqual([]);
    await pressButton('Close current screen');
    await waitForAnimations();
    expect(screen.getByText('ARE YOU SURE?')).toBeOnTheScreen();
    await pressButton(answer);
  }
  await waitForAnimations();
  await waitForAnimations();
  expect(outcomes).toEqual([USER_CANCELLED_POPUP]);
});

test('a popup that is not registered rejects at once', async () => {
  await expect(showPopup('OpenWebPopup', { title: '', description: '', url: '' })).rejects.toThrow('OpenWebPopup');
});

test('the button confirms the selected quantity', async () => {
  const outcomes = collectOutcomes(showQtySelectPopup(2, 5));
  await waitForAnimations();
  await fireEvent.press(screen.getByLabelText('select 3'));
  expect(outcomes).toEqual([]);
  await pressButton('update item quantity');
  await waitForAnimations();
  expect(outcomes).toEqual([3]);
});

test.each([
  [1, false],
  [2, true],
])(
  'at font scale %i on a small phone, the buttons of a step scroll with its content: %s',
  async (fontScale, scrolls) => {
    const window = { width: 360, height: 640, scale: 2, fontScale };
    Dimensions.set({ window, screen: window });
    await render(
      <PopupStep title="Payment" footer={<Text>Continue</Text>}>
        <Text>Cards</Text>
      </PopupStep>,
    );
    const around: unknown[] = [];
    for (let at = screen.getByText('Continue').parent; at; at = at.parent) around.push(at.type);
    expect(around.includes('RCTScrollView')).toBe(scrolls);
  },
);
