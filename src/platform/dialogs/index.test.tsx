import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { NavigationHost, navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { actionSheet, alert, share } from './index.web';

beforeEach(async () => {
  stage.reset();
  await render(<NavigationHost />);
});

test('an alert covers the screen until a button is pressed', async () => {
  navigation.register('Page', () => ({ component: () => <Text>Bag</Text> }));
  await act(() => navigation.setRoot({ stack: { children: [{ component: { name: 'Page' } }] } }));
  const removed = jest.fn();
  await act(async () => alert('Remove it?', undefined, [{ text: 'Keep' }, { text: 'Remove', onPress: removed }]));
  expect(screen.getByRole('button', { name: 'Remove' })).toBeTruthy();
  expect(screen.queryByText('Bag')).toBeNull();
  await fireEvent.press(screen.getByText('Remove'));
  expect(removed).toHaveBeenCalledTimes(1);
  expect(screen.queryByText('Remove it?')).toBeNull();
  expect(screen.getByText('Bag')).toBeTruthy();
});

test('a scripted answer presses the alert button with the same text', () => {
  const removed = jest.fn();
  stage.scriptNextAnswer('dialogs', 'alert', 'Remove');
  alert('Remove it?', undefined, [{ text: 'Keep' }, { text: 'Remove', onPress: removed }]);
  expect(removed).toHaveBeenCalledTimes(1);
});

test('without a scripted answer, the action sheet is cancelled and sharing succeeds', async () => {
  await expect(actionSheet({ title: 'Map', options: ['Maps', 'Cancel'], cancelButtonIndex: 1 })).resolves.toBe(1);
  await expect(share({ message: 'Look' })).resolves.toEqual({ action: 'sharedAction' });
});
